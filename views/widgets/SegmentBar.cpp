#include "views/widgets/SegmentBar.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_minMaximum = 0.0001F;
constexpr float k_maxSegments = 100;

} // namespace

void SegmentBar::SetMaxValue(float value)
{
    if (_maxValue == value)
        return;
    _maxValue = std::max(value, k_minMaximum);
    UpdateSegments();
}

void SegmentBar::SetValuePerSegment(float value)
{
    _valuePerSegment = std::max(value, _maxValue / k_maxSegments);
    UpdateSegments();
}

void SegmentBar::SetSegmentSpacing(float spacing)
{
    _segmentSpacing = std::max(spacing, 0.0F);
    UpdateSegments();
}

void SegmentBar::SetValue(float value)
{
    if (_value == value)
        return;
    _value = std::clamp(value, 0.0F, _maxValue);
    UpdateSegments();
}

float SegmentBar::PerSegment() const { return std::max(_valuePerSegment, _maxValue / k_maxSegments); }

void SegmentBar::UpdateSegments()
{
    if (!segmentTemplate)
        return;
    const auto count = static_cast<std::size_t>(std::ceil(_maxValue / PerSegment()));
    while (_segments.size() > count)
    {
        Destroy(_segments.back());
        _segments.pop_back();
    }
    while (_segments.size() < count)
    {
        SceneObject& segment = Instantiate(segmentTemplate, Object());
        segment.SetAnchors({0, 0.5F}, {0, 0.5F});
        segment.SetPivot({0, 0.5F});
        _segments.emplace_back(segment);
    }
    PlaceSegments();
}

void SegmentBar::PlaceSegments()
{
    const Vector2 size = Object().Size();
    const auto count = static_cast<float>(_segments.size());
    const float unitsPerValue = (size.x - _segmentSpacing * (count - 1)) / _maxValue;
    const float width = PerSegment() * unitsPerValue;
    const float filled = std::ceil(_value / PerSegment());
    for (std::size_t i = 0; i < _segments.size(); ++i)
    {
        SceneObject* const segment = _segments[i].Get();
        if (!segment)
            continue;
        const auto place = static_cast<float>(i);
        const bool isLast = place == filled - 1;
        segment->SetActive(place < filled);
        segment->SetAnchoredPosition({(width + _segmentSpacing) * place, 0});
        segment->SetSize({isLast ? unitsPerValue * (_value - PerSegment() * place) : width, size.y});
    }
}

} // namespace ZUB
