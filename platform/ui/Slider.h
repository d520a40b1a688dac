#pragma once

#include "platform/ui/Selectable.h"

#include <optional>

namespace Platform
{

// Chooses a number by a handle that slides from left to right within its parent.
class Slider : public Selectable, public IDragHandler
{
public:
    Ref<SceneObject> handle;
    Ref<SceneObject> fill; // reaches from the left up to the value; may be null

    void SetRange(float minimum, float maximum);
    void SetWholeNumbers(bool isWholeNumbers);

    float Value() const { return _value; }
    void SetValue(float value);
    void SetValueWithoutNotify(float value);
    Event<float> onValueChanged;

    bool CatchPress(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnCreate() override { ShowValue(); }
    void OnDisable() override;

private:
    float Share() const; // 0 at the minimum, 1 at the maximum
    std::optional<float> ShareAt(const PointerEvent& event) const;
    void ShowValue();

    float _minimum = 0;
    float _maximum = 1;
    float _value = 0;
    bool _isWholeNumbers = false;
    std::optional<int> _pointer; // the pointer that moves the handle
    float _grip = 0;             // offset from the pointer to the value, where 1 is the whole range
};

} // namespace Platform
