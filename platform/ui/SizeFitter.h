#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutPass.h"

namespace Platform
{

// Makes its object as large as its components ask, as the content of a scroll view needs it. The children of a group
// are sized by the group: there it does nothing.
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
