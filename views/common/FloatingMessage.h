#pragma once

#include "platform/scene/Template.h"
#include "platform/tween/Sequence.h"
#include "views/framework/PresenterExtension.h"

#include <optional>
#include <string>

namespace Platform
{
class Text;
}

namespace ZUB
{

// The toast: a line of text that pops up when the app's logic sends a message, and disappears after a moment.
class FloatingMessagePresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Text> text;
    Platform::Sequence timeline;

    // Shows the messages of the top screen's message model, except one that is older than the view.
    void Present(Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens);

    // `message` is a key in the string table "Core"; `startTime` is the game time at which it was sent. A late toast
    // skips the part of its animation that has passed.
    void Show(const std::optional<std::string>& message, float startTime);
};

FloatingMessagePresenter& BuildFloatingMessage(Platform::SceneObject& root);
inline constexpr Platform::Template<FloatingMessagePresenter> k_floatingMessage{
    "Floating message", BuildFloatingMessage};

} // namespace ZUB
