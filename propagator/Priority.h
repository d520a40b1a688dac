#pragma once

#include <compare>
#include <cstdint>
#include <stdexcept>
#include <tuple>
#include <utility>

namespace Propagator
{

// A distance between two priorities.
class PrioritySpan
{
public:
    constexpr explicit PrioritySpan(std::int64_t value) : _value(value) {}
    static constexpr PrioritySpan Zero() { return PrioritySpan(0); }
    static constexpr PrioritySpan One() { return PrioritySpan(1); }

    constexpr std::int64_t Value() const { return _value; }

    friend constexpr PrioritySpan operator+(PrioritySpan a, PrioritySpan b)
    {
        return PrioritySpan(a._value + b._value);
    }
    friend constexpr PrioritySpan operator-(PrioritySpan a, PrioritySpan b)
    {
        return PrioritySpan(a._value - b._value);
    }
    friend constexpr PrioritySpan operator*(PrioritySpan a, int factor) { return PrioritySpan(a._value * factor); }
    friend constexpr PrioritySpan operator/(PrioritySpan a, int divisor)
    {
        if (divisor == 0)
            throw std::domain_error("Division by zero.");
        return PrioritySpan(a._value / divisor);
    }
    friend constexpr auto operator<=>(PrioritySpan, PrioritySpan) = default;

private:
    std::int64_t _value;
};

// When a node runs within a pass: smaller is earlier. 64 bits, because every nested group subdivides its parent's
// interval.
class Priority
{
public:
    constexpr explicit Priority(std::int64_t value) : _value(value) {}
    static constexpr Priority Zero() { return Priority(0); }
    static constexpr Priority One() { return Priority(1); }

    constexpr std::int64_t Value() const { return _value; }

    friend constexpr PrioritySpan operator-(Priority a, Priority b) { return PrioritySpan(a._value - b._value); }
    friend constexpr Priority operator+(Priority a, PrioritySpan b) { return Priority(a._value + b.Value()); }
    friend constexpr Priority operator-(Priority a, PrioritySpan b) { return Priority(a._value - b.Value()); }
    friend constexpr auto operator<=>(Priority, Priority) = default;

private:
    std::int64_t _value;
};

class PriorityRange;

// [Start, End). Groups split their interval among their nodes. A node with the default, empty interval never runs.
class PriorityInterval
{
public:
    constexpr PriorityInterval() = default;
    constexpr PriorityInterval(Priority start, Priority end) : _start(start), _end(end)
    {
        if (start >= end)
            throw std::invalid_argument("Start must be less than end.");
    }
    constexpr PriorityInterval(std::int64_t start, std::int64_t end) : PriorityInterval(Priority(start), Priority(end))
    {}
    static constexpr PriorityInterval Suspended() { return {}; }

    constexpr Priority Start() const { return _start; }
    constexpr Priority End() const { return _end; }
    constexpr bool IsValid() const { return _start < _end; }

    // Splits the interval into this many equal steps. The remainder at the upper end stays unused.
    PriorityRange CreateRangeWithCapacity(int capacity) const;

    friend constexpr bool operator==(PriorityInterval, PriorityInterval) = default;

private:
    Priority _start = Priority::Zero();
    Priority _end = Priority::Zero();
};

// An interval that is split into equal steps.
class PriorityRange
{
public:
    PriorityRange(Priority start, Priority end, PrioritySpan step = PrioritySpan::One());

    Priority Start() const { return _start; }
    Priority End() const { return _end; }

    // The start of the step with this index. The index may be one past the last step.
    Priority operator[](int index) const;
    bool HasEnoughCapacity(int capacity) const;
    PriorityInterval ToInterval() const { return {_start, _end}; }

    // The same interval, split into exactly this many steps, or into at least this many.
    PriorityRange CreateWithCapacity(int capacity) const;
    PriorityRange EnsureCapacity(int capacity) const;

    // Subranges; counts are in steps. They throw if the result would be empty.
    PriorityRange FromStart(int count) const { return SkipFromStart(count); }
    PriorityRange SkipFromStart(int count) const;
    PriorityRange SkipFromEnd(int count) const;
    PriorityRange SkipFromStartAndEnd(int countFromStart, int countFromEnd) const;
    std::pair<PriorityRange, PriorityRange> SplitFromStart(int count) const;
    std::pair<PriorityRange, PriorityRange> SplitFromEnd(int count) const;
    std::tuple<PriorityRange, PriorityRange, PriorityRange>
    SplitFromStartAndEnd(int countFromStart, int countFromEnd) const;

    // A negative start index counts from the end, and so does an end index of zero or less.
    PriorityRange SubRange(int startIndex, int endIndex) const;

    friend bool operator==(const PriorityRange&, const PriorityRange&) = default;

private:
    Priority AfterStart(int count) const;
    Priority BeforeEnd(int count) const;

    Priority _start;
    Priority _end;
    PrioritySpan _step;
};

} // namespace Propagator
