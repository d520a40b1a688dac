#pragma once

#include "propagator/SharedValue.h"
#include "propagator/ValueConverter.h"
#include "propagator/ValueExtensions.h"
#include "propagator/ValueMapAccessor.h"
#include "views/binding/ObservableModel.h"
#include "views/binding/PropagatorValueSource.h"

#include <memory>
#include <optional>
#include <utility>

// Helpers with which variable groups create variables from the models of the screen. While a model is missing, a
// variable keeps its last value.
namespace ZUB
{

template <typename T>
std::shared_ptr<Platform::IBindingVariable> Variable(ValueFactory<T> factory, T initialValue = T())
{
    return std::make_shared<PropagatorValueSource<T>>(std::move(factory), std::move(initialValue));
}

// A variable that follows one of a model's values: FollowModel(&IObservablePlayerData::Trophies).
template <typename TModel, typename T>
std::shared_ptr<Platform::IBindingVariable> FollowModel(const SharedValue<T>& (TModel::*value)() const)
{
    return Variable<T>([value](Propagator::NodeGroupComposer& composer, const DataScope& context) {
        return Propagator::ExtractFromNotNullToValue(
            GetObservableModel<TModel>(context, composer), composer,
            [value](const std::shared_ptr<TModel>& model) { return (model.get()->*value)(); });
    });
}

// Computes a value with function(subscriptions), which returns a std::optional<T>; nullopt keeps the last result.
template <typename T, typename Function>
SharedValue<T> Compute(Propagator::NodeGroupComposer& composer, Function function, T initialValue = T())
{
    auto output = composer.ReactiveProperty<T>(std::move(initialValue));
    composer.SmartFunctionNode([=](Propagator::SmartObservableSubscriptions& subscriptions) {
        if (std::optional<T> result = function(subscriptions))
            output->SetValue(std::move(*result));
    });
    return composer.Convert(output);
}

// Calls compose(composer, inputs…) whenever an input changes, and follows the returned value. The last value
// is kept while an input or the result is null.
template <typename T, typename Compose, typename... TInputs>
SharedValue<T>
ComposeFor(Propagator::NodeGroupComposer& composer, Compose compose, const SharedValue<TInputs>&... inputs)
{
    auto output = composer.ReactiveProperty<T>();
    composer.SingleFactoryNode(inputs..., [=](Propagator::NodeGroupComposer& child, const TInputs&... present) {
        if ((Propagator::IsAbsent(present) || ...))
            return;
        const SharedValue<T> value = compose(child, present...);
        if (value)
            child.FunctionNode([=] { output->SetValue(value->GetSilently()); }, value);
    });
    return composer.Convert(output);
}

} // namespace ZUB
