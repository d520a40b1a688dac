#pragma once

#include "propagator/IValue.h"

#include <memory>

namespace ZUB
{

// An observable value: how models expose their fields. It can outlive its model, but then no longer notifies.
template <typename T>
using SharedValue = std::shared_ptr<Propagator::IValue<T>>;

} // namespace ZUB
