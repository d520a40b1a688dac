#include "simulation/StateHash.h"

#include "simulation/StateFields.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <ranges>

namespace ZUB
{
namespace
{

template <typename T>
constexpr bool k_isNumber = std::is_arithmetic_v<T> || std::is_enum_v<T>;

class Hasher
{
public:
    template <typename T>
    void operator()(const char*, const T& value)
    {
        if constexpr (std::is_same_v<T, float>)
            Add(std::bit_cast<std::uint32_t>(value));
        else if constexpr (k_isNumber<T>)
            Add(static_cast<std::uint32_t>(value));
        else if constexpr (std::ranges::range<T>)
        {
            Add(static_cast<std::uint32_t>(value.size()));
            for (const auto& item : value)
                (*this)("", item);
        }
        else
            StateFields::Of(value, *this);
    }

    std::uint64_t Result() const { return _hash ^ _hash >> 32; }

private:
    void Add(std::uint32_t value) { _hash = std::rotl(_hash ^ value, 29) * 0x9e3779b97f4a7c15u; }

    std::uint64_t _hash = 0x243f6a8885a308d3u;
};

class Describer
{
public:
    template <typename T>
    void operator()(const std::string& name, const T& value)
    {
        if constexpr (std::is_same_v<T, float>)
        {
            char text[32];
            Add(name, {text, std::to_chars(text, std::end(text), value).ptr});
        }
        else if constexpr (std::is_enum_v<T>)
            Add(name, std::to_string(static_cast<int>(value)));
        else if constexpr (k_isNumber<T>)
            Add(name, std::to_string(value));
        else if constexpr (std::ranges::range<T>)
        {
            if constexpr (std::is_same_v<T, std::vector<ProjectileCoreState>>)
                Add(name + ".Count", std::to_string(value.size()));
            int index = 0;
            for (const auto& item : value)
                (*this)(name + "[" + std::to_string(index++) + "]", item);
        }
        else
        {
            const std::size_t outer = _prefix.size();
            _prefix += name + ".";
            StateFields::Of(value, *this);
            _prefix.resize(outer);
        }
    }

    std::vector<StateField> fields;

private:
    void Add(const std::string& name, std::string value) { fields.push_back({_prefix + name, std::move(value)}); }

    std::string _prefix;
};

} // namespace

std::uint64_t StateHash(const BattleState& state)
{
    Hasher hasher;
    StateFields::Of(state, hasher);
    return hasher.Result();
}

std::vector<StateField> DescribeState(const BattleState& state)
{
    Describer describer;
    StateFields::Of(state, describer);
    return std::move(describer.fields);
}

std::string FirstDifference(const BattleState& a, const BattleState& b)
{
    const std::vector<StateField> fieldsOfA = DescribeState(a);
    const std::vector<StateField> fieldsOfB = DescribeState(b);
    const auto [inA, inB] = std::ranges::mismatch(fieldsOfA, fieldsOfB);
    if (inA == fieldsOfA.end() || inB == fieldsOfB.end())
        return {}; // the states are equal: lists of different lengths would have differed in their Count
    return inA->name + " = " + inA->value + ", but " + inB->value;
}

} // namespace ZUB
