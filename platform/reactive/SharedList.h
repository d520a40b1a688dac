#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

namespace Platform
{

// An immutable shared list. It is replaced as a whole, and compared by identity. Null means that there is no list,
// which differs from an empty one, but can be iterated like one.
template <typename T>
class SharedList : public std::shared_ptr<const std::vector<T>>
{
    using Pointer = std::shared_ptr<const std::vector<T>>;
    using Iterator = typename std::vector<T>::const_iterator;

public:
    using Pointer::Pointer;
    SharedList() = default;
    SharedList(Pointer list) : Pointer(std::move(list)) {}

    // For loops such as: for (const T& item : GetValue(subscriptions, list))
    Iterator begin() const { return *this ? this->get()->begin() : Iterator(); }
    Iterator end() const { return *this ? this->get()->end() : Iterator(); }

    const std::vector<T>& operator*() const& { return Pointer::operator*(); }
    // Deleted because a range-based for over *Call() would leave the list dangling if the returned value is its only
    // holder: iterate over the result itself, or keep it.
    const std::vector<T>& operator*() const&& = delete;
};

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
