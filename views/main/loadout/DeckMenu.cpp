#include "views/main/loadout/DeckMenu.h"

#include "framework/messaging/LoadoutMessages.h"
#include "framework/screens/NavigationParameters.h"
#include "platform/ui/Button.h"

namespace ZUB
{

using namespace Platform;

void DeckMenuPresenter::OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen)
{
    PopUp<DeckMenuData>(composer, screen);
}

DeckMenuPresenter& BuildDeckMenu(SceneObject& root)
{
    auto& menu = AddScreen<DeckMenuPresenter>(root);
    SceneObject& panel = AddPopupMenu(menu, 3, {1, 1});
    AddMenuButton(panel, 0, "loadout.share", Publish<ShareDeckMessage>(menu));
    AddMenuButton(panel, 1, "loadout.paste", Publish<PasteDeckMessage>(menu));
    AddMenuButton(panel, 2, "loadout.clear", Publish<ClearDeckMessage>(menu));
    return menu;
}

} // namespace ZUB
