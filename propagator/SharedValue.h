#pragma once

#include "propagator/IValue.h"

#include <memory>

namespace ZUB
{

// What a model hands out of a field, as const SharedValue<T>&. It outlives the model and is silent then.
template <typename T>
using SharedValue = std::shared_ptr<Propagator::IValue<T>>;

} // namespace ZUB
