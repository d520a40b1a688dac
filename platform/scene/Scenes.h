#pragma once

#include "platform/async/Task.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/SceneObject.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// Trees of objects that are loaded and unloaded together.
class Scene
{
public:
    explicit Scene(std::string name) : _name(std::move(name)) {}
    ~Scene();
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;

    const std::string& Name() const { return _name; }
    bool IsUnloading() const { return _isUnloading; }

    SceneObject& AddObject(std::string name);
    std::span<const std::unique_ptr<SceneObject>> Objects() const { return _objects; }

private:
    friend class SceneObject;
    friend class Scenes;

    void Unload();

    std::string _name;
    std::vector<std::unique_ptr<SceneObject>> _objects;
    bool _isUnloading = false;
};

// A scene's name, and the functions that load and build it.
struct SceneTemplate
{
    std::string_view name;
    void (*build)(Scene& scene);
    // Loads what the scene needs in the background, while the former scene still runs.
    Task<> (*prepare)(CancellationToken token) = nullptr;
};

// The game's scenes: the active one, and one for objects that survive it. Runs the components' hooks in the frame loop.
// There is one instance at a time: Current().
class Scenes
{
public:
    // The frame loop and the templates must outlive this object.
    explicit Scenes(FrameLoop& frames, std::span<const SceneTemplate> templates = {});
    ~Scenes(); // destroys all objects
    Scenes(const Scenes&) = delete;
    Scenes& operator=(const Scenes&) = delete;

    static Scenes& Current() { return *s_current; }
    static bool Exist() { return s_current != nullptr; }

    // Replaces the active scene, whose objects are destroyed first. The task ends when the new scene is built. Loads
    // run one after the other, in the order of the calls. A load that is cancelled before the former scene is unloaded
    // changes nothing. An unknown name fails the task.
    Task<> Load(std::string name, CancellationToken token = {});

    Scene& Active() { return *_active; }
    Scene& Surviving() { return _surviving; }
    FrameLoop& Frames() { return _frames; }

    // Calls OnStart of components that have become active. Runs before updates, late updates and the layout pass. The
    // layout pass also calls it, for objects that it has activated.
    void StartNew();

    // True as soon as the app is about to quit.
    bool IsQuitting() const { return _isQuitting; }

private:
    friend class Component;

    Task<> LoadAfter(Task<> former, std::string name, CancellationToken token);
    void Add(Component& component);
    void RunUpdates(std::vector<Ref<Component>>& components, bool Component::* isListed, void (Component::*hook)());

    static inline Scenes* s_current = nullptr;

    FrameLoop& _frames;
    std::span<const SceneTemplate> _templates;
    Scene _surviving{"Surviving"};
    std::unique_ptr<Scene> _active;
    Task<> _lastLoad;
    std::vector<Ref<Component>> _starting;
    std::vector<Ref<Component>> _updating;
    std::vector<Ref<Component>> _lateUpdating;
    std::vector<DisposableHandle> _hooks;
    CancellationSource _end;
    bool _isQuitting = false;
};

} // namespace Platform
