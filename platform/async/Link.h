#pragma once

namespace Platform
{

template <typename T>
class LinkList;

// Base class for nodes of an intrusive doubly linked list, which doesn't own them. A node unlinks itself in its
// destructor, even while the list is being processed.
template <typename T>
class Link
{
public:
    Link() = default;
    ~Link() { Unlink(); }
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;

    bool IsLinked() const { return _next != this; }

    void Unlink()
    {
        _previous->_next = _next;
        _next->_previous = _previous;
        _previous = _next = this;
    }

private:
    friend class LinkList<T>;

    Link* _previous = this;
    Link* _next = this;
};

template <typename T>
class LinkList
{
public:
    bool IsEmpty() const { return !_ends.IsLinked(); }

    void AddLast(Link<T>& link)
    {
        link.Unlink();
        link._previous = _ends._previous;
        link._next = &_ends;
        _ends._previous->_next = &link;
        _ends._previous = &link;
    }

    // Null if the list is empty.
    T* TakeFirst()
    {
        if (IsEmpty())
            return nullptr;
        Link<T>* first = _ends._next;
        first->Unlink();
        return static_cast<T*>(first);
    }

    // Moves all nodes of the other list to the end of this one.
    void Append(LinkList& other)
    {
        if (other.IsEmpty())
            return;
        other._ends._next->_previous = _ends._previous;
        _ends._previous->_next = other._ends._next;
        other._ends._previous->_next = &_ends;
        _ends._previous = other._ends._previous;
        other._ends._previous = other._ends._next = &other._ends;
    }

private:
    Link<T> _ends;
};

} // namespace Platform
