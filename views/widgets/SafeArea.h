#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Screen.h"

#include <optional>
#include <vector>

namespace ZUB
{

// Keeps panels clear of notches, or fills the area outside the safe area. The panels' parent must cover the screen.
class SafeArea : public Platform::Component
{
public:
    using Panels = std::vector<Platform::Ref<Platform::SceneObject>>;

    Panels panels;                  // fill the whole safe area
    Panels stretchHorizontalPanels; // fill the safe area's height and the screen's full width
    Panels topPanels;               // fill the area above the safe area
    Panels bottomPanels;            // fill the area below the safe area

protected:
    void OnCreate() override { OnUpdate(); }
    void OnUpdate() override;

private:
    std::optional<Platform::Screen> _lastScreen;
};

} // namespace ZUB
