#pragma once

#include "platform/base/Vector2.h"
#include "platform/ui/Button.h"
#include "views/framework/ScreenPresenter.h"

namespace ZUB
{

// A menu that pops up where the player has tapped, and goes with a tap beside it.
class PopupMenuPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> root;   // what pops up,
    Platform::Ref<Platform::SceneObject> parent; // and within what it stays

protected:
    // It is there, and gone, at once: only the menu itself moves.
    SharedValue<ViewTransition>
    ChooseTransition(Propagator::NodeGroupComposer& /*composer*/, const ShownScreens& /*shown*/) override
    {
        return Propagator::ConstantValue::Create(ViewTransition::None);
    }

    // Where the flow's data for the menu says.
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

// The panel of a menu with this many buttons, whose given corner lies where the player has tapped.
Platform::SceneObject& AddPopupMenu(PopupMenuPresenter& menu, int buttons, Platform::Vector2 corner);
// Three dots: there is a menu.
void AddMoreDots(Platform::SceneObject& parent);
Platform::Button& AddMenuButton(Platform::SceneObject& panel, int row, std::string_view entry, Platform::Click click);

} // namespace ZUB
