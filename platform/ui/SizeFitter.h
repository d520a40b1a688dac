#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutPass.h"

namespace Platform
{

// Gives its object the size that the object's components request, such as for the content of a scroll view. Does
// nothing in a LayoutGroup, which sizes its children itself.
class SizeFitter : public Component, public ILayoutController
{
public:
    void SetFits(bool width, bool height);

    void ArrangeWidths() override;
    void ArrangeHeights() override;

private:
    void Fit(Axis axis);

    bool _fitsWidth = false;
    bool _fitsHeight = true;
};

} // namespace Platform
