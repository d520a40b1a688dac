#pragma once

#include <type_traits>

namespace Propagator
{

// Pointers, functions and optionals can be null; numbers, strings and structs never are.
template <typename T>
bool IsAbsent(const T& value)
{
    if constexpr (requires { value.has_value(); })
        return !value.has_value();
    else if constexpr (std::is_convertible_v<std::nullptr_t, T> && std::is_constructible_v<bool, const T&>)
        return !static_cast<bool>(value);
    else
        return false;
}

} // namespace Propagator
