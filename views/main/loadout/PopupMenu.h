#pragma once

#include "platform/base/Vector2.h"
#include "platform/ui/Button.h"
#include "views/framework/ScreenPresenter.h"

namespace ZUB
{

// A menu that pops up where the player tapped, and closes on a tap outside it.
class PopupMenuPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> root;   // the menu
    Platform::Ref<Platform::SceneObject> parent; // the area in which the menu stays

protected:
    // The screen has no transition: only the menu itself is animated.
    SharedValue<ViewTransition>
    ChooseTransition(Propagator::NodeGroupComposer& /*composer*/, const ShownScreens& /*shown*/) override
    {
        return Propagator::ConstantValue::Create(ViewTransition::None);
    }

    // Pops up the menu at the screenPosition in TData, the data with which the menu was opened.
    template <typename TData>
    void PopUp(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen)
    {
        PopUpAt(
            composer, screen.shouldDispose,
            Propagator::SelectFromNotNullToValue(screen.instance, composer, [](const ScreenInstance& current) {
                const auto data = current->Container()->template TryResolve<TData>();
                return data ? data->screenPosition : Platform::Vector2();
            }));
    }

private:
    void PopUpAt(
        Propagator::NodeGroupComposer& composer, const SharedValue<bool>& shouldFadeOut,
        const SharedValue<Platform::Vector2>& position);
};

// Adds a menu's panel for this many buttons. `corner` is the pivot that is placed where the player tapped.
Platform::SceneObject& AddPopupMenu(PopupMenuPresenter& menu, int buttons, Platform::Vector2 corner);
// Adds three dots, which show that there is a menu.
void AddMoreDots(Platform::SceneObject& parent);
Platform::Button& AddMenuButton(Platform::SceneObject& panel, int row, std::string_view entry, Platform::Click click);

} // namespace ZUB
