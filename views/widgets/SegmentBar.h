#pragma once

#include "platform/scene/Template.h"
#include "platform/ui/LayoutPass.h"

#include <vector>

namespace ZUB
{

// Shows a value as a row of equal segments, each worth ValuePerSegment; the last one may be partial. For health and
// stamina.
class SegmentBar : public Platform::Component, public Platform::ILayoutController
{
public:
    Platform::Template<Platform::SceneObject> segmentTemplate;

    float MaxValue() const { return _maxValue; }
    void SetMaxValue(float value);
    float ValuePerSegment() const { return _valuePerSegment; }
    void SetValuePerSegment(float value); // raised if there would be more than 100 segments
    float SegmentSpacing() const { return _segmentSpacing; }
    void SetSegmentSpacing(float spacing);
    float Value() const { return _value; }
    void SetValue(float value);

    void ArrangeWidths() override { PlaceSegments(); }
    void ArrangeHeights() override { PlaceSegments(); }

protected:
    void OnCreate() override { UpdateSegments(); }

private:
    // Applies the limit of 100 segments again, because the maximum may have grown.
    float PerSegment() const;
    void UpdateSegments();
    void PlaceSegments();

    float _maxValue = 20;
    float _valuePerSegment = 1;
    float _segmentSpacing = 0;
    float _value = 0;
    std::vector<Platform::Ref<Platform::SceneObject>> _segments;
};

} // namespace ZUB
