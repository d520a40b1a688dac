#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutPass.h"

namespace ZUB
{

// A progress bar: shows a value between a minimum and a maximum by the length of a fill and the position of a handle.
// Not interactive.
class UIFilledBar : public Platform::Component
{
public:
    enum class Direction : std::uint8_t
    {
        LeftToRight,
        RightToLeft,
        BottomToTop,
        TopToBottom
    };

    // An Image of kind Filled changes its fill amount instead of its size. Fill and handle may be null, but neither can
    // be the bar itself.
    void SetFillRect(const Platform::Ref<Platform::SceneObject>& fill);
    void SetHandleRect(const Platform::Ref<Platform::SceneObject>& handle);

    Direction GetDirection() const { return _direction; }
    // `includeRectLayouts` also rotates or mirrors the bar and its children.
    void SetDirection(Direction direction, bool includeRectLayouts = false);
    Platform::Axis GetAxis() const;
    bool ReverseValue() const { return _direction == Direction::RightToLeft || _direction == Direction::TopToBottom; }

    float MinValue() const { return _minValue; }
    void SetMinValue(float value);
    float MaxValue() const { return _maxValue; }
    void SetMaxValue(float value);
    bool WholeNumbers() const { return _wholeNumbers; }
    void SetWholeNumbers(bool wholeNumbers);

    float Value() const { return _value; }
    void SetValue(float value);
    // 0 at the minimum, 1 at the maximum.
    float NormalizedValue() const;
    void SetNormalizedValue(float value);
    float StepSize() const { return _wholeNumbers ? 1 : (_maxValue - _minValue) * 0.1F; }

protected:
    void OnEnable() override { SetValue(_value); }

private:
    void UpdateVisuals();

    Platform::Ref<Platform::SceneObject> _fillRect;
    Platform::Ref<Platform::SceneObject> _handleRect;
    Direction _direction = Direction::LeftToRight;
    float _minValue = 0;
    float _maxValue = 1;
    float _value = 0;
    bool _wholeNumbers = false;
};

} // namespace ZUB
