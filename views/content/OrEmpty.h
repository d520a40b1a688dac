#pragma once

#include <memory>

namespace ZUB
{

// The record, or a default-constructed one while it is null, so that views can write OrEmpty(card).cost.
template <typename T>
const T& OrEmpty(const std::shared_ptr<const T>& viewData)
{
    static const T s_empty;
    return viewData ? *viewData : s_empty;
}

} // namespace ZUB
