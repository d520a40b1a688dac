#include "platform/ui/LinearGroup.h"

#include <algorithm>
#include <numeric>

namespace Platform
{
namespace
{

template <typename Group>
Group& AddGroup(SceneObject& parent, std::string name, const Place& place, float spacing)
{
    auto& group = parent.AddChild(std::move(name), place).template Add<Group>();
    group.SetSpacing(spacing);
    return group;
}

} // namespace

void LinearGroup::SetChildSizes(ChildSize width, ChildSize height)
{
    ChangeLayout(Object(), _childWidth, width);
    ChangeLayout(Object(), _childHeight, height);
}

ILayoutElement::Sizes LinearGroup::SizesOf(SceneObject& child, Axis axis) const
{
    Sizes sizes;
    if (ChildSizeAlong(axis) != ChildSize::Keep)
        sizes = AskedSizes(child, axis);
    if (sizes.least < 0 && sizes.preferred < 0 && sizes.flexible < 0 && ChildSizeAlong(axis) != ChildSize::Share)
        sizes.least = sizes.preferred = Along(axis, child.Size());
    sizes.least = std::max(sizes.least, 0.0F);
    sizes.preferred = std::max(sizes.preferred, sizes.least);
    sizes.flexible = std::max(sizes.flexible, 0.0F);
    return sizes;
}

ILayoutElement::Sizes LinearGroup::Ask(Axis axis) const
{
    const std::vector<SceneObject*> children = LayoutChildren();
    const auto count = static_cast<float>(children.size());
    const bool isInLine = axis == _direction;
    Sizes sum{0, 0, 0};
    Sizes largest{0, 0, 0};
    for (SceneObject* child : children)
    {
        const Sizes sizes = SizesOf(*child, axis);
        sum = {sum.least + sizes.least, sum.preferred + sizes.preferred, sum.flexible + sizes.flexible};
        largest = {
            std::max(largest.least, sizes.least), std::max(largest.preferred, sizes.preferred),
            std::max(largest.flexible, sizes.flexible)};
    }
    Sizes asked = largest;
    if (isInLine && ChildSizeAlong(axis) == ChildSize::Share)
        asked = {largest.least * count, largest.preferred * count, sum.flexible};
    else if (isInLine)
        asked = sum;

    const float fixed = GetPadding().Along(axis) + (isInLine ? _spacing * std::max(count - 1, 0.0F) : 0);
    return {asked.least + fixed, asked.preferred + fixed, asked.flexible > 0 ? asked.flexible : -1};
}

void LinearGroup::Arrange(Axis axis)
{
    if (axis == _direction)
        ArrangeInLine(axis);
    else
        ArrangeAcross(axis);
}

void LinearGroup::ArrangeInLine(Axis axis)
{
    const std::vector<SceneObject*> children = LayoutChildren();
    if (children.empty())
        return;
    const float gaps = _spacing * static_cast<float>(children.size() - 1);
    const std::vector<float> sizes = Distribute(children, axis, InnerSize(axis) - gaps);
    float distance = StartFor(axis, std::accumulate(sizes.begin(), sizes.end(), gaps));
    for (std::size_t i = 0; i < children.size(); ++i)
    {
        PlaceChild(*children[i], axis, distance, sizes[i]);
        distance += sizes[i] + _spacing;
    }
}

std::vector<float> LinearGroup::Distribute(const std::vector<SceneObject*>& children, Axis axis, float room) const
{
    if (ChildSizeAlong(axis) == ChildSize::Share)
        return std::vector<float>(children.size(), std::max(room / static_cast<float>(children.size()), 0.0F));

    std::vector<Sizes> all;
    Sizes sum{0, 0, 0};
    for (SceneObject* child : children)
    {
        const Sizes& asked = all.emplace_back(SizesOf(*child, axis));
        sum = {sum.least + asked.least, sum.preferred + asked.preferred, sum.flexible + asked.flexible};
    }
    // Without enough room, children shrink from their preferred towards their least size. Spare room goes to the
    // flexible ones.
    const float liked =
        sum.preferred > sum.least ? std::clamp((room - sum.least) / (sum.preferred - sum.least), 0.0F, 1.0F) : 1;
    const float share = sum.flexible > 0 ? std::max(room - sum.preferred, 0.0F) / sum.flexible : 0;
    std::vector<float> sizes;
    for (const Sizes& asked : all)
        sizes.push_back(asked.least + (asked.preferred - asked.least) * liked + asked.flexible * share);
    return sizes;
}

void LinearGroup::ArrangeAcross(Axis axis)
{
    const float room = InnerSize(axis);
    for (SceneObject* child : LayoutChildren())
    {
        float size = room;
        if (ChildSizeAlong(axis) != ChildSize::Share)
        {
            const Sizes asked = SizesOf(*child, axis);
            size = asked.flexible > 0 ? std::max(room, asked.least) : std::clamp(room, asked.least, asked.preferred);
        }
        PlaceChild(*child, axis, StartFor(axis, size), size);
    }
}

HorizontalGroup& AddRow(SceneObject& parent, const Place& place, float spacing)
{
    return AddGroup<HorizontalGroup>(parent, "Row", place, spacing);
}

VerticalGroup& AddColumn(SceneObject& parent, const Place& place, float spacing)
{
    return AddGroup<VerticalGroup>(parent, "Column", place, spacing);
}

} // namespace Platform
