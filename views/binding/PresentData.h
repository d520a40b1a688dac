#pragma once

#include "views/binding/ObservableModel.h"

#include <functional>
#include <memory>

namespace Platform
{
class ScopeBuilder;
template <typename T>
class Ref;
} // namespace Platform

namespace ZUB
{

class DataSource;

// Connects a view's bindings to the models of its screen, until the composer's node group is disposed. `configure` may
// register additional data for this view, such as the friend that a row shows.
void PresentData(
    Propagator::NodeGroupComposer& composer, Platform::Ref<DataSource> dataSource, Platform::Scope& resolver,
    std::shared_ptr<ScreenInstanceValue> screen, const std::function<void(Platform::ScopeBuilder&)>& configure = {});

} // namespace ZUB
