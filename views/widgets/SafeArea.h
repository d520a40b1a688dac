#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Screen.h"

#include <optional>
#include <vector>

namespace ZUB
{

// Keeps panels clear of notches and rounded corners, or fills what lies beyond. Their parent must cover the screen.
class SafeArea : public Platform::Component
{
public:
    using Panels = std::vector<Platform::Ref<Platform::SceneObject>>;

    Panels panels;                  // the whole safe area
    Panels stretchHorizontalPanels; // the safe area's height, the screen's full width
    Panels topPanels;               // above it
    Panels bottomPanels;            // below it

protected:
    void OnCreate() override { OnUpdate(); }
    void OnUpdate() override;

private:
    std::optional<Platform::Screen> _lastScreen;
};

} // namespace ZUB
