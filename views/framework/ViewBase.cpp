#include "views/framework/ViewBase.h"

#include "platform/scene/Scenes.h"

namespace ZUB
{

using namespace Platform;

namespace
{

void DetachChildren(const Ref<SceneObject>& slot)
{
    while (slot && !slot->Children().empty())
        slot->Children().back()->SetParent(nullptr, Keep::Place);
}

} // namespace

void ViewBase::FollowPublisher(
    Propagator::NodeGroupComposer& composer, const SharedValue<std::shared_ptr<IMessageBusPublisher>>& publisher)
{
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view)
                view->messageBusPublisher = publisher->GetSilently();
        },
        publisher);
}

void ViewBase::OnDestroy()
{
    if (Object().IsSceneUnloading() || Scenes::Current().IsQuitting())
        return;
    for (const Ref<SceneObject>& slot : slots)
        DetachChildren(slot);
}

void ViewBase::RemoveSlot(const Ref<SceneObject>& slot)
{
    DetachChildren(slot);
    std::erase_if(slots, [&](const auto& other) { return other.Get() == slot.Get(); });
    Destroy(slot);
}

} // namespace ZUB
