#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace Platform
{

// The name without its namespaces, as in "HomeNode" or "IValue<int>". The string lives until the program ends.
const std::string& TypeName(const std::type_info& type);

template <typename T>
const std::string& TypeName()
{
    return TypeName(typeid(T));
}

// The object's dynamic type.
template <typename T>
const std::string& TypeNameOf(const T& object)
{
    return TypeName(typeid(object));
}

// A type as a key: as cheap to compare and hash as a pointer. Its order is arbitrary: never show or store it.
class TypeId
{
public:
    constexpr TypeId() = default; // no type at all

    template <typename T>
    static constexpr TypeId Of()
    {
        static_assert(requires { sizeof(T); }, "include the header that defines this type");
        return TypeId(typeid(T));
    }
    template <typename T>
    static TypeId Of(const T& object)
    {
        return TypeId(typeid(object));
    }

    const std::string& Name() const { return TypeName(*_type); }

    friend bool operator==(TypeId, TypeId) = default;
    friend bool operator<(TypeId a, TypeId b) { return std::less<>{}(a._type, b._type); }
    std::size_t Hash() const { return std::hash<const void*>{}(_type); }

private:
    constexpr explicit TypeId(const std::type_info& type) : _type(&type) {}

    const std::type_info* _type = &typeid(void);
};

} // namespace Platform

template <>
struct std::hash<Platform::TypeId>
{
    std::size_t operator()(Platform::TypeId type) const { return type.Hash(); }
};
