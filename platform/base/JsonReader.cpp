#include "platform/base/JsonReader.h"

#include "platform/base/JsonNesting.h"
#include "platform/base/Text.h"

#include <nlohmann/json.hpp>

#include <cmath>

namespace Platform
{
namespace
{

constexpr int k_deepest = 100; // keeps recursive records from overflowing the stack

// Removes the prefix of "[json.exception.parse_error.101] parse error at line 3, column 5: syntax error …".
std::string ParseErrorText(std::string_view text)
{
    constexpr std::string_view k_start = "parse error at ";
    auto at = text.find(k_start);
    return std::string(at == std::string_view::npos ? text : text.substr(at + k_start.size()));
}

} // namespace

Detail::JsonDocument::JsonDocument(std::string_view text, std::string_view source)
{
    if (IsNestedTooDeeply(text))
        throw JsonError(Format("{0}: nested too deeply", source));
    try
    {
        _root = std::make_unique<nlohmann::json>(nlohmann::json::parse(text));
    }
    catch (const nlohmann::json::exception& error)
    {
        throw JsonError(Format("{0}: {1}", source, ParseErrorText(error.what())));
    }
}

Detail::JsonDocument::~JsonDocument() = default;

JsonReader::JsonReader(const nlohmann::json& value, std::string_view source) : _value(value), _source(source) {}

JsonReader::JsonReader(const JsonReader& parent, const nlohmann::json& value, std::string_view name, std::size_t index)
    : _value(value), _source(parent._source), _parent(&parent), _name(name), _index(index), _depth(parent._depth + 1)
{
    if (_depth > k_deepest)
        Fail("nested too deeply");
}

std::string JsonReader::Path() const
{
    if (!_parent)
        return "";
    auto path = _parent->Path();
    if (!_name.data())
        return Format("{0}[{1}]", path, _index);
    return path.empty() ? std::string(_name) : Format("{0}.{1}", path, _name);
}

void JsonReader::Fail(std::string_view text) const
{
    auto path = Path();
    throw JsonError(path.empty() ? Format("{0}: {1}", _source, text) : Format("{0}: {1}: {2}", _source, path, text));
}

void JsonReader::FailMissing(std::string_view name) const { Fail(Format("\"{0}\" is missing", name)); }

bool JsonReader::Has(std::string_view name) const { return _value.is_object() && _value.contains(name); }

const nlohmann::json* JsonReader::Find(std::string_view name)
{
    if (!_value.is_object())
        Fail("expected an object");
    _asked.push_back(name);
    auto found = _value.find(name);
    return found == _value.end() ? nullptr : &*found;
}

void JsonReader::CheckOtherFields() const
{
    if (_ignoresOthers || !_value.is_object())
        return;
    for (const auto& [key, value] : _value.items())
        if (std::find(_asked.begin(), _asked.end(), key) == _asked.end())
            Fail(Format("unknown field \"{0}\"", key));
}

bool JsonReader::IsNumber() const { return _value.is_number(); }
bool JsonReader::IsText() const { return _value.is_string(); }

bool JsonReader::IsNull() const { return _value.is_null(); }

bool JsonReader::Bool() const
{
    if (!_value.is_boolean())
        Fail("expected true or false");
    return _value.get<bool>();
}

std::int64_t JsonReader::Whole(std::int64_t least, std::int64_t most) const
{
    // The library stores numbers without a minus sign as unsigned, and they may exceed the signed range.
    bool fits = _value.is_number_integer() &&
                (!_value.is_number_unsigned() || std::in_range<std::int64_t>(_value.get<std::uint64_t>()));
    auto number = fits ? _value.get<std::int64_t>() : 0;
    if (!fits || number < least || number > most)
        Fail(Format("expected a whole number from {0} to {1}", least, most));
    return number;
}

std::uint64_t JsonReader::Unsigned(std::uint64_t least, std::uint64_t most) const
{
    auto number = _value.is_number_unsigned() ? _value.get<std::uint64_t>() : 0;
    if (!_value.is_number_unsigned() || number < least || number > most)
        Fail(Format("expected a whole number from {0} to {1}", least, most));
    return number;
}

double JsonReader::Number(double least, double most) const
{
    double number = _value.is_number() ? _value.get<double>() : NAN;
    if (!(number >= least && number <= most))
    {
        constexpr double k_unlimited = std::numeric_limits<float>::max();
        if (most >= k_unlimited)
            Fail(least <= -k_unlimited ? "expected a number" : Format("expected a number from {0}", least));
        Fail(Format("expected a number from {0} to {1}", least, most));
    }
    return number;
}

const std::string& JsonReader::String() const
{
    if (!_value.is_string())
        Fail("expected a text");
    return _value.get_ref<const std::string&>();
}

std::size_t JsonReader::Length() const
{
    if (!_value.is_array())
        Fail("expected a list");
    return _value.size();
}

void JsonReader::ExpectLength(std::size_t length) const
{
    if (!_value.is_array() || _value.size() != length)
        Fail(Format("expected a list of {0}", length));
}

JsonReader JsonReader::Element(std::size_t index) const { return JsonReader(*this, _value[index], {}, index); }

std::vector<std::string_view> JsonReader::Keys() const
{
    if (!_value.is_object())
        Fail("expected an object");
    std::vector<std::string_view> keys;
    for (const auto& [key, value] : _value.items())
        keys.push_back(key);
    return keys;
}

std::size_t JsonReader::Choice(std::span<const std::string_view> names) const
{
    auto found = _value.is_string() ? std::find(names.begin(), names.end(), String()) : names.end();
    if (found == names.end())
    {
        std::string list;
        for (auto name : names)
            list.append(list.empty() ? "" : ", ").append(name);
        Fail("expected one of " + list);
    }
    return static_cast<std::size_t>(found - names.begin());
}

std::size_t JsonReader::ChoiceOfClass(std::span<const std::string_view> names)
{
    const auto* name = Find("class");
    if (!name)
        FailMissing("class");
    return JsonReader(*this, *name, "class").Choice(names);
}

} // namespace Platform
