#pragma once

#include "platform/reactive/DisposableHandle.h"

#include <functional>

namespace Platform
{

// An observable sequence of values. Streams that have a current value emit it on subscription.
template <typename T>
class IStream
{
public:
    using ValueType = T;

    virtual ~IStream() = default;
    [[nodiscard]] virtual DisposableHandle Subscribe(std::function<void(const T&)> observer) = 0;
};

} // namespace Platform
