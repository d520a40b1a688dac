#include "platform/reactive/Pool.h"

namespace Platform
{
namespace
{

constexpr std::size_t k_unit = alignof(std::max_align_t);
constexpr std::size_t k_largestBlock = 512;
constexpr std::size_t k_chunkSize = 64 * 1024;

struct Block
{
    Block* next;
};

// Per thread, so that an object may be freed on any thread without locks.
constinit thread_local std::array<Block*, k_largestBlock / k_unit + 1> t_returned{};
constinit thread_local std::byte* t_fresh = nullptr;
constinit thread_local std::size_t t_freshSize = 0;

#if __has_feature(address_sanitizer)
constexpr bool k_isOn = false; // off, because the sanitizer has to see each allocation
#else
constexpr bool k_isOn = true;
#endif

void* TakeFresh(std::size_t size)
{
    if (t_freshSize < size)
    {
        t_fresh = static_cast<std::byte*>(::operator new(k_chunkSize));
        t_freshSize = k_chunkSize;
    }
    t_freshSize -= size;
    return std::exchange(t_fresh, t_fresh + size);
}

} // namespace

void* Pool::Take(std::size_t size)
{
    if (!k_isOn || size > k_largestBlock)
        return ::operator new(size);
    const std::size_t units = (size + k_unit - 1) / k_unit;
    if (Block* block = t_returned[units])
    {
        t_returned[units] = block->next;
        return block;
    }
    return TakeFresh(units * k_unit);
}

void Pool::Return(void* block, std::size_t size) noexcept
{
    if (!k_isOn || size > k_largestBlock)
        return ::operator delete(block);
    Block*& returned = t_returned[(size + k_unit - 1) / k_unit];
    returned = new (block) Block{returned};
}

} // namespace Platform
