#include "views/main/loadout/LoadoutStyle.h"

#include "framework/messaging/LoadoutMessages.h"
#include "metagame/IPlayerData.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "views/binding/ObservableModel.h"
#include "views/main/loadout/LoadoutBasicStateSet.h"
#include "views/main/loadout/Shake.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void LoadoutStylePresenter::Present(
    NodeGroupComposer& composer, const LoadoutStyleInput& input, const std::shared_ptr<Scope>& resolver)
{
    clickSFX = resolver->TryResolve<GenericClickSFX>();
    PresentTransition(composer, Object(), Object().Find<CanvasGroup>(), input.shouldFadeOut, input.parent, 0.3F);
    composer.FunctionNode(
        [slot = basicStateSetSlot, shakes = input.shakeBasicStateSets] { Shake(slot, shakes->GetSilently(), 1); },
        input.shakeBasicStateSets);

    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(input.model, composer));
    const auto equipped = ExtractFromNotNullToValue(
        ModelOf<IObservablePlayerData>(input.model, composer), composer,
        [](const auto& player) -> const auto& { return player->BasicStateSet(); });
    const auto priority =
        SelectToValue(input.model, composer, [](const auto& current) { return current ? current->Priority() : -1; });
    const PresentedScreen screen{
        .instance = input.model,
        .priority = priority,
        .shouldDispose = ConstantValue::False(),
        .shouldFadeOut = input.shouldFadeOut,
        .scope = resolver};
    composer.SingleFactoryNode(
        equipped, [=, slot = basicStateSetSlot](NodeGroupComposer& child, const std::optional<std::string>& id) {
            if (id && !id->empty())
                screen.Request(
                    child,
                    LoadoutBasicStateSetInput{screen.instance, ConstantValue::Create(slot), screen.shouldFadeOut}, *id);
        });
}

LoadoutStylePresenter& BuildLoadoutStyle(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Canvas>();
    root.Add<CanvasGroup>();
    auto& view = root.Add<LoadoutStylePresenter>();
    Plate& panel = AddPanel(
        root, Fill(),
        {.fill = Area::cards.panel, // explicit, because the panel is created outside the object with these AreaColors
         .line = Palette::ink,
         .ink = Palette::bone,
         .lineWidth = Line::panel,
         .cut = 36});
    panel.SetTakesTouches(false);
    AddText(panel, Top(104).Inset(40, 0).Down(4), Type::heading.Left(), "loadout.style").SetWraps(false);
    const auto addSlot = [&](const char* name, float down) -> SceneObject& {
        const Place place = Top(LoadoutBasicStateSetPresenter::k_unlockedHeight).Inset(40, 0).Down(down);
        SceneObject& slot = panel.Object().AddChild(name, place);
        Plate& empty = AddPanel(
            slot, Fill().Inset(0, 22),
            {.fill = Area::cards.ground,
             .line = Palette::ink,
             .ink = Palette::haze,
             .lineWidth = Line::inner,
             .lean = k_lean});
        empty.SetTakesTouches(false);
        return slot;
    };
    view.basicStateSetSlot = addSlot("Slot", 96);
    SceneObject& second = addSlot("SecondSlot", 282);
    view.secondaryBasicStateSetSlot = second;
    AddPicture(second, Centre(84, 84), "Lock");
    second.Add<Touchable>();
    second.Add<Button>().onClick.Add(Publish<SecondaryBasicStateSetSlotMessage>(view));
    return view;
}

} // namespace ZUB
