#pragma once

#include "platform/base/Disposable.h"
#include "platform/base/TypeName.h"
#include "platform/container/EntryPoints.h"

#include <concepts>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

class Scope;

namespace Detail
{

template <typename... Contracts>
struct ContractList
{};
using EntryPoints = ContractList<IAsyncStartable, ITickable, IPostTickable, ILateTickable, IPostLateTickable>;

template <typename T, typename... Contracts>
constexpr bool IsAnyOf(ContractList<Contracts...>)
{
    return (std::derived_from<T, Contracts> || ...);
}

// Makes a shared pointer of what callers pass: a value, a shared pointer or a std::ref.
template <typename T>
struct Given
{
    using Type = T;
    static std::shared_ptr<T> Share(T value) { return std::make_shared<T>(std::move(value)); }
};
template <typename T>
struct Given<std::shared_ptr<T>>
{
    using Type = std::remove_const_t<T>;
    static std::shared_ptr<Type> Share(std::shared_ptr<T> object) { return std::const_pointer_cast<Type>(object); }
};
template <typename T>
struct Given<std::reference_wrapper<T>>
{
    using Type = std::remove_const_t<T>;
    static std::shared_ptr<Type> Share(std::reference_wrapper<T> object)
    {
        return {std::shared_ptr<void>(), const_cast<Type*>(&object.get())};
    }
};

} // namespace Detail

// One object of a scope: how it is made, which types resolve to it, and the parameters that override the scope's. It
// lives as long as its scope. Other libraries add fluent helpers as functions that take a Registration& (see Apply).
class Registration
{
public:
    Registration(const Registration&) = delete;
    Registration& operator=(const Registration&) = delete;

    // Overrides the constructor's dependency of this type: with a copy, a shared pointer or a std::ref.
    template <typename T>
    void With(T value)
    {
        using Given = Detail::Given<T>;
        AddParameter(
            TypeId::Of<typename Given::Type>(),
            [object = std::shared_ptr<void>(Given::Share(std::move(value)))](Scope&) { return object; });
    }

    // Like With, but function(Scope&) returns the value when the object is made.
    template <typename Function>
    void WithLazy(Function function)
    {
        using Given = Detail::Given<std::invoke_result_t<Function&, Scope&>>;
        AddParameter(TypeId::Of<typename Given::Type>(), [function = std::move(function)](Scope& scope) mutable {
            return std::shared_ptr<void>(Given::Share(function(scope)));
        });
    }

    // The class that is registered.
    TypeId Type() const { return _type; }

private:
    friend class Scope;
    friend class ScopeBuilder;
    template <typename T>
    friend class RegistrationOf;

    using Provider = std::function<std::shared_ptr<void>(Scope&)>;
    struct Parameter
    {
        TypeId type;
        Provider provide;
    };
    struct Contract
    {
        TypeId type;
        void* (*cast)(void* object);
    };
    enum class State
    {
        Waiting,
        BeingMade,
        Made
    };

    explicit Registration(TypeId type) : _type(type) {}

    void AddContract(TypeId type, void* (*cast)(void*));
    void AddParameter(TypeId type, Provider provide) { _parameters.push_back({type, std::move(provide)}); }

    TypeId _type;
    std::vector<Contract> _contracts;
    std::vector<Parameter> _parameters;
    std::function<std::shared_ptr<void>(Scope&, const Registration&)> _make;
    void (*_dispose)(void* object) = nullptr;
    std::shared_ptr<void> _object;
    State _state = State::Waiting;
};

// The fluent interface of a registration whose class is known:
//     builder.Register<AudioConfig>().As<IAudioConfig, IObservableAudioConfig>().With(PriorityInterval(0, 1000));
template <typename T>
class RegistrationOf
{
public:
    explicit RegistrationOf(Registration& registration) : _registration(registration) {}

    // The types that resolve to this object. Without As, only its own class does.
    template <typename... Contracts>
    RegistrationOf& As()
    {
        (_registration.AddContract(
             TypeId::Of<Contracts>(),
             [](void* object) -> void* { return static_cast<Contracts*>(static_cast<T*>(object)); }),
         ...);
        return *this;
    }
    // Adds all interfaces of EntryPoints.h that the class implements.
    RegistrationOf& AsEntryPoint()
    {
        static_assert(Detail::IsAnyOf<T>(Detail::EntryPoints()), "implements nothing of EntryPoints.h");
        AsImplemented(Detail::EntryPoints());
        return *this;
    }

    template <typename Value>
    RegistrationOf& With(Value value)
    {
        _registration.With(std::move(value));
        return *this;
    }
    template <typename Function>
    RegistrationOf& WithLazy(Function function)
    {
        _registration.WithLazy(std::move(function));
        return *this;
    }

    // Calls extension(Registration&), so that helpers fit into the chain of calls.
    template <typename Extension>
    RegistrationOf& Apply(Extension&& extension)
    {
        extension(_registration);
        return *this;
    }

    operator Registration&() const { return _registration; }

private:
    template <typename... Contracts>
    void AsImplemented(Detail::ContractList<Contracts...>)
    {
        (AsIfImplemented<Contracts>(), ...);
    }
    template <typename Contract>
    void AsIfImplemented()
    {
        if constexpr (std::derived_from<T, Contract>)
            As<Contract>();
    }

    Registration& _registration;
};

} // namespace Platform
