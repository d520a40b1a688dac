#pragma once

#include "propagator/IValue.h"

#include <memory>

namespace ZUB
{

// How a model exposes a field, as const SharedValue<T>&. The value can outlive the model, but no longer notifies then.
template <typename T>
using SharedValue = std::shared_ptr<Propagator::IValue<T>>;

} // namespace ZUB
