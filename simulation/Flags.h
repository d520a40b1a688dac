#pragma once

#include <type_traits>

namespace ZUB
{

// Specialise this as true for enums that are bit flags.
template <typename T>
inline constexpr bool k_isFlags = false;

template <typename T>
    requires k_isFlags<T>
constexpr T operator|(T a, T b)
{
    using Number = std::underlying_type_t<T>;
    return static_cast<T>(static_cast<Number>(a) | static_cast<Number>(b));
}

template <typename T>
    requires k_isFlags<T>
constexpr bool HasAny(T set, T flags)
{
    using Number = std::underlying_type_t<T>;
    return (static_cast<Number>(set) & static_cast<Number>(flags)) != 0;
}

} // namespace ZUB
