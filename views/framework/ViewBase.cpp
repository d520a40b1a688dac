#include "views/framework/ViewBase.h"

#include "platform/scene/Scenes.h"

namespace ZUB
{

using namespace Platform;

void ViewBase::OnDestroy()
{
    if (Object().IsSceneUnloading() || Scenes::Current().IsQuitting())
        return;
    for (const Ref<SceneObject>& slot : slots)
        while (slot && !slot->Children().empty())
            slot->Children().back()->SetParent(nullptr, Keep::Place);
}

} // namespace ZUB
