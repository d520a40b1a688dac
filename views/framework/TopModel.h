#pragma once

#include "views/framework/PresenterExtension.h"

#include <memory>

namespace ZUB
{

// The model T from the top screen's scope, or null if it has none. Keeps its last value while there is no screen.
template <typename T>
SharedValue<std::shared_ptr<T>> TopModel(Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens)
{
    const auto model = composer.ReactiveProperty<std::shared_ptr<T>>();
    composer.FunctionNode(
        [=] {
            if (const Screens current = screens->GetSilently(); current && !current->empty())
                model->SetValue(current->back()->Container()->template TryResolve<T>());
        },
        screens);
    return composer.Convert(model);
}

} // namespace ZUB
