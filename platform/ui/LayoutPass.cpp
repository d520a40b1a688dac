#include "platform/ui/LayoutPass.h"

#include "platform/scene/Scenes.h"

#include <algorithm>

namespace Platform
{
namespace
{

// One is enough unless controllers change what others have arranged before them, or what starts makes more.
constexpr int k_maxRounds = 4;

constexpr Vector2 k_notArranged = {-1, -1};

bool HasChanged(SceneObject& object) { return object.Layout().hasChanged || object.Size() != object.Layout().size; }

// An inactive object is arranged when it comes back. Till then it keeps no mark, or what happens in it would not reach
// its parents, who are marked no longer.
void Forget(SceneObject& object)
{
    if (!object.Layout().hasChanged)
        return;
    object.Layout() = {false, k_notArranged};
    for (const auto& child : object.Children())
        Forget(*child);
}

void CallControllers(SceneObject& object, void (ILayoutController::*arrange)())
{
    for (std::size_t i = 0; i < object.Components().size(); ++i)
        if (Component& component = *object.Components()[i]; component.IsActive())
            if (auto* controller = dynamic_cast<ILayoutController*>(&component))
                (controller->*arrange)();
}

// Controllers may do anything to the tree, hence the indices; the memory of what they destroy stays.
void ArrangeWidths(SceneObject& object)
{
    if (!object.IsActive() || !HasChanged(object))
        return;
    SceneObject::LayoutState& layout = object.Layout();
    layout.hasChanged = true; // so that its heights follow

    const float givenWidth = object.Size().x;
    CallControllers(object, &ILayoutController::ArrangeWidths);
    if (object.Size().x != givenWidth)
    {
        // It fits itself: its children need that width, and its parent has worked with the old one.
        CallControllers(object, &ILayoutController::ArrangeWidths);
        if (object.Parent())
            object.Parent()->Layout().size = k_notArranged;
    }
    layout.size.x = object.Size().x;
    for (std::size_t i = 0; i < object.Children().size(); ++i)
        ArrangeWidths(*object.Children()[i]);
}

void ArrangeHeights(SceneObject& object)
{
    if (!object.IsActive())
        return Forget(object);
    if (!HasChanged(object))
        return;
    SceneObject::LayoutState& layout = object.Layout();

    const float givenHeight = object.Size().y;
    CallControllers(object, &ILayoutController::ArrangeHeights);
    if (object.Size().y != givenHeight)
    {
        CallControllers(object, &ILayoutController::ArrangeHeights);
        if (object.Parent())
            object.Parent()->Layout().size = k_notArranged;
    }
    layout.size.y = object.Size().y;
    for (std::size_t i = 0; i < object.Children().size(); ++i)
        ArrangeHeights(*object.Children()[i]);

    // What has been changed behind the pass goes into the next round.
    layout.hasChanged = layout.size != object.Size() || std::ranges::any_of(object.Children(), [](const auto& child) {
                            return child->Layout().hasChanged;
                        });
}

bool ArrangeOnce(SceneObject& object)
{
    if (!object.IsActive() || !HasChanged(object))
        return false;
    ArrangeWidths(object);
    ArrangeHeights(object);
    return true;
}

bool ArrangeOnce(const Scene& scene)
{
    bool hasArranged = false;
    for (std::size_t i = 0; i < scene.Objects().size(); ++i)
        if (ArrangeOnce(*scene.Objects()[i]))
            hasArranged = true;
    return hasArranged;
}

} // namespace

ILayoutElement::Sizes AskedSizes(const SceneObject& object, Axis axis)
{
    ILayoutElement::Sizes asked;
    struct
    {
        int least, preferred, flexible;
    } priorities{};
    const auto consider = [](float& asked, int& priority, float size, int ofSize) {
        if (size < 0 || (asked >= 0 && ofSize < priority))
            return;
        asked = asked >= 0 && ofSize == priority ? std::max(asked, size) : size;
        priority = ofSize;
    };
    for (const auto& component : object.Components())
    {
        const auto* element = component->IsEnabled() ? dynamic_cast<const ILayoutElement*>(component.get()) : nullptr;
        if (!element)
            continue;
        const auto sizes = axis == Axis::Horizontal ? element->LayoutWidth() : element->LayoutHeight();
        const int priority = element->LayoutPriority();
        consider(asked.least, priorities.least, sizes.least, priority);
        consider(asked.preferred, priorities.preferred, sizes.preferred, priority);
        consider(asked.flexible, priorities.flexible, sizes.flexible, priority);
    }
    return asked;
}

void ArrangeLayouts()
{
    Scenes& scenes = Scenes::Current();
    for (int round = 0; round < k_maxRounds; ++round)
    {
        const bool hasArranged = ArrangeOnce(scenes.Active());
        if (!ArrangeOnce(scenes.Surviving()) && !hasArranged)
            return;
        scenes.StartNew();
    }
}

void RebuildLayout(SceneObject& object)
{
    if (HasChanged(object))
        object.MarkLayoutChanged(); // where an object is marked, its parents must be
    for (int round = 0; round < k_maxRounds && ArrangeOnce(object); ++round)
    {
    }
}

} // namespace Platform
