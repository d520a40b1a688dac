#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "platform/container/Scope.h"
#include "platform/scene/Component.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"
#include "views/framework/GenericClickSFX.h"

#include <functional>
#include <memory>
#include <vector>

namespace ZUB
{

// Base class of all views: plays the buttons' click sound, publishes the player's choices as messages to the flow (the
// app's navigation logic), and keeps shared widgets alive when the view is destroyed.
class ViewBase : public Platform::Component
{
public:
    // The parents of shared widgets. When the view is destroyed, the widgets are detached and keep their place on the
    // screen, unless the whole scene is unloaded.
    std::vector<Platform::Ref<Platform::SceneObject>> slots;

    std::shared_ptr<GenericClickSFX> clickSFX;                 // may be null
    std::shared_ptr<IMessageBusPublisher> messageBusPublisher; // null while nobody listens

    // Keeps messageBusPublisher equal to the value of `publisher`.
    void FollowPublisher(
        Propagator::NodeGroupComposer& composer, const SharedValue<std::shared_ptr<IMessageBusPublisher>>& publisher);

    void Click() const
    {
        if (clickSFX)
            clickSFX->Play();
    }
    template <PlainMessage T>
    void Publish(T message) const
    {
        if (const auto publisher = messageBusPublisher) // a copy, because publishing may destroy the view
            publisher->Publish(std::move(message));
    }

protected:
    void OnDestroy() override;
    // Destroys one of the slots, but not the widgets in it.
    void RemoveSlot(const Platform::Ref<Platform::SceneObject>& slot);
};

template <PlainMessage T>
struct PublishCall
{
    Platform::Ref<ViewBase> view;
    T message;

    static std::string_view Name() { return Platform::TypeName<T>(); }
    void operator()() const
    {
        const auto target = view; // a copy, because the click may destroy this object
        const auto wish = message;
        target->Click();
        if (target)
            target->Publish(wish);
    }
};

// The click handler for a button that publishes a message:
//
//     AddButton(row, Look::quiet, "settings.audio", Publish<OpenAudioSettingsMessage>(view));
template <PlainMessage T>
PublishCall<T> Publish(ViewBase& view, T message = {})
{
    return {Platform::Ref(view), std::move(message)};
}

} // namespace ZUB
