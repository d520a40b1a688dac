#include "platform/ui/SizeFitter.h"

#include "platform/ui/LayoutGroup.h"

#include <algorithm>

namespace Platform
{

void SizeFitter::SetFits(bool width, bool height)
{
    ChangeLayout(Object(), _fitsWidth, width);
    ChangeLayout(Object(), _fitsHeight, height);
}

void SizeFitter::ArrangeWidths()
{
    if (_fitsWidth)
        Fit(Axis::Horizontal);
}

void SizeFitter::ArrangeHeights()
{
    if (_fitsHeight)
        Fit(Axis::Vertical);
}

void SizeFitter::Fit(Axis axis)
{
    const SceneObject* parent = Object().Parent();
    if (parent && parent->Find<LayoutGroup>())
        return;
    const ILayoutElement::Sizes asked = AskedSizes(Object(), axis);
    const float size = std::max(asked.least, asked.preferred);
    if (size < 0)
        return;
    if (axis == Axis::Horizontal)
        Object().SetWidth(size);
    else
        Object().SetHeight(size);
}

} // namespace Platform
