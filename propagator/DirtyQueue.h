#pragma once

#include "propagator/Node.h"

#include <vector>

namespace Propagator
{

// A priority queue of the dirty nodes. Nearly all nodes belong close to an end of the queue, so it is an intrusive
// sorted list; a node that belongs further inside goes into a heap instead.
class DirtyQueue
{
public:
    void Add(Node& node)
    {
        if (!_first || IsBefore(node, *_first))
            InsertAfter(nullptr, node);
        else if (IsBefore(*_last, node))
            InsertAfter(_last, node);
        else
            AddInside(node);
    }

    void Remove(Node& node)
    {
        if (node._heapIndex < 0)
            Unlink(node);
        else
            RemoveFromHeap(node);
    }

    // Removes the first node and returns it; null if the queue is empty.
    Node* TakeFirst()
    {
        Node* first = _first;
        if (!_heap.empty() && (!first || IsBefore(*_heap.front(), *first)))
            first = _heap.front();
        if (first)
            Remove(*first);
        return first;
    }

private:
    static bool IsBefore(const Node& a, const Node& b)
    {
        return a.Priority() != b.Priority() ? a.Priority() < b.Priority() : a._id < b._id;
    }

    void InsertAfter(Node* previous, Node& node)
    {
        Node* next = previous ? previous->_next : _first;
        node._previous = previous;
        node._next = next;
        (previous ? previous->_next : _first) = &node;
        (next ? next->_previous : _last) = &node;
    }

    void Unlink(Node& node)
    {
        (node._previous ? node._previous->_next : _first) = node._next;
        (node._next ? node._next->_previous : _last) = node._previous;
    }

    void AddInside(Node& node);
    void AddToHeap(Node& node);
    void RemoveFromHeap(Node& node);
    void SiftUp(int index, Node& node);
    void SiftDown(int index, Node& node);
    void Put(int index, Node& node);

    Node* _first = nullptr;
    Node* _last = nullptr;
    std::vector<Node*> _heap;
};

} // namespace Propagator
