#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutPass.h"

namespace Platform
{

// Sets the sizes that its object requests from the layout. They override those of the object's other components.
class LayoutElement : public Component, public ILayoutElement
{
public:
    void SetWidth(const Sizes& width) { ChangeLayout(Object(), _width, width); }
    void SetHeight(const Sizes& height) { ChangeLayout(Object(), _height, height); }

    // Layout groups neither move nor resize an ignored object.
    void SetIgnored(bool isIgnored) { ChangeLayout(Object(), Object().Layout().isIgnored, isIgnored); }

    Sizes LayoutWidth() const override { return _width; }
    Sizes LayoutHeight() const override { return _height; }
    int LayoutPriority() const override { return 1; }

private:
    Sizes _width;
    Sizes _height;
};

} // namespace Platform
