#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "views/framework/PresenterExtension.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace ZUB
{

// Shows the screens of one scene. A scene's template adds it to one of the scene's root objects.
class ScenePresenter : public Platform::Component
{
public:
    // Called once each time the scene is loaded.
    // Everything that is created with `composer` is destroyed with the scene.
    virtual void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
        const std::shared_ptr<Platform::Scope>& scope) = 0;
};

// Loads the scene that was requested last. A superseded load is cancelled and doesn't replace the current scene.
class SceneLoader
{
public:
    // Identifies who requested a scene. Only the pointers are compared.
    using Owner = std::shared_ptr<const void>;
    struct Loaded
    {
        Owner owner;
        std::string name;
        Platform::Ref<ScenePresenter> presenter;

        friend bool operator==(const Loaded&, const Loaded&) = default;
    };

    explicit SceneLoader(Propagator::NodeGroupComposer& composer);

    // Loads the scene for this owner, unless it is already loaded or being loaded.
    void RequestScene(const Owner& owner, const std::string& name);
    // Cancels the owner's load. A scene that is already loaded stays until another one replaces it.
    void CancelRequest(const Owner& owner);

    const SharedValue<Loaded>& Current() const { return _value; }

private:
    using Property = std::shared_ptr<Platform::ReactiveProperty<Loaded>>;

    static Platform::Task<> Load(Property loaded, Owner owner, std::string name, Platform::CancellationToken token);

    Property _loaded;
    SharedValue<Loaded> _value;
    Owner _owner; // who requested the load in progress
    std::string _name;
    Platform::Task<> _task;
    Platform::CancellationSource _load;
    Platform::CancellationSource _end;
};

// Chooses the name of the scene that shows these screens; nullopt keeps the previous choice. Called again when a value
// changes that it has read through the subscriptions.
using SceneChoice = std::function<std::optional<std::string>(
    Propagator::SmartObservableSubscriptions& subscriptions, const Screens& screens)>;

// For a row of RootPresenter's table: loads the scene, and passes the screens to its ScenePresenter.
PresenterExtension::Present ShowScene(SceneChoice choose);
PresenterExtension::Present ShowScene(std::string name);

} // namespace ZUB
