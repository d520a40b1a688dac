#pragma once

#include "propagator/Node.h"

#include <vector>

namespace Propagator
{

// Dirty nodes in the order in which they run. Nearly all arrive close to an end of the line, which runs through the
// nodes themselves; what would have to be sorted in far from both ends waits in a heap.
class DirtyQueue
{
public:
    void Add(Node& node);
    void Remove(Node& node);
    // Null when there is none.
    Node* TakeFirst();

private:
    static bool IsBefore(const Node& a, const Node& b)
    {
        return a.Priority() != b.Priority() ? a.Priority() < b.Priority() : a._id < b._id;
    }

    void InsertAfter(Node* previous, Node& node);
    void Unlink(Node& node);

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
