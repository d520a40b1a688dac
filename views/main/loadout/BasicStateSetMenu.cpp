#include "views/main/loadout/BasicStateSetMenu.h"

#include "framework/messaging/LoadoutMessages.h"
#include "framework/screens/NavigationParameters.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "platform/ui/Button.h"
#include "views/main/loadout/LoadoutBasicStateSet.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void BasicStateSetMenuPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    PopUp<BasicStateSetMenuData>(composer, screen);
    const auto data = screen.Model<BasicStateSetMenuData>(composer);
    const auto itemCatalog = screen.Model<IObservableTitleCatalog>(composer);
    const auto playerData = screen.Model<IObservablePlayerData>(composer);
    const auto playerInventory = screen.Model<IObservablePlayerInventory>(composer);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto menu = GetValue(subscriptions, data);
        const auto catalog = GetValue(subscriptions, itemCatalog);
        const auto player = GetValue(subscriptions, playerData);
        const auto inventory = GetValue(subscriptions, playerInventory);
        if (!menu || !catalog || !player || !inventory || !view)
            return;
        const std::string& id = menu->basicStateSetItemId;
        const auto owned = GetValue(subscriptions, inventory->Cards());
        const bool isUsable = std::ranges::all_of(RequirementsOf(*catalog, id), [&](const std::string& card) {
            return std::ranges::find(*owned, card) != owned->end();
        });
        view->basicStateSetItemId = id;
        using enum BasicStateSetMenuViewState;
        view->SetState(GetValue(subscriptions, player->BasicStateSet()) == id ? InUse : isUsable ? Available : Locked);
    });
}

void BasicStateSetMenuPresenter::SetState(BasicStateSetMenuViewState state)
{
    useButton->SetActive(state == BasicStateSetMenuViewState::Available);
    removeButton->SetActive(state == BasicStateSetMenuViewState::InUse);
}

void BasicStateSetMenuPresenter::UseButtonClicked()
{
    Click();
    Publish(UseBasicStateSetMessage{basicStateSetItemId});
}

void BasicStateSetMenuPresenter::RemoveButtonClicked()
{
    Click();
    Publish(RemoveBasicStateSetMessage{basicStateSetItemId});
}

BasicStateSetMenuPresenter& BuildBasicStateSetMenu(SceneObject& root)
{
    auto& menu = AddScreen<BasicStateSetMenuPresenter>(root);
    SceneObject& panel = AddPopupMenu(menu, 1, {1, 1});
    menu.useButton = AddMenuButton(panel, 0, "card.use", Call<&BasicStateSetMenuPresenter::UseButtonClicked>(menu));
    menu.removeButton =
        AddMenuButton(panel, 0, "card.remove", Call<&BasicStateSetMenuPresenter::RemoveButtonClicked>(menu));
    return menu;
}

} // namespace ZUB
