#pragma once

#include <memory>

namespace ZUB
{

// What views show of a record: the record itself or, while it isn't there, an empty one. OrEmpty(card).cost
template <typename T>
const T& OrEmpty(const std::shared_ptr<const T>& viewData)
{
    static const T s_empty;
    return viewData ? *viewData : s_empty;
}

} // namespace ZUB
