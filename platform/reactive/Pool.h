#pragma once

#include <cstddef>
#include <memory>
#include <utility>

namespace Platform
{

// A pool allocator for small, short-lived objects. Freed blocks are reused for objects of the same size. Objects made
// one after the other are adjacent in memory, which makes traversing them cache-friendly.
class Pool
{
public:
    static void* Take(std::size_t size);
    static void Return(void* block, std::size_t size) noexcept;
};

template <typename T>
struct PoolAllocator
{
    using value_type = T;

    PoolAllocator() = default;
    template <typename U>
    PoolAllocator(const PoolAllocator<U>&)
    {}

    T* allocate(std::size_t count) { return static_cast<T*>(Pool::Take(count * sizeof(T))); }
    void deallocate(T* objects, std::size_t count) noexcept { Pool::Return(objects, count * sizeof(T)); }

    friend bool operator==(PoolAllocator, PoolAllocator) { return true; }
};

// std::make_shared, from the pool.
template <typename T, typename... Arguments>
std::shared_ptr<T> MakePooled(Arguments&&... arguments)
{
    static_assert(alignof(T) <= alignof(std::max_align_t));
    return std::allocate_shared<T>(PoolAllocator<T>(), std::forward<Arguments>(arguments)...);
}

} // namespace Platform
