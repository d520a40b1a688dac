#include "propagator/Priority.h"

#include "platform/base/Text.h"

namespace Propagator
{
namespace
{

[[noreturn]] void ThrowCountTooLarge() { throw std::invalid_argument("Count requested is too large."); }

// Wider than a priority's 64 bits, so that range checks reject large counts instead of overflowing.
__extension__ using Wide = __int128;
Wide Steps(PrioritySpan step, int count) { return Wide(step.Value()) * count; }

} // namespace

PriorityRange PriorityInterval::CreateRangeWithCapacity(int capacity) const
{
    const PrioritySpan step = (_end - _start) / capacity;
    if (step == PrioritySpan::Zero())
        throw std::invalid_argument(Platform::Format(
            "Capacity requested is too large. Start: {0} End: {1} Requested: {2}", _start.Value(), _end.Value(),
            capacity));
    return {_start, _end, step};
}

PriorityRange::PriorityRange(Priority start, Priority end, PrioritySpan step) : _start(start), _end(end), _step(step)
{
    if (start >= end)
        throw std::invalid_argument("Start must be less than end.");
}

Priority PriorityRange::operator[](int index) const
{
    if (_start.Value() + Steps(_step, index) > _end.Value())
        throw std::out_of_range("Index was out of range.");
    return _start + _step * index;
}

bool PriorityRange::HasEnoughCapacity(int capacity) const
{
    return _start.Value() + Steps(_step, capacity) <= _end.Value();
}

PriorityRange PriorityRange::CreateWithCapacity(int capacity) const
{
    const PrioritySpan available = _end - _start;
    const PrioritySpan step = available / capacity;
    if (step == PrioritySpan::Zero())
        throw std::invalid_argument(Platform::Format(
            "Capacity requested is too large. Requested:{0} Available:{1}", capacity, available.Value()));
    return {_start, _end, step};
}

PriorityRange PriorityRange::EnsureCapacity(int capacity) const
{
    const PrioritySpan step = (_end - _start) / capacity;
    if (step == PrioritySpan::Zero())
        throw std::invalid_argument("Capacity requested is too large.");
    return step < _step ? PriorityRange(_start, _end, step) : *this;
}

Priority PriorityRange::AfterStart(int count) const
{
    if (!HasEnoughCapacity(count))
        ThrowCountTooLarge();
    return _start + _step * count;
}

Priority PriorityRange::BeforeEnd(int count) const
{
    if (!HasEnoughCapacity(count))
        ThrowCountTooLarge();
    return _end - _step * count;
}

PriorityRange PriorityRange::SkipFromStart(int count) const { return {AfterStart(count), _end, _step}; }

PriorityRange PriorityRange::SkipFromEnd(int count) const { return {_start, BeforeEnd(count), _step}; }

std::pair<PriorityRange, PriorityRange> PriorityRange::SplitFromStart(int count) const
{
    const Priority middle = AfterStart(count);
    return {{_start, middle, _step}, {middle, _end, _step}};
}

std::pair<PriorityRange, PriorityRange> PriorityRange::SplitFromEnd(int count) const
{
    const Priority middle = BeforeEnd(count);
    return {{_start, middle, _step}, {middle, _end, _step}};
}

std::tuple<PriorityRange, PriorityRange, PriorityRange>
PriorityRange::SplitFromStartAndEnd(int countFromStart, int countFromEnd) const
{
    const Priority from = AfterStart(countFromStart);
    const Priority to = BeforeEnd(countFromEnd);
    if (to < from)
        ThrowCountTooLarge();
    return {{_start, from, _step}, {from, to, _step}, {to, _end, _step}};
}

PriorityRange PriorityRange::SkipFromStartAndEnd(int countFromStart, int countFromEnd) const
{
    const Priority from = AfterStart(countFromStart);
    const Priority to = BeforeEnd(countFromEnd);
    if (to < from)
        ThrowCountTooLarge();
    return {from, to, _step};
}

PriorityRange PriorityRange::SubRange(int startIndex, int endIndex) const
{
    return {
        (startIndex < 0 ? _end : _start) + _step * startIndex, (endIndex <= 0 ? _end : _start) + _step * endIndex,
        _step};
}

} // namespace Propagator
