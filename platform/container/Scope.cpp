#include "platform/container/Scope.h"

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/base/Bin.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "platform/reactive/DisposableHandle.h"

namespace Platform
{
namespace
{

int s_openCount = 0;

// The objects being constructed, outermost first, so that errors can name who needs a missing type.
std::vector<const Registration*> s_making;

// Logs exceptions while a scope closes, so that the rest is still closed.
template <typename Function>
void LogFailure(const std::string& what, Function function)
{
    try
    {
        function();
    }
    catch (const std::exception& error)
    {
        Log::Error(Format("{0} failed to close: {1}", what, error.what()));
    }
    catch (...)
    {
        Log::Error(Format("{0} failed to close.", what));
    }
}

// An interface of EntryPoints.h, and the frame phase in which it is called.
struct Hook
{
    TypeId contract;
    FrameEvent event;
    void (*call)(void* object);
};

template <typename Contract, void (Contract::*Function)()>
void Call(void* object)
{
    (static_cast<Contract*>(object)->*Function)();
}

constexpr Hook k_hooks[] = {
    {TypeId::Of<ITickable>(), FrameEvent::Update, Call<ITickable, &ITickable::Tick>},
    {TypeId::Of<IPostTickable>(), FrameEvent::PostUpdate, Call<IPostTickable, &IPostTickable::PostTick>},
    {TypeId::Of<ILateTickable>(), FrameEvent::LateUpdate, Call<ILateTickable, &ILateTickable::LateTick>},
    {TypeId::Of<IPostLateTickable>(), FrameEvent::PostLateUpdate,
     Call<IPostLateTickable, &IPostLateTickable::PostLateTick>},
};

Task<> Start(std::shared_ptr<IAsyncStartable> startable, CancellationToken token)
{
    co_await startable->StartAsync(token);
}

} // namespace

struct Scope::Contents
{
    struct Answer
    {
        Registration* registration;
        void* (*cast)(void* object);
    };

