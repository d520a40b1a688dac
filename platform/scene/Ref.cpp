#include "platform/scene/Ref.h"

namespace Platform::Detail
{
namespace
{

// Both lists are never freed, because static objects may still use them when the program ends.
std::vector<std::uint32_t>& s_freeSlots = *new std::vector<std::uint32_t>;

} // namespace

std::vector<std::uint32_t>& SlotHandle::s_numbers = *new std::vector<std::uint32_t>{0};

SlotHandle SlotHandle::Begin()
{
    if (s_freeSlots.empty())
    {
        s_numbers.push_back(1);
        return {static_cast<std::uint32_t>(s_numbers.size() - 1), 1};
    }
    const std::uint32_t slot = s_freeSlots.back();
    s_freeSlots.pop_back();
    return {slot, s_numbers[slot]};
}

void SlotHandle::End()
{
    if (number == 0)
        return;
    if (++s_numbers[slot] == 0)
        s_numbers[slot] = 1;
    number = 0;
}

void SlotHandle::Free()
{
    End();
    s_freeSlots.push_back(slot);
}

} // namespace Platform::Detail
