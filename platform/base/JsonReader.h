#pragma once

#include "platform/base/File.h"

#include <nlohmann/json_fwd.hpp>

#include <array>
#include <concepts>
#include <cstdint>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

// The message names the place: "content/battle/cards/x.json: states[2].damage: expected a whole number from 0 to 1000"
class JsonError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

class JsonReader;

// The types below are rules for valid values, passed to a JsonReader after the target. For a list, a rule applies to
// each element.

// A range of numbers that includes both ends.
template <typename Number>
struct Between
{
    Number least;
    Number most;
};
template <typename Number>
Between(Number, Number) -> Between<Number>;

// An enum value's name in JSON: constexpr EnumName<Stance> k_stances[] = {{"None", Stance::None}};
template <typename Enum>
struct EnumName
{
    std::string_view name;
    Enum value;
};

template <typename Record>
struct Class
{};

// A class that a polymorphic field may hold, selected by "class" in the JSON object. Pointer is a std::unique_ptr or
// std::shared_ptr to the base class, which may also be null, or a std::variant of the classes.
//
//     constexpr Subtype<std::unique_ptr<Effect>> k_effects[] = {{"Heal", Class<Heal>()}, {"Push", Class<Push>()}};
template <typename Pointer>
struct Subtype
{
    template <typename Record>
    constexpr Subtype(std::string_view name, Class<Record>);

    std::string_view name;
    void (*read)(JsonReader&, Pointer&);
};

// Reads a record into a plain struct. The record's reader is a function beside the struct, a list of its fields:
//
//     void Read(JsonReader& json, CardData& card)
//     {
//         json.Required("id", card.id);
//         json.Field("stamina", card.stamina, Between{0, 100});
//         json.Field("stance", card.stance, k_stances);
//         json.Field("states", card.states);   // a vector of structs with a Read of their own
//         json.Field("effect", card.effect, k_effects);
//     }
//
// An absent field keeps the value it had. Wrong types, numbers out of range, unknown enum names and fields that Read
// doesn't mention are errors (JsonError). Targets are numbers, bool, std::string, enums, structs, and std::vector,
// std::array, std::optional and std::map<std::string, T> of these.
class JsonReader
{
public:
    // Errors name the source, such as a path. The value and the source must outlive the reader.
    JsonReader(const nlohmann::json& value, std::string_view source);

    template <typename T, typename... Rule>
    void Field(std::string_view name, T& target, const Rule&... rule)
    {
        if (const auto* value = Find(name))
            JsonReader(*this, *value, name).Value(target, rule...);
    }

    template <typename T, typename... Rule>
    void Required(std::string_view name, T& target, const Rule&... rule)
    {
        if (!Has(name))
            FailMissing(name);
        Field(name, target, rule...);
    }

    // Reads the current value itself, for a struct that is written as a single string or number. A rule may also be a
    // function (JsonReader&, T&).
    template <typename T, typename... Rule>
    void Value(T& target, const Rule&... rule);

    // Reads a list of exactly these values, as in [1, 0.5].
    template <typename... T>
    void Tuple(T&... targets)
    {
        ExpectLength(sizeof...(T));
        std::size_t i = 0;
        (Element(i++).Value(targets), ...);
    }

    bool Has(std::string_view name) const;
    // The type of the current value, for structs that may be written in several ways.
    bool IsNumber() const;
    bool IsText() const;

    // Allows unknown fields, for data that may come from a newer version.
    void IgnoreOtherFields() { _ignoresOthers = true; }

    // Throws a JsonError at the current value, for the caller's own checks: "expected a deck of eight cards".
    [[noreturn]] void Fail(std::string_view text) const;

private:
    template <typename Pointer>
    friend struct Subtype;

    // Reads a part of the parent's value: the field with this name or, if the name is null, the element at this index.
    JsonReader(const JsonReader& parent, const nlohmann::json& value, std::string_view name, std::size_t index = 0);

    template <typename Record>
    void ReadRecord(Record& record)
    {
        Read(*this, record);
        CheckOtherFields();
    }

    const nlohmann::json* Find(std::string_view name);
    void CheckOtherFields() const;
    [[noreturn]] void FailMissing(std::string_view name) const;
    std::string Path() const;

    bool IsNull() const;
    bool Bool() const;
    std::int64_t Whole(std::int64_t least, std::int64_t most) const;
    std::uint64_t Unsigned(std::uint64_t least, std::uint64_t most) const;
    double Number(double least, double most) const;
    const std::string& String() const;
    std::size_t Length() const; // the length of a list
    void ExpectLength(std::size_t length) const;
    JsonReader Element(std::size_t index) const;
    std::vector<std::string_view> Keys() const; // the keys of an object
    // The index of the current string in `names`. ChoiceOfClass looks up the string in the field "class" instead.
    std::size_t Choice(std::span<const std::string_view> names) const;
    std::size_t ChoiceOfClass(std::span<const std::string_view> names);

    template <typename Number_, typename Bound>
    Number_ ReadNumber(Between<Bound> range) const;
    template <typename Named, std::size_t Count>
    static std::array<std::string_view, Count> Names(const Named (&table)[Count]);

    const nlohmann::json& _value;
    std::string_view _source;
    const JsonReader* _parent = nullptr;
    std::string_view _name;
    std::size_t _index = 0;
    int _depth = 0;
    std::vector<std::string_view> _asked;
    bool _ignoresOthers = false;
};

// Parses a whole JSON text. The source, such as its path, is only used in error messages.
template <typename T, typename... Rule>
T ReadJson(std::string_view text, std::string_view source, const Rule&... rule);

template <typename T, typename... Rule>
T ReadJsonFile(const std::string& path, const Rule&... rule)
{
    return ReadJson<T>(ReadFile(path), path, rule...);
}

} // namespace Platform

#include "platform/base/JsonReader.inl"
