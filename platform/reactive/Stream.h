#pragma once

#include "platform/reactive/DisposableHandle.h"

#include <functional>

namespace Platform
{

// Values that arrive one after the other. What has a current value delivers it at once to whoever subscribes.
template <typename T>
class IStream
{
public:
    using ValueType = T;

    virtual ~IStream() = default;
    [[nodiscard]] virtual DisposableHandle Subscribe(std::function<void(const T&)> observer) = 0;
};

} // namespace Platform
