#include "propagator/ReadOnlyValueNode.h"

namespace Propagator
{

template struct ValueMaker<bool>;
template struct ValueMaker<int>;
template struct ValueMaker<float>;
template struct ValueMaker<std::string>;
template struct ValueMaker<std::optional<std::string>>;

} // namespace Propagator
