#include "propagator/ConstantValue.h"

namespace Propagator::ConstantValue
{

const std::shared_ptr<IValue<bool>>& True()
{
    static const auto value = Create(true);
    return value;
}

const std::shared_ptr<IValue<bool>>& False()
{
    static const auto value = Create(false);
    return value;
}

} // namespace Propagator::ConstantValue
