// Replaces operator new and delete to count all allocations of a test program. Include this header in one source
// file only. Counts nothing under AddressSanitizer, which replaces the same operators.
#pragma once

#include <atomic>
#include <cstdlib>
#include <new>

namespace Platform
{

// Allocations made by this thread since it started.
inline thread_local long t_allocations = 0;
// Allocations made by all threads and not freed yet.
inline std::atomic<long> s_liveAllocations = 0;

} // namespace Platform

#if !__has_feature(address_sanitizer)

void* operator new(std::size_t size)
{
    ++Platform::t_allocations;
    ++Platform::s_liveAllocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept
{
    Platform::s_liveAllocations -= memory != nullptr;
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept { operator delete(memory); }

#endif
