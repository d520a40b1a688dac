#pragma once

#include "platform/container/Inject.h"
#include "platform/container/Registration.h"
#include "platform/container/Scope.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{
namespace Detail
{

// A constructor argument. Converts to T&, std::shared_ptr<T> or T, whichever the constructor takes.
template <typename T>
class Argument
{
public:
    explicit Argument(std::shared_ptr<void> object) : _object(std::static_pointer_cast<T>(std::move(object))) {}

    operator T&() const { return *_object; }
    template <typename U>
        requires std::convertible_to<T*, U*>
    operator std::shared_ptr<U>() const
    {
        return _object;
    }

private:
    std::shared_ptr<T> _object;
};

template <typename T>
void Dispose(void* object)
{
    auto* typed = static_cast<T*>(object);
    if constexpr (std::convertible_to<T*, IDisposable*>)
        static_cast<IDisposable*>(typed)->Dispose();
    else if constexpr (std::is_base_of_v<IDisposable, T>) // IDisposable is inherited through several interfaces
        typed->Dispose();
    else if constexpr (std::is_polymorphic_v<T>) // a factory may return an interface that isn't disposable itself
        if (auto* disposable = dynamic_cast<IDisposable*>(typed))
            disposable->Dispose();
}

} // namespace Detail

// Registers a new scope's objects. If a type is registered twice, the later registration wins.
class ScopeBuilder
{
public:
    // One object of class T, made when it is first resolved. Its constructor gets its Dependencies (see Inject.h).
    template <typename T>
    RegistrationOf<T> Register()
    {
        return Add<T>([](Scope& scope, const Registration& registration) -> std::shared_ptr<void> {
            if constexpr (requires { typename T::Dependencies; })
                return Construct<T>(scope, registration, typename T::Dependencies());
            else
                return std::make_shared<T>();
        });
    }

    // One object, made by function(Scope&) when it is first resolved: a std::shared_ptr, a std::unique_ptr or a value.
    // The scope disposes the object, as with Register. Trap: an object that inherits IDisposable several times isn't
    // disposed if the function returns one of its interfaces. Return its class then, and list the interface with As.
    template <typename Function>
    auto RegisterFactory(Function function)
    {
        using Result = std::invoke_result_t<Function&, Scope&>;
        if constexpr (requires { typename Result::element_type; })
            return Add<typename Result::element_type>(
                [function = std::move(function)](Scope& scope, const Registration&) mutable {
                    return std::shared_ptr<typename Result::element_type>(function(scope));
                });
        else
            return Add<Result>([function = std::move(function)](Scope& scope, const Registration&) mutable {
                return std::make_shared<Result>(function(scope));
            });
    }

    // An existing object, which the scope never disposes. Pass a std::shared_ptr, a value to copy, or a std::ref if the
    // object outlives the scope.
    template <typename T>
    auto RegisterInstance(T instance)
    {
        using Given = Detail::Given<T>;
        return AddInstance<typename Given::Type>(Given::Share(std::move(instance)));
    }

    // Called in order once everything is registered, before the entry points start.
    void OnBuilt(std::function<void(Scope&)> callback) { _callbacks.push_back(std::move(callback)); }

private:
    friend class Scope;

    template <typename T, typename... Types>
    static std::shared_ptr<T> Construct(Scope& scope, const Registration& registration, Inject<Types...>)
    {
        return std::make_shared<T>(Detail::Argument<Types>(scope.FindFor(registration, TypeId::Of<Types>()))...);
    }

    template <typename T, typename Make>
    RegistrationOf<T> Add(Make make)
    {
        auto& registration = New(TypeId::Of<T>());
        registration._make = std::move(make);
        registration._dispose = Detail::Dispose<T>;
        return RegistrationOf<T>(registration);
    }

    template <typename T>
    RegistrationOf<T> AddInstance(std::shared_ptr<T> instance)
    {
        auto& registration = New(TypeId::Of<T>());
        registration._object = std::move(instance);
        registration._state = Registration::State::Made;
        return RegistrationOf<T>(registration);
    }

    Registration& New(TypeId type)
    {
        _registrations.push_back(std::unique_ptr<Registration>(new Registration(type)));
        return *_registrations.back();
    }

    std::vector<std::unique_ptr<Registration>> _registrations;
    std::vector<std::function<void(Scope&)>> _callbacks;
};

} // namespace Platform
