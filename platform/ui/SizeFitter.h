#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutPass.h"

namespace Platform
{

// Resizes its object to what its components ask for, as the content of a scroll view needs it. Does nothing in a group,
// which sizes its children itself.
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
