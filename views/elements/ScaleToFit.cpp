#include "views/elements/ScaleToFit.h"

#include "platform/scene/Place.h"

namespace ZUB
{

void ScaleToFit::ArrangeHeights()
{
    const Platform::Vector2 size = Object().Size();
    const float scale = std::min(size.x / _drawnFor.x, size.y / _drawnFor.y);
    for (const auto& child : Object().Children())
        if (child->LocalScale().x != scale)
            child->SetLocalScale(scale);
}

Platform::SceneObject& AddScaled(Platform::SceneObject& object, Platform::Vector2 drawnFor)
{
    object.Add<ScaleToFit>(drawnFor);
    return object.AddChild("Scaled", Platform::Centre(drawnFor.x, drawnFor.y));
}

} // namespace ZUB
