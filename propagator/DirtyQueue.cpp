#include "propagator/DirtyQueue.h"

namespace Propagator
{

void DirtyQueue::AddInside(Node& node)
{
    constexpr int k_maxSteps = 8;
    Node* previous = _last->_previous;
    for (int i = 0; i < k_maxSteps; ++i, previous = previous->_previous)
        if (IsBefore(*previous, node))
            return InsertAfter(previous, node);
    AddToHeap(node);
}

void DirtyQueue::AddToHeap(Node& node)
{
    _heap.push_back(nullptr);
    SiftUp(static_cast<int>(_heap.size()) - 1, node);
}

void DirtyQueue::RemoveFromHeap(Node& node)
{
    const int vacated = std::exchange(node._heapIndex, -1);
    Node& last = *_heap.back();
    _heap.pop_back();
    if (&last == &node)
        return;
    if (vacated > 0 && IsBefore(last, *_heap[(vacated - 1) / 2]))
        SiftUp(vacated, last);
    else
        SiftDown(vacated, last);
}

void DirtyQueue::SiftUp(int index, Node& node)
{
    while (index > 0)
    {
        const int parent = (index - 1) / 2;
        if (IsBefore(*_heap[parent], node))
            break;
        Put(index, *_heap[parent]);
        index = parent;
    }
    Put(index, node);
}

void DirtyQueue::SiftDown(int index, Node& node)
{
    const int size = static_cast<int>(_heap.size());
    for (int child = 2 * index + 1; child < size; child = 2 * index + 1)
    {
        if (child + 1 < size && IsBefore(*_heap[child + 1], *_heap[child]))
            ++child;
        if (IsBefore(node, *_heap[child]))
            break;
        Put(index, *_heap[child]);
        index = child;
    }
    Put(index, node);
}

void DirtyQueue::Put(int index, Node& node)
{
    _heap[index] = &node;
    node._heapIndex = index;
}

} // namespace Propagator
