#pragma once

namespace Platform
{
namespace Detail
{

template <typename T>
inline constexpr bool k_isVector = false;
template <typename T>
inline constexpr bool k_isVector<std::vector<T>> = true;

template <typename T>
inline constexpr bool k_isArray = false;
template <typename T, std::size_t Count>
inline constexpr bool k_isArray<std::array<T, Count>> = true;

template <typename T>
inline constexpr bool k_isOptional = false;
template <typename T>
inline constexpr bool k_isOptional<std::optional<T>> = true;

template <typename T>
inline constexpr bool k_isMap = false;
template <typename T>
inline constexpr bool k_isMap<std::map<std::string, T>> = true;

template <typename T>
concept Pointer = requires { typename T::element_type; };

// Owns the parsed JSON behind a pointer, so that this header doesn't have to include the JSON library.
class JsonDocument
{
public:
    JsonDocument(std::string_view text, std::string_view source);
    ~JsonDocument();
    JsonDocument(const JsonDocument&) = delete;
    JsonDocument& operator=(const JsonDocument&) = delete;

    const nlohmann::json& Root() const { return *_root; }

private:
    std::unique_ptr<nlohmann::json> _root;
};

} // namespace Detail

template <typename Pointer>
template <typename Record>
constexpr Subtype<Pointer>::Subtype(std::string_view name, Class<Record>)
    : name(name), read([](JsonReader& json, Pointer& target) {
          if constexpr (Detail::Pointer<Pointer>)
          {
              auto record = std::make_unique<Record>();
              json.ReadRecord(*record);
              target = std::move(record);
          }
          else
          {
              json.ReadRecord(target.template emplace<Record>());
          }
      })
{}

template <typename Number_, typename Bound>
Number_ JsonReader::ReadNumber(Between<Bound> range) const
{
    if constexpr (std::floating_point<Number_>)
        return static_cast<Number_>(Number(range.least, range.most));
    else if constexpr (std::same_as<Number_, std::uint64_t>)
        return Unsigned(static_cast<std::uint64_t>(range.least), static_cast<std::uint64_t>(range.most));
    else
        return static_cast<Number_>(Whole(range.least, range.most));
}

template <typename Named, std::size_t Count>
std::array<std::string_view, Count> JsonReader::Names(const Named (&table)[Count])
{
    std::array<std::string_view, Count> names;
    for (std::size_t i = 0; i < Count; i++)
        names[i] = table[i].name;
    return names;
}

template <typename T, typename... Rule>
void JsonReader::Value(T& target, const Rule&... rule)
{
    static_assert(sizeof...(Rule) <= 1);

    if constexpr ((std::invocable<const Rule&, JsonReader&, T&> || ...))
    {
        (rule(*this, target), ...);
        CheckOtherFields();
    }
    else if constexpr (Detail::k_isVector<T>)
    {
        T elements(Length());
        for (std::size_t i = 0; i < elements.size(); i++)
            Element(i).Value(elements[i], rule...);
        target = std::move(elements);
    }
    else if constexpr (Detail::k_isArray<T>)
    {
        ExpectLength(target.size());
        for (std::size_t i = 0; i < target.size(); i++)
            Element(i).Value(target[i], rule...);
    }
    else if constexpr (Detail::k_isOptional<T>)
    {
        if (IsNull())
            target.reset();
        else
            Value(target.emplace(), rule...);
    }
    else if constexpr (Detail::k_isMap<T>)
    {
        target.clear();
        for (auto key : Keys())
            Field(key, target[std::string(key)], rule...);
    }
    else if constexpr (std::same_as<T, bool>)
    {
        target = Bool();
    }
    else if constexpr (std::same_as<T, std::string>)
    {
        target = String();
    }
    else if constexpr (std::is_arithmetic_v<T>)
    {
        if constexpr (sizeof...(Rule) == 0)
            target = ReadNumber<T>(Between{std::numeric_limits<T>::lowest(), std::numeric_limits<T>::max()});
        else
            target = ReadNumber<T>(rule...);
    }
    else if constexpr (std::is_enum_v<T> && sizeof...(Rule) == 1)
    {
        ((target = rule[Choice(Names(rule))].value), ...);
    }
    else if constexpr (sizeof...(Rule) == 1)
    {
        if constexpr (Detail::Pointer<T>)
        {
            if (IsNull())
            {
                target = nullptr;
                return;
            }
        }
        (rule[ChoiceOfClass(Names(rule))].read(*this, target), ...);
    }
    else
    {
        ReadRecord(target);
    }
}

template <typename T, typename... Rule>
T ReadJson(std::string_view text, std::string_view source, const Rule&... rule)
{
    Detail::JsonDocument document(text, source);
    T value{};
    JsonReader(document.Root(), source).Value(value, rule...);
    return value;
}

} // namespace Platform
