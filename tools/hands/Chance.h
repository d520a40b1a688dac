#pragma once

#include "platform/base/Random.h"

#include <initializer_list>
#include <iterator>

// The monkey test's only source of randomness, so that the same seed repeats the same session.
class Chance : public Platform::Random
{
public:
    using Random::Random;

    int Below(int end) { return Range(0, end); }
    bool OneIn(int in) { return Below(in) == 0; }

    template <typename List>
    const auto& Any(const List& list)
    {
        return *std::next(std::begin(list), Below(static_cast<int>(std::size(list))));
    }
    template <typename T>
    T Any(std::initializer_list<T> list)
    {
        return *(list.begin() + Below(static_cast<int>(list.size())));
    }
};
