#pragma once

#include "platform/scene/SceneObject.h"

#include <concepts>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

namespace Detail
{

// The data of a template that is made at run time, shared by its copies. Always empty in constexpr templates.
template <typename Value>
class Carried
{
public:
    constexpr Carried() = default;
    explicit Carried(Value value) : _value(new std::shared_ptr<const Value>(new Value(std::move(value)))) {}
    constexpr Carried(const Carried& other) : _value(other._value ? new std::shared_ptr(*other._value) : nullptr) {}
    constexpr Carried(Carried&& other) noexcept : _value(std::exchange(other._value, nullptr)) {}
    constexpr Carried& operator=(Carried other) noexcept
    {
        std::swap(_value, other._value);
        return *this;
    }
    constexpr ~Carried() { delete _value; }

    const Value* Get() const { return _value ? _value->get() : nullptr; }

private:
    std::shared_ptr<const Value>* _value = nullptr;
};

} // namespace Detail

// A named function that fills an empty object with components and children, and returns its main component. The object
// has no size until the function gives it one: a screen begins with Fill().Apply(root).
//
//     InvitePresenter& BuildInvite(SceneObject& root);
//     constexpr Template<InvitePresenter> k_invite{"Invite", BuildInvite};
//
//     InvitePresenter& invite = Instantiate(k_invite, parent);
//
// A template that is made at run time can carry data, such as a loaded model, which lives as long as any of its copies:
//
//     Template<Weapon> sword("Sword", [model](SceneObject& root) -> Weapon& { … });
template <typename T>
class Template
{
public:
    using Function = T& (*)(SceneObject& root);

    constexpr Template() = default;
    constexpr Template(std::string_view name, Function build) : _name(name), _build(build) {}
    template <typename Build>
        requires(!std::convertible_to<Build, Function> && std::is_invocable_r_v<T&, const Build&, SceneObject&>)
    Template(std::string name, Build build) : _data(Data{std::move(name), std::move(build)})
    {}

    std::string_view Name() const { return _data.Get() ? _data.Get()->name : _name; }
    T& Build(SceneObject& root) const { return _data.Get() ? _data.Get()->build(root) : _build(root); }

    explicit operator bool() const { return _build || _data.Get(); }

private:
    struct Data
    {
        std::string name;
        std::function<T&(SceneObject&)> build;
    };

    std::string_view _name;
    Function _build = nullptr;
    Detail::Carried<Data> _data;
};

// Delays OnCreate and OnEnable of new components until the outermost Building ends. Then they run in the order of
// adding. Only needed by code that builds objects without a template and sets fields that OnCreate reads.
class Building
{
public:
    Building() { ++s_depth; }
    // Destroys the root if the scope is left by an exception.
    explicit Building(SceneObject& root) : _root(root) { ++s_depth; }
    ~Building();
    Building(const Building&) = delete;
    Building& operator=(const Building&) = delete;

private:
    friend class SceneObject;

    static void Add(Component& component);

    static inline int s_depth = 0;
    static inline std::vector<Ref<Component>> s_components;

    Ref<SceneObject> _root;
    int _exceptions = std::uncaught_exceptions();
};

namespace Detail
{

SceneObject& NewTopLevelObject(std::string_view name);

template <typename T>
T& Build(const Template<T>& source, SceneObject& root)
{
    const Building building(root);
    return source.Build(root);
}

} // namespace Detail

// Creates the object as the parent's last child.
template <typename T>
T& Instantiate(const Template<T>& source, SceneObject& parent)
{
    return Detail::Build(source, parent.AddChild(std::string(source.Name())));
}

// Creates the object at the top level of the active scene.
template <typename T>
T& Instantiate(const Template<T>& source)
{
    return Detail::Build(source, Detail::NewTopLevelObject(source.Name()));
}

} // namespace Platform
