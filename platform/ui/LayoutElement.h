#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutPass.h"

namespace Platform
{

// Asks a layout for what an object's other components don't, or instead of them.
class LayoutElement : public Component, public ILayoutElement
{
public:
    void SetWidth(const Sizes& width) { ChangeLayout(Object(), _width, width); }
    void SetHeight(const Sizes& height) { ChangeLayout(Object(), _height, height); }

    // Groups leave such an object alone.
    void SetIgnored(bool isIgnored) { ChangeLayout(Object(), Object().Layout().isIgnored, isIgnored); }

    Sizes LayoutWidth() const override { return _width; }
    Sizes LayoutHeight() const override { return _height; }
    int LayoutPriority() const override { return 1; }

private:
    Sizes _width;
    Sizes _height;
};

} // namespace Platform
