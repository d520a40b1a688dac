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

// The toast: a line that pops up when the flow has something to say, and goes by itself.
class FloatingMessagePresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Text> text;
    Platform::Sequence timeline;

    // Follows the message model of the top screen. What was said before isn't shown.
    void Present(Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens);

    // An entry of the table "Core", said at that game time: a late toast joins its animation where it would be.
    void Show(const std::optional<std::string>& message, float startTime);
};

FloatingMessagePresenter& BuildFloatingMessage(Platform::SceneObject& root);
inline constexpr Platform::Template<FloatingMessagePresenter> k_floatingMessage{
    "Floating message", BuildFloatingMessage};

} // namespace ZUB
