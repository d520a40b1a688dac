#pragma once

#include "platform/container/ScopeBuilder.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/ReactiveMultiInput.h"
#include "propagator/SharedValue.h"
#include "propagator/ValueExtensions.h"
#include "propagator/ValueMapAccessor.h"

#include <compare>
#include <map>
#include <memory>
#include <string>
#include <type_traits>

namespace ZUB
{

// Lets screens request a widget that their host builds once for all of them, such as a navigation bar. TInput holds the
// values that the widget shows. The request with the highest priority wins; when another one takes over, the widget
// stays and its values change.
//
// A host opens the channels first, registers them in the scope that it passes to its screens, presents the screens, and
// then the widgets. In this order, a request reaches its widget in the same update of the graph.
template <typename TInput>
class WidgetChannel
{
public:
    using Input = std::shared_ptr<const TInput>;

    explicit WidgetChannel(Propagator::NodeGroupComposer& composer)
        : _requests(composer.ReactiveMultiInput<WidgetChannel::Request>())
    {}

    // The request lasts until the composer's nodes are disposed. The key distinguishes widgets of the same type.
    void Ask(Propagator::NodeGroupComposer& composer, Input input, int priority, std::string key = "Default") const
    {
        AddInput(composer, _requests, {std::move(key), priority, std::move(input)});
    }

    // Builds the widget while there is a request: present(composer, const SharedValue<Input>& input).
    template <typename Present>
    void Show(Propagator::NodeGroupComposer& composer, Present present) const
    {
        const auto input = Chosen(composer);
        composer.SingleFactoryNode(
            Propagator::SelectToValue(input, composer, [](const Input& current) { return current != nullptr; }),
            [=](Propagator::NodeGroupComposer& child) { present(child, input); });
    }
    // Builds one widget for each requested key: present(composer, const std::string& key, const SharedValue<Input>&
    // input).
    template <typename Present>
    void ShowEach(Propagator::NodeGroupComposer& composer, Present present) const;

    // The input of the request that wins; null while there is no request.
    SharedValue<Input> Chosen(Propagator::NodeGroupComposer& composer) const
    {
        return Propagator::SelectToValue(composer.Convert(_requests), composer, [](const Requests& requests) {
            const Request* chosen = nullptr;
            for (const Request& request : requests)
                if (!chosen || request.priority > chosen->priority)
                    chosen = &request;
            return chosen ? chosen->input : Input();
        });
    }

private:
    struct Request
    {
        std::string key;
        int priority;
        Input input;

        friend auto operator<=>(const Request&, const Request&) = default;
    };
    using Requests = Platform::SharedList<Request>;

    std::shared_ptr<Propagator::ReactiveMultiInput<Request>> _requests;
};

template <typename TInput>
template <typename Present>
void WidgetChannel<TInput>::ShowEach(Propagator::NodeGroupComposer& composer, Present present) const
{
    const auto requests = composer.Convert(_requests);
    const auto chosen = composer.ReactiveDictionary<std::string, Input>();
    composer.FunctionNode(
        [=] {
            std::map<std::string, const Request*> best;
            const Requests list = requests->GetSilently();
            for (const Request& request : list)
                if (const Request*& former = best[request.key]; !former || request.priority > former->priority)
                    former = &request;
            for (const std::string& key : chosen->Keys())
                if (!best.contains(key))
                    chosen->Remove(key);
            for (const auto& [key, request] : best)
                if (const Input* shown = chosen->Find(key); !shown || *shown != request->input)
                    chosen->Set(key, request->input);
        },
        requests);
    const auto inputs = composer.Convert(chosen);
    composer.FactoryNode(inputs, [=](Propagator::NodeGroupComposer& child, const std::string& key) {
        present(child, key, SharedValue<Input>(CreateAccessor(inputs, key)));
    });
}

// Follows one value of the winning request's input, for the widget to read:
//
//     const auto isHidden = Follow(composer, input, &NavigationBarInput::shouldHide, true);
//
// The value is `withoutRequest` while there is no request.
template <typename TInput, typename T>
SharedValue<T> Follow(
    Propagator::NodeGroupComposer& composer, const SharedValue<std::shared_ptr<const TInput>>& input,
    SharedValue<T> TInput::* field, std::type_identity_t<T> withoutRequest = {})
{
    const auto followed = composer.ReactiveProperty<T>(withoutRequest);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto current = GetValue(subscriptions, input);
        followed->SetValue(current ? GetValue(subscriptions, (*current).*field) : withoutRequest);
    });
    return composer.Convert(followed);
}
// Like Follow, but keeps the last value while there is no request.
template <typename TInput, typename T>
SharedValue<T> FollowLast(
    Propagator::NodeGroupComposer& composer, const SharedValue<std::shared_ptr<const TInput>>& input,
    SharedValue<T> TInput::* field)
{
    const auto followed = composer.ReactiveProperty<T>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        if (const auto current = GetValue(subscriptions, input))
            followed->SetValue(GetValue(subscriptions, (*current).*field));
    });
    return composer.Convert(followed);
}

} // namespace ZUB
