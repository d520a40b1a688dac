#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutGroup.h"

#include <memory>
#include <vector>

namespace Platform
{
class ScrollView;
template <typename T>
class ReactiveProperty;
} // namespace Platform

namespace ZUB
{

// Arranges slots for the store's sections in a scrolling list. Above it, a bar has a slot for each section's shortcut,
// and scrolls along with the list.
class StoreView : public Platform::Component
{
public:
    using Slots = std::vector<Platform::Ref<Platform::SceneObject>>;

    Platform::Ref<Platform::ScrollView> scrollRect;
    Platform::Ref<Platform::ScrollView> shortcutsScrollRect;
    Platform::Ref<Platform::SceneObject> footer; // lets the last section be scrolled up to the top

    // The upper padding is larger than the spacing. Otherwise, after a scroll to a section, a rounding error could make
    // the previous section count as the current one.
    Platform::Padding padding{.top = 32, .bottom = 24};
    float spacing = 24;
    Platform::Padding shortcutsPadding{.left = 24, .right = 24, .top = 10, .bottom = 18};
    float shortcutsSpacing = 4;
    float shortcutSlotWidth = 255;
    float footerHeightDelta = -1066; // the footer's height minus the viewport's

    Slots sectionSlots;
    Slots sectionShortcutSlots;

    // -1 until there are sections.
    const std::shared_ptr<Platform::ReactiveProperty<int>>& CurrentSectionIndex() const { return _currentSection; }

    void CreateSectionSlots(std::vector<float> sectionHeights);
    void ScrollTo(float distance);              // distance from the top, without animation
    void ScrollToSection(int index, bool snap); // `snap` skips the animation

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void UpdateSlots();
    void OnScroll();
    void UpdateCurrentSection();
    void ScrollToSectionShortcutAndSetCurrent(int index, bool snap);

    std::vector<float> _heights;
    float _footerHeight = 0;
    std::shared_ptr<Platform::ReactiveProperty<int>> _currentSection;
};

} // namespace ZUB
