#include "platform/ui/LayoutPass.h"

#include "platform/async/Failure.h"
#include "platform/scene/Scenes.h"

#include <algorithm>

namespace Platform
{
namespace
{

// One round is enough unless controllers change what others have already arranged, or OnStart adds objects.
constexpr int k_maxRounds = 4;

constexpr Vector2 k_notArranged = {-1, -1};

// A phase sets all widths, or all heights. During a phase, the sizes that components request along that axis don't
// change, so they are cached.
std::uint32_t s_phase = 0; // 0 outside of phases
std::uint32_t s_lastPhase = 0;
struct Phase
{
    Phase() : outer(std::exchange(s_phase, ++s_lastPhase)) {}
    ~Phase() { s_phase = outer; }
    const std::uint32_t outer;
};

bool HasChanged(SceneObject& object) { return object.Layout().hasChanged || object.Size() != object.Layout().size; }

// Unmarks an inactive object, which is arranged when it becomes active again. If it stayed marked, MarkLayoutChanged
// would stop there and no longer mark its parents.
void Forget(SceneObject& object)
{
    if (!object.Layout().hasChanged)
        return;
    SceneObject::LayoutState& layout = object.Layout();
    layout = {.hasChanged = false, .isIgnored = layout.isIgnored};
    for (const auto& child : object.Children())
        Forget(*child);
}

void CallControllers(SceneObject& object, void (ILayoutController::*arrange)())
{
    for (std::size_t i = 0; i < object.Components().size(); ++i)
        if (Component& component = *object.Components()[i]; component.IsActive())
            if (auto* controller = dynamic_cast<ILayoutController*>(&component))
                CallAndLogFailure("A layout failed", [&] { (controller->*arrange)(); });
}

// Iterates by index, because controllers may change the tree. Objects that they destroy keep their memory until the end
// of the frame.
void ArrangeWidths(SceneObject& object)
{
    if (!object.IsActive() || !HasChanged(object))
        return;
    SceneObject::LayoutState& layout = object.Layout();
    layout.hasChanged = true; // so that ArrangeHeights visits it, too

    const float givenWidth = object.Size().x;
    CallControllers(object, &ILayoutController::ArrangeWidths);
    if (object.Size().x != givenWidth)
    {
        // The object has resized itself: its children need the new width, and its parent was arranged with the old one.
        CallControllers(object, &ILayoutController::ArrangeWidths);
        if (object.Parent())
            object.Parent()->Layout().size = k_notArranged;
    }
    layout.size.x = object.Size().x;
    for (std::size_t i = 0; i < object.Children().size(); ++i)
        ArrangeWidths(*object.Children()[i]);
}

void ArrangeHeights(SceneObject& object, std::uint32_t firstPhase)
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
        ArrangeHeights(*object.Children()[i], firstPhase);

    // Objects that change after the pass has visited them are left to the next round.
    layout.hasChanged = layout.size != object.Size() || std::ranges::any_of(object.Children(), [](const auto& child) {
                            return child->Layout().hasChanged;
                        });
    for (auto* asked : {&layout.width, &layout.height})
        if (asked->phase < firstPhase)
            asked->phase = 0; // stale, because it was cached before the change
}

bool ArrangeOnce(SceneObject& object)
{
    if (!object.IsActive() || !HasChanged(object))
        return false;
    const std::uint32_t firstPhase = s_lastPhase + 1;
    {
        const Phase phase;
        ArrangeWidths(object);
    }
    const Phase phase;
    ArrangeHeights(object, firstPhase);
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

// Combines the requests of an object's components: the highest priority wins, and among equal priorities the largest
// size.
struct Wish
{
    void Consider(float other, int otherPriority)
    {
        if (other < 0 || (size >= 0 && otherPriority < priority))
            return;
        size = size >= 0 && otherPriority == priority ? std::max(size, other) : other;
        priority = otherPriority;
    }
    float size = -1;
    int priority = 0;
};

ILayoutElement::Sizes AskComponents(const SceneObject& object, Axis axis)
{
    Wish least;
    Wish preferred;
    Wish flexible;
    for (const auto& component : object.Components())
    {
        const auto* element = component->IsEnabled() ? dynamic_cast<const ILayoutElement*>(component.get()) : nullptr;
        if (!element)
            continue;
        const auto sizes = axis == Axis::Horizontal ? element->LayoutWidth() : element->LayoutHeight();
        const int priority = element->LayoutPriority();
        least.Consider(sizes.least, priority);
        preferred.Consider(sizes.preferred, priority);
        flexible.Consider(sizes.flexible, priority);
    }
    return {least.size, preferred.size, flexible.size};
}

} // namespace

ILayoutElement::Sizes AskedSizes(SceneObject& object, Axis axis)
{
    SceneObject::LayoutState& layout = object.Layout();
    auto& asked = axis == Axis::Horizontal ? layout.width : layout.height;
    const bool isKnown = asked.phase != 0 && (!layout.hasChanged || asked.phase == s_phase);
    if (!isKnown)
    {
        const ILayoutElement::Sizes sizes = AskComponents(object, axis);
        asked = {sizes, layout.hasChanged ? s_phase : std::max(s_phase, 1U)};
    }
    return asked.sizes;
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
        object.MarkLayoutChanged(); // the parents of a marked object must be marked, too
    for (int round = 0; round < k_maxRounds && ArrangeOnce(object); ++round)
    {
    }
}

} // namespace Platform
