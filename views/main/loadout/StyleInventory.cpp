#include "views/main/loadout/StyleInventory.h"

#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "platform/ui/ScrollView.h"
#include "views/main/loadout/LoadoutBasicStateSet.h"
#include "views/main/loadout/LoadoutStyle.h"
#include "views/widgets/Style.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void StyleInventoryPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto itemCatalog = screen.Model<IObservableTitleCatalog>(composer);
    const auto playerData = screen.Model<IObservablePlayerData>(composer);
    const auto playerInventory = screen.Model<IObservablePlayerInventory>(composer);
    const auto listed = composer.ReactiveProperty(MakeSharedList(std::vector<std::string>()));
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto catalog = GetValue(subscriptions, itemCatalog);
        const auto player = GetValue(subscriptions, playerData);
        const auto inventory = GetValue(subscriptions, playerInventory);
        if (!catalog || !player || !inventory || !view)
            return;
        const auto equipped = GetValue(subscriptions, player->BasicStateSet());
        const auto owned = GetValue(subscriptions, inventory->Cards());
        std::vector<std::string> ids;
        std::vector<bool> unlocked;
        for (const auto& [id, moveSet] : catalog->BasicStateSets())
        {
            if (id == equipped)
                continue;
            ids.push_back(id);
            unlocked.push_back(std::ranges::all_of(moveSet.requirements, [&](const std::string& card) {
                return std::ranges::find(*owned, card) != owned->end();
            }));
        }
        view->CreateBasicStateSetSlots(unlocked);
        listed->SetValue(MakeSharedList(std::move(ids)));
    });
    const auto moveSets = composer.Convert(listed);

    screen.Request(
        composer,
        LoadoutStyleInput{
            screen.instance, ConstantValue::Create(Slot(styleRoot)), screen.shouldFadeOut, ConstantValue::False()});
    composer.FactoryNode(moveSets, [=, view = Ref(*this)](NodeGroupComposer& child, const std::string& id) {
        const auto slot = SelectToValue(moveSets, child, [=](const SharedList<std::string>& list) {
            const auto place = static_cast<std::size_t>(std::ranges::find(*list, id) - list->begin());
            return view && place < view->basicStateSetSlots.size() ? view->basicStateSetSlots[place] : Slot();
        });
        screen.Request(child, LoadoutBasicStateSetInput{screen.instance, slot, screen.shouldFadeOut}, id);
    });
}

void StyleInventoryPresenter::CreateBasicStateSetSlots(const std::vector<bool>& unlocked)
{
    using MoveSet = LoadoutBasicStateSetPresenter;
    SceneObject& content = *scrollView->content;
    while (basicStateSetSlots.size() > unlocked.size())
    {
        RemoveSlot(basicStateSetSlots.back());
        basicStateSetSlots.pop_back();
    }
    float down = LoadoutStylePresenter::k_height + Space::usual;
    for (std::size_t i = 0; i < unlocked.size(); ++i)
    {
        if (i == basicStateSetSlots.size())
        {
            basicStateSetSlots.emplace_back(content.AddChild("Slot " + std::to_string(i)));
            slots.push_back(basicStateSetSlots.back());
        }
        const float height = unlocked[i] ? MoveSet::k_unlockedHeight : MoveSet::k_lockedHeight;
        At({0.5F, 1}, 920, height).Down(down).Apply(*basicStateSetSlots[i]);
        down += height;
    }
    content.SetHeight(down + Space::wide);
}

StyleInventoryPresenter& BuildStyleInventory(SceneObject& root)
{
    auto& view = AddScreen<StyleInventoryPresenter>(root);
    ScrollView& list = AddScrollView(root, Fill());
    view.scrollView = list;
    view.styleRoot = list.content->AddChild("Style", At({0.5F, 1}, 1000, LoadoutStylePresenter::k_height));
    view.slots = {view.styleRoot};
    return view;
}

} // namespace ZUB
