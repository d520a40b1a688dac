#include "platform/scene/Canvas.h"

#include "platform/scene/Screen.h"

namespace Platform
{

void Canvas::SetFillsScreen(bool fillsScreen)
{
    if (ChangePicture(_fillsScreen, fillsScreen))
        FollowScreen();
}

void Canvas::SetScaleFactor(float factor)
{
    if (ChangePicture(_scaleFactor, factor))
        FollowScreen();
}

void Canvas::SetReferencePixelsPerUnit(float pixels) { ChangePicture(_referencePixelsPerUnit, pixels); }
void Canvas::SetSortingOrder(int order) { ChangePicture(_sortingOrder, order); }
void Canvas::SetOverridesSorting(bool overrides) { ChangePicture(_overridesSorting, overrides); }
void Canvas::SetBehindStage(bool isBehind) { ChangePicture(_isBehindStage, isBehind); }
void Canvas::SetTakesTouches(bool takes) { ChangePicture(_takesTouches, takes); }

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

void CanvasGroup::SetAlpha(float alpha) { ChangePicture(_alpha, alpha); }
void CanvasGroup::SetTint(const Color& tint) { ChangePicture(_tint, tint); }
void CanvasGroup::SetInteractive(bool isInteractive) { ChangePicture(_isInteractive, isInteractive); }
void CanvasGroup::SetTakesTouches(bool takes) { ChangePicture(_takesTouches, takes); }
void CanvasGroup::SetIgnoresParents(bool ignores) { ChangePicture(_ignoresParents, ignores); }

void Mask::SetUsesShape(bool usesShape) { ChangePicture(_usesShape, usesShape); }
void Mask::SetShowsShape(bool shows) { ChangePicture(_showsShape, shows); }

GroupState GroupState::Below(const SceneObject& object) const
{
    const auto* group = static_cast<const CanvasGroup*>(object.Find(Role::Group));
    if (!group || !group->IsEnabled())
        return *this;
    const GroupState above = group->IgnoresParents() ? GroupState() : *this;
    const Color& tint = group->Tint();
    return {
        above.alpha * group->Alpha(),
        {above.tint.r * tint.r, above.tint.g * tint.g, above.tint.b * tint.b, 1},
        above.isInteractive && group->IsInteractive(),
        above.takesTouches && group->TakesTouches()};
}

GroupState GroupStateOf(const SceneObject& object)
{
    const SceneObject* parent = object.Parent();
    return (parent ? GroupStateOf(*parent) : GroupState()).Below(object);
}

} // namespace Platform
