#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "platform/container/Scope.h"
#include "platform/scene/Component.h"
#include "propagator/NodeGroupComposer.h"
#include "views/framework/GenericClickSFX.h"

#include <functional>
#include <memory>
#include <vector>

namespace ZUB
{

// What all views do: their buttons click and tell the flow what the player wants, and widgets that they share with
// others survive them.
class ViewBase : public Platform::Component
{
public:
    // Where shared widgets stand. When the view ends they are let go, at the same place on the screen, unless the whole
    // scene ends.
    std::vector<Platform::Ref<Platform::SceneObject>> slots;

    std::shared_ptr<GenericClickSFX> clickSFX;                 // may be null
    std::shared_ptr<IMessageBusPublisher> messageBusPublisher; // null while nobody listens

    void Click() const
    {
        if (clickSFX)
            clickSFX->Play();
    }
    template <PlainMessage T>
    void Publish(T message) const
    {
        if (const auto publisher = messageBusPublisher) // the view may end meanwhile
            publisher->Publish(std::move(message));
    }

protected:
    void OnDestroy() override;
    // Ends one of the slots.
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
        const auto target = view; // this may end with the click
        const auto wish = message;
        target->Click();
        if (target)
            target->Publish(wish);
    }
};

// What a button does, for the line that adds it:
//
//     AddButton(row, Look::quiet, "settings.audio", Publish<OpenAudioSettingsMessage>(view));
template <PlainMessage T>
PublishCall<T> Publish(ViewBase& view, T message = {})
{
    return {Platform::Ref(view), std::move(message)};
}

} // namespace ZUB
