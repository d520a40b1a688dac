#include "platform/scene/Canvas.h"

#include "platform/scene/Screen.h"

namespace Platform
{
namespace
{

template <typename T>
bool Change(T& value, T wanted)
{
    if (value == wanted)
        return false;
    value = wanted;
    SceneObject::MarkChanged();
    return true;
}

} // namespace

void Canvas::SetFillsScreen(bool fillsScreen)
{
    if (Change(_fillsScreen, fillsScreen))
        FollowScreen();
}

void Canvas::SetScaleFactor(float factor)
{
    if (Change(_scaleFactor, factor))
        FollowScreen();
}

void Canvas::SetReferencePixelsPerUnit(float pixels) { Change(_referencePixelsPerUnit, pixels); }
void Canvas::SetSortingOrder(int order) { Change(_sortingOrder, order); }
void Canvas::SetOverridesSorting(bool overrides) { Change(_overridesSorting, overrides); }
void Canvas::SetTakesTouches(bool takes) { Change(_takesTouches, takes); }

const Canvas& Canvas::Root() const
{
    const Canvas* root = this;
    for (const SceneObject* object = Object().Parent(); object; object = object->Parent())
        if (const auto* canvas = static_cast<const Canvas*>(object->Find(Role::Canvas)))
            root = canvas;
    return *root;
}

void Canvas::FollowScreen()
{
    if (!_fillsScreen || Object().Parent() || _scaleFactor <= 0)
        return;
    const Vector2 size = CurrentScreen().size;
    SceneObject& object = Object();
    object.SetPivot({0.5F, 0.5F});
    object.SetLocalPosition({size.x / 2, size.y / 2, 0});
    object.SetLocalRotation({});
    object.SetLocalScale(_scaleFactor);
    object.SetSize(size / _scaleFactor);
}

void Canvas::KeepScale()
{
    const Canvas& root = Root();
    _scaleFactor = root._scaleFactor;
    _referencePixelsPerUnit = root._referencePixelsPerUnit;
}

void CanvasGroup::SetAlpha(float alpha) { Change(_alpha, alpha); }
void CanvasGroup::SetInteractive(bool isInteractive) { Change(_isInteractive, isInteractive); }
void CanvasGroup::SetTakesTouches(bool takes) { Change(_takesTouches, takes); }
void CanvasGroup::SetIgnoresParents(bool ignores) { Change(_ignoresParents, ignores); }

void Mask::SetUsesShape(bool usesShape) { Change(_usesShape, usesShape); }
void Mask::SetShowsShape(bool shows) { Change(_showsShape, shows); }

GroupState GroupState::Below(const SceneObject& object) const
{
    const auto* group = static_cast<const CanvasGroup*>(object.Find(Role::Group));
    if (!group || !group->IsEnabled())
        return *this;
    const GroupState above = group->IgnoresParents() ? GroupState() : *this;
    return {
        above.alpha * group->Alpha(), above.isInteractive && group->IsInteractive(),
        above.takesTouches && group->TakesTouches()};
}

GroupState GroupStateOf(const SceneObject& object)
{
    const SceneObject* parent = object.Parent();
    return (parent ? GroupStateOf(*parent) : GroupState()).Below(object);
}

} // namespace Platform
