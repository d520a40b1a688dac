#pragma once

#include "platform/base/TypeName.h"

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

namespace Platform
{

class Registration;
class ScopeBuilder;

// A type wasn't registered, depends on itself, or was resolved from a closed scope.
class InjectionError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// A dependency injection container: the objects that one part of the program shares, each made when it is first
// resolved. What isn't registered here is looked up in the parent. A scope keeps its parent alive.
//
// It closes with its last shared pointer. Objects that it made are disposed (IDisposable), newest first; instances that
// it was given aren't. Their memory is freed at the end of the frame (see Bin). Navigation nodes, screens and child
// scopes hold a scope. An object must not hold its own scope, or it would never close; where that can't be avoided, as
// with an object that owns a child scope, the scope's creator calls Close. For the main thread.
class Scope : public std::enable_shared_from_this<Scope>
{
public:
    static std::shared_ptr<Scope> Create(std::string name, const std::function<void(ScopeBuilder&)>& configure);

    // Builds the child before it returns: `configure`, then the build callbacks, then the entry points. The function
    // `configure` can resolve objects from this scope, the parent.
    std::shared_ptr<Scope>
    CreateChild(std::string name, const std::function<void(Scope& parent, ScopeBuilder& builder)>& configure);

    ~Scope();
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;

    // Never null: throws InjectionError, which names the missing type and what needs it. T may be Scope itself.
    template <typename T>
    std::shared_ptr<T> Resolve()
    {
        return std::static_pointer_cast<T>(Find(TypeId::Of<T>()));
    }

    // Null if T isn't registered. Exceptions from making the object are still thrown.
    template <typename T>
    std::shared_ptr<T> TryResolve()
    {
        return std::static_pointer_cast<T>(TryFind(TypeId::Of<T>()));
    }

    const std::string& Name() const { return _name; }

    // Closes its open children and then the scope, even if it is still held. Nothing can be resolved from it
    // afterwards.
    void Close();

    // How many scopes are open, for tests that look for leaks.
    static int OpenCount();

private:
    friend class ScopeBuilder;
    struct Contents;

    Scope(std::string name, std::shared_ptr<Scope> parent);
    static std::shared_ptr<Scope> Make(std::string name, std::shared_ptr<Scope> parent, ScopeBuilder& builder);
    void Build(ScopeBuilder& builder);
    void StartEntryPoints();

    std::shared_ptr<void> Find(TypeId type);
    std::shared_ptr<void> TryFind(TypeId type);
    // An argument for a registration's constructor: its own parameter if it has one, otherwise what the scope resolves.
    std::shared_ptr<void> FindFor(const Registration& registration, TypeId type);
    std::shared_ptr<void> ObjectOf(Registration& registration);

    std::string _name;
    std::shared_ptr<Scope> _parent;
    std::shared_ptr<Contents> _contents; // null once closed
};

} // namespace Platform