    std::vector<std::unique_ptr<Registration>> registrations;
    std::unordered_map<TypeId, Answer> answers;
    std::vector<Registration*> made; // in the order in which they were made
    std::vector<Scope*> children;
    std::vector<DisposableHandle> hooks;
    CancellationSource ending;
    bool isClosing = false;
};

void Registration::AddContract(TypeId type, void* (*cast)(void*))
{
    for (const auto& contract : _contracts)
        if (contract.type == type)
            return;
    _contracts.push_back({type, cast});
}

std::shared_ptr<Scope> Scope::Create(std::string name, const std::function<void(ScopeBuilder&)>& configure)
{
    ScopeBuilder builder;
    configure(builder);
    return Make(std::move(name), nullptr, builder);
}

std::shared_ptr<Scope>
Scope::CreateChild(std::string name, const std::function<void(Scope& parent, ScopeBuilder& builder)>& configure)
{
    ScopeBuilder builder;
    configure(*this, builder);
    if (!_contents || _contents->isClosing)
        throw InjectionError(Format("{0} can't be opened in {1}, which is closed", name, _name));
    return Make(std::move(name), shared_from_this(), builder);
}

std::shared_ptr<Scope> Scope::Make(std::string name, std::shared_ptr<Scope> parent, ScopeBuilder& builder)
{
    // A caller further up the stack may still be using the scope, so its own memory is freed by the bin as well.
    auto end = [](Scope* scope) {
        scope->Close();
        Bin::Add(std::shared_ptr<Scope>(scope));
    };
    std::shared_ptr<Scope> scope(new Scope(std::move(name), std::move(parent)), end);
    try
    {
        scope->Build(builder);
    }
    catch (...)
    {
        scope->Close();
        throw;
    }
    return scope;
}

Scope::Scope(std::string name, std::shared_ptr<Scope> parent)
    : _name(std::move(name)), _parent(std::move(parent)), _contents(std::make_shared<Contents>())
{
    if (_parent)
        _parent->_contents->children.push_back(this);
    s_openCount++;
}

Scope::~Scope() = default;

int Scope::OpenCount() { return s_openCount; }

void Scope::Build(ScopeBuilder& builder)
{
    _contents->registrations = std::move(builder._registrations);
    for (const auto& registration : _contents->registrations)
    {
        if (registration->_contracts.empty())
            registration->AddContract(registration->_type, [](void* object) { return object; });
        for (const auto& contract : registration->_contracts)
            _contents->answers[contract.type] = {registration.get(), contract.cast};
    }
    for (const auto& callback : builder._callbacks)
        callback(*this);
    StartEntryPoints();
}

void Scope::StartEntryPoints()
{
    auto contents = _contents; // kept alive here, because an entry point may close the scope
    if (!contents)
        return;
    std::vector<std::shared_ptr<IAsyncStartable>> startables;
    for (const auto& registration : contents->registrations)
    {
        for (const auto& [type, cast] : registration->_contracts)
        {
            if (type == TypeId::Of<IAsyncStartable>())
            {
                auto object = ObjectOf(*registration);
                startables.emplace_back(object, static_cast<IAsyncStartable*>(cast(object.get())));
            }
            for (const auto& hook : k_hooks)
            {
                if (type != hook.contract)
                    continue;
                auto* object = cast(ObjectOf(*registration).get());
                auto call = [object, call = hook.call] { call(object); };
                contents->hooks.push_back(Resolve<FrameLoop>()->On(hook.event, call));
            }
        }
    }
    for (const auto& startable : startables)
        if (!contents->isClosing)
            Start(startable, contents->ending.Token()).Forget();
}

void Scope::Close()
{
    if (!_contents || _contents->isClosing)
        return;
    auto contents = _contents;
    contents->isClosing = true;
    if (_parent && _parent->_contents)
        std::erase(_parent->_contents->children, this);

    while (!contents->children.empty())
        contents->children.back()->Close(); // removes the child from the list
    contents->ending.Cancel();
    contents->hooks.clear();
    for (auto i = contents->made.rbegin(); i != contents->made.rend(); ++i)
        LogFailure((*i)->_type.Name(), [&] { (*i)->_dispose((*i)->_object.get()); });

    // Adds the newest object first, because the bin frees in this order, and destructors may use older objects.
    for (auto i = contents->made.rbegin(); i != contents->made.rend(); ++i)
        Bin::Add(std::move((*i)->_object));
    Bin::Add(std::move(contents));
    _contents.reset();
    s_openCount--;
    _parent.reset();
}

std::shared_ptr<void> Scope::Find(TypeId type)
{
    if (auto object = TryFind(type))
        return object;

    if (!_contents || _contents->isClosing)
        throw InjectionError(Format("{0} is asked of {1}, which is closed", type.Name(), _name));
    std::string scopes;
    for (auto* scope = this; scope; scope = scope->_parent.get())
        scopes.append(scopes.empty() ? "" : ", ").append(scope->_name);
    std::string askers;
    for (auto i = s_making.rbegin(); i != s_making.rend(); ++i)
        askers.append(askers.empty() ? ", asked for by " : ", for ").append((*i)->_type.Name());
    throw InjectionError(Format("{0} isn't registered in {1}{2}", type.Name(), scopes, askers));
}

std::shared_ptr<void> Scope::TryFind(TypeId type)
{
    if (!_contents)
        return nullptr;
    if (type == TypeId::Of<Scope>())
        return weak_from_this().lock(); // null while the scope closes

    for (auto* scope = this; scope && scope->_contents; scope = scope->_parent.get())
    {
        auto found = scope->_contents->answers.find(type);
        if (found != scope->_contents->answers.end())
        {
            auto object = scope->ObjectOf(*found->second.registration);
            return {object, found->second.cast(object.get())};
        }
    }
    return nullptr;
}

std::shared_ptr<void> Scope::FindFor(const Registration& registration, TypeId type)
{
    for (auto i = registration._parameters.rbegin(); i != registration._parameters.rend(); ++i)
        if (i->type == type)
            return i->provide(*this);
    return Find(type);
}

std::shared_ptr<void> Scope::ObjectOf(Registration& registration)
{
    using State = Registration::State;
    if (registration._state == State::Made)
        return registration._object;

    auto contents = _contents;
    auto checkOpen = [&] {
        if (contents->isClosing)
            throw InjectionError(Format("{0} is asked of {1}, which is closed", registration._type.Name(), _name));
    };
    checkOpen();
    if (registration._state == State::BeingMade)
    {
        std::string circle = registration._type.Name();
        for (auto i = s_making.rbegin(); i != s_making.rend(); ++i)
        {
            circle.insert(0, (*i)->_type.Name() + " -> ");
            if (*i == &registration)
                break;
        }
        throw InjectionError("Needs itself to be made: " + circle);
    }

    struct Making
    {
        explicit Making(Registration& registration) : registration(registration)
        {
            registration._state = State::BeingMade;
            s_making.push_back(&registration);
        }
        ~Making()
        {
            s_making.pop_back();
            registration._state = registration._object ? State::Made : State::Waiting;
        }
        Registration& registration;
    } making(registration);

    auto object = registration._make(*this, registration);
    if (!object)
        throw InjectionError(registration._type.Name() + " wasn't made: its factory returned null");
    if (contents->isClosing) // the object's own constructor has closed the scope
    {
        Bin::Add(object);
        registration._dispose(object.get());
        checkOpen();
    }
    registration._object = std::move(object);
    contents->made.push_back(&registration);
    return registration._object;
}

} // namespace Platform
