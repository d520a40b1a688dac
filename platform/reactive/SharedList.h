#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

namespace Platform
{

// A list that many read and nobody changes: a new content is a new list, and two lists are the same when they are one
// object. Null means that there is no list, which differs from an empty one.
template <typename T>
using SharedList = std::shared_ptr<const std::vector<T>>;

template <typename T>
SharedList<T> MakeSharedList(std::vector<T> items)
{
    return std::make_shared<const std::vector<T>>(std::move(items));
}
template <typename T>
SharedList<T> MakeSharedList(std::initializer_list<T> items)
{
    return std::make_shared<const std::vector<T>>(items);
}

} // namespace Platform
