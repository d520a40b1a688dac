#pragma once

#include "framework/screens/IScreenStackModel.h"
#include "propagator/ConstantValue.h"
#include "propagator/NodeGroupCache.h"
#include "propagator/ValueExtensions.h"
#include "views/binding/PropagatorGroupSource.h"

#include <functional>
#include <memory>

namespace ZUB
{

// A view's data scope provides the screen that the view shows as a service of this type. The value is null while there
// is no screen.
using ScreenInstanceValue = Propagator::IValue<std::shared_ptr<const IScreenInstanceData>>;

// Returns a model as a reactive value, for nodes of the given composer.
template <typename T>
using ValueGetter =
    std::function<std::shared_ptr<Propagator::IValue<std::shared_ptr<T>>>(Propagator::NodeGroupComposer&)>;

// The model T in a screen's scope; null while there is no screen or it has no such model.
template <typename T>
std::shared_ptr<Propagator::IValue<std::shared_ptr<T>>>
ModelOf(const std::shared_ptr<ScreenInstanceValue>& screen, Propagator::NodeGroupComposer& composer)
{
    return Propagator::SelectToValue(screen, composer, [](const auto& instance) -> std::shared_ptr<T> {
        return instance && instance->Container() ? instance->Container()->template TryResolve<T>() : nullptr;
    });
}

// The model T of the screen that the view shows. All variables of a view share one node group for the model. Call this
// function before you create the nodes that read the model.
template <typename T>
std::shared_ptr<Propagator::IValue<std::shared_ptr<T>>>
GetObservableModel(const DataScope& context, Propagator::NodeGroupComposer& composer)
{
    using Model = std::shared_ptr<T>;
    using Value = std::shared_ptr<Propagator::IValue<Model>>;
    static Propagator::NodeGroupCache<DataScope, Value> s_cache(
        [](Propagator::NodeGroupComposer& own, const DataScope& scope) -> Value {
            const auto screen = scope->TryResolve<ScreenInstanceValue>();
            return screen ? ModelOf<T>(screen, own) : Propagator::ConstantValue::Create<Model>();
        });
    return s_cache.Execute(composer, context);
}

template <typename T>
ValueGetter<T> ObservableModelGetter(DataScope context)
{
    return [context = std::move(context)](Propagator::NodeGroupComposer& composer) {
        return GetObservableModel<T>(context, composer);
    };
}

} // namespace ZUB
