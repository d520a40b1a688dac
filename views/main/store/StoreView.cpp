#include "views/main/store/StoreView.h"

#include "platform/base/Text.h"
#include "platform/reactive/ReactiveProperty.h"
#include "platform/tween/Tween.h"
#include "platform/ui/ScrollView.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_scrollTime = 0.3F;

// Destroys surplus slots, and returns the index of the first slot to add.
int Resize(StoreView::Slots& slots, std::size_t count)
{
    for (; slots.size() > count; slots.pop_back())
        Destroy(slots.back());
    return static_cast<int>(slots.size());
}

template <typename Property>
void MoveContent(SceneObject& content, const Property& property, float to, bool snap)
{
    StopTweens(content);
    if (snap)
        property.set(content, to);
    else
        Tween(content, property, to, k_scrollTime);
}

} // namespace

void StoreView::OnCreate()
{
    _currentSection = std::make_shared<ReactiveProperty<int>>(-1);
    scrollRect->onValueChanged.Add([view = Ref(*this)](Vector2) {
        if (view)
            view->OnScroll();
    });
}

void StoreView::OnDestroy() { _currentSection->Dispose(); }

void StoreView::CreateSectionSlots(std::vector<float> sectionHeights)
{
    _heights = std::move(sectionHeights);
    const int count = static_cast<int>(_heights.size());

    SceneObject& shortcuts = *shortcutsScrollRect->content;
    const float step = shortcutSlotWidth + shortcutsSpacing;
    for (int i = Resize(sectionShortcutSlots, _heights.size()); i < count; ++i)
        sectionShortcutSlots.emplace_back(shortcuts.AddChild(
            Format("Shortcut Slot {0}", i), {{0, 0},
                                             {0, 1},
                                             {0, 0.5F},
                                             {step * static_cast<float>(i) + shortcutsPadding.left,
                                              (shortcutsPadding.bottom - shortcutsPadding.top) * 0.5F},
                                             {shortcutSlotWidth, -shortcutsPadding.Along(Axis::Vertical)}}));
    shortcuts.SetWidth(step * static_cast<float>(count) + shortcutsPadding.Along(Axis::Horizontal) - shortcutsSpacing);

    for (int i = Resize(sectionSlots, _heights.size()); i < count; ++i)
        sectionSlots.emplace_back(scrollRect->content->AddChild(Format("Slot {0}", i), Top(0)));
    UpdateSlots();
    UpdateCurrentSection();
}

void StoreView::UpdateSlots()
{
    const float x = (padding.left - padding.right) * 0.5F;
    float y = padding.top;
    for (std::size_t i = 0; i < sectionSlots.size(); ++i)
    {
        sectionSlots[i]->SetSizeDelta({-padding.Along(Axis::Horizontal), _heights[i]});
        sectionSlots[i]->SetAnchoredPosition({x, -y});
        y += _heights[i] + spacing;
    }
    _footerHeight = std::max(0.0F, scrollRect->viewport->Size().y + footerHeightDelta);
    footer->SetHeight(_footerHeight);
    footer->SetAnchoredPosition({0, -y});
    scrollRect->content->SetHeight(y + _footerHeight + padding.bottom);
}

void StoreView::OnScroll()
{
    if (std::max(0.0F, scrollRect->viewport->Size().y + footerHeightDelta) != _footerHeight)
        UpdateSlots(); // the window was resized
    if (!IsTweening(scrollRect->content))
        UpdateCurrentSection();
}

void StoreView::UpdateCurrentSection()
{
    float y = scrollRect->content->AnchoredPosition().y;
    int current = 0;
    for (std::size_t i = 0; i < _heights.size(); ++i)
    {
        if (y <= _heights[i] + spacing)
        {
            current = static_cast<int>(i);
            break;
        }
        y -= _heights[i] + spacing;
    }
    if (current != _currentSection->Value())
        ScrollToSectionShortcutAndSetCurrent(current, false);
}

void StoreView::ScrollTo(float distance)
{
    MoveContent(*scrollRect->content, k_anchoredY, distance, true);
    UpdateCurrentSection();
}

void StoreView::ScrollToSection(int index, bool snap)
{
    if (sectionSlots.empty())
        return;
    index = std::clamp(index, 0, static_cast<int>(sectionSlots.size()) - 1);
    SceneObject& content = *scrollRect->content;
    const float end = std::max(0.0F, content.Size().y - scrollRect->viewport->Size().y);
    const float top = -sectionSlots[static_cast<std::size_t>(index)]->AnchoredPosition().y - spacing;
    scrollRect->SetVelocity({});
    MoveContent(content, k_anchoredY, std::clamp(top, 0.0F, end), snap);
    ScrollToSectionShortcutAndSetCurrent(index, snap);
}

void StoreView::ScrollToSectionShortcutAndSetCurrent(int index, bool snap)
{
    if (sectionShortcutSlots.empty())
        return;
    index = std::clamp(index, 0, static_cast<int>(sectionShortcutSlots.size()) - 1);
    SceneObject& content = *shortcutsScrollRect->content;
    const SceneObject& slot = *sectionShortcutSlots[static_cast<std::size_t>(index)];
    const float seen = shortcutsScrollRect->viewport->Size().x;
    const float end = std::max(0.0F, content.Size().x - seen);
    const float middle = slot.AnchoredPosition().x + (slot.Size().x - seen) * 0.5F;
    shortcutsScrollRect->SetVelocity({});
    MoveContent(content, k_anchoredX, -std::clamp(middle, 0.0F, end), snap);
    _currentSection->SetValue(index);
}

} // namespace ZUB
