#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

namespace Platform
{

// A list that many read and nobody changes: a new content is a new list, and two lists are the same when they are one
// object. Null means that there is no list, which differs from an empty one, but can be walked like one.
template <typename T>
class SharedList : public std::shared_ptr<const std::vector<T>>
{
    using Pointer = std::shared_ptr<const std::vector<T>>;
    using Iterator = typename std::vector<T>::const_iterator;

public:
    using Pointer::Pointer;
    SharedList() = default;
    SharedList(Pointer list) : Pointer(std::move(list)) {}

    // for (const T& item : GetValue(subscriptions, list))
    Iterator begin() const { return *this ? this->get()->begin() : Iterator(); }
    Iterator end() const { return *this ? this->get()->end() : Iterator(); }

    const std::vector<T>& operator*() const& { return Pointer::operator*(); }
    // What a call has just returned may be its list's only holder, and gone before the first item is read: walk the
    // result itself, or keep it.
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
