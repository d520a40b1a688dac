#include "propagator/IValue.h"

namespace Propagator
{

Platform::DisposableHandle IObservable::Subscribe(std::function<void()> observer)
{
    Platform::Notifier* changes = Changes();
    return changes ? changes->Subscribe(std::move(observer)) : Platform::DisposableHandle();
}

} // namespace Propagator
