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

// Brings a view's bound paths to life for as long as the composer's group lasts. They read the models of the screen;
// configure may register what this one view adds, such as the friend of a row.
void PresentData(
    Propagator::NodeGroupComposer& composer, Platform::Ref<DataSource> dataSource, Platform::Scope& resolver,
    std::shared_ptr<ScreenInstanceValue> screen, const std::function<void(Platform::ScopeBuilder&)>& configure = {});

} // namespace ZUB
