#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutPass.h"

namespace Platform
{

// Shows which part of some content is visible, by the size and place of a handle in the handle's parent.
class ScrollBar : public Component
{
public:
    Ref<SceneObject> handle;

    void SetAxis(Axis axis);
    // Size and value are from 0 to 1. The value is 0 when the handle is at the left or lower end.
    float Size() const { return _size; }
    void SetSize(float size);
    float Value() const { return _value; }
    void SetValue(float value);

protected:
    void OnCreate() override { PlaceHandle(); }

private:
    void PlaceHandle();

    Axis _axis = Axis::Horizontal;
    float _size = 1;
    float _value = 0;
};

} // namespace Platform
