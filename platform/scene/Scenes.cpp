#include "platform/scene/Scenes.h"

#include "platform/async/When.h"
#include "platform/base/Bin.h"
#include "platform/scene/Component.h"
#include "platform/scene/Template.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace Platform
{

Scene::~Scene() = default;

SceneObject& Scene::AddObject(std::string name)
{
    _objects.push_back(std::unique_ptr<SceneObject>(new SceneObject(std::move(name), *this, nullptr)));
    SceneObject::MarkChanged();
    return *_objects.back();
}

void Scene::Unload()
{
    _isUnloading = true;
    // Objects that hooks add meanwhile are destroyed, too.
    while (!_objects.empty())
        Destroy(*_objects.front());
}

Scenes::Scenes(FrameLoop& frames, std::span<const SceneTemplate> templates)
    : _frames(frames), _templates(templates), _active(std::make_unique<Scene>("Empty"))
{
    s_current = this;
    _hooks.push_back(frames.On(FrameEvent::Update, [this] {
        StartNew();
        RunUpdates(_updating, &Component::_isListed, &Component::OnUpdate);
    }));
    _hooks.push_back(frames.On(FrameEvent::LateUpdate, [this] {
        StartNew();
        RunUpdates(_lateUpdating, &Component::_isLateListed, &Component::OnLateUpdate);
    }));
    _hooks.push_back(frames.On(FrameEvent::Layout, [this] { StartNew(); }));
    _hooks.push_back(frames.On(FrameEvent::Quit, [this] { _isQuitting = true; }));
}

Scenes::~Scenes()
{
    _isQuitting = true;
    _end.Cancel();
    _active->Unload();
    _surviving.Unload();
    Bin::Empty();
    s_current = nullptr;
}

Task<> Scenes::Load(std::string name, CancellationToken token)
{
    _lastLoad = LoadAfter(_lastLoad, std::move(name), std::move(token));
    return _lastLoad;
}

Task<> Scenes::LoadAfter(Task<> former, std::string name, CancellationToken token)
{
    const CancellationSource either(_end.Token(), token);
    const CancellationToken& end = either.Token();
    co_await WhenAny({former}, end); // goes on even if the former load has failed
    const auto found = std::ranges::find(_templates, name, &SceneTemplate::name);
    if (found == _templates.end())
        throw std::invalid_argument("There is no scene \"" + name + "\".");
    if (found->prepare)
        co_await Cancellable(found->prepare(end), end); // prepare may outlast the cancellation
    // Never unloads synchronously, because the caller may belong to the scene that is unloaded.
    co_await _frames.NextUpdate(end);

    _active->Unload();
    Bin::Add(std::exchange(_active, std::make_unique<Scene>(name)));
    const Building building;
    try
    {
        found->build(*_active);
    }
    catch (...)
    {
        _active->Unload();
        throw;
    }
}

void Scenes::StartNew()
{
    while (!_starting.empty())
        for (const Ref<Component>& component : std::exchange(_starting, {}))
            if (component && component->_isActive && !component->_hasStarted)
            {
                component->_hasStarted = true;
                component->Call(&Component::OnStart);
            }
}

void Scenes::Add(Component& component)
{
    if (!component._hasStarted)
        _starting.push_back(component);
    if (component._updates && !std::exchange(component._isListed, true))
        _updating.push_back(component);
    if (component._lateUpdates && !std::exchange(component._isLateListed, true))
        _lateUpdating.push_back(component);
}

void Scenes::RunUpdates(std::vector<Ref<Component>>& components, bool Component::* isListed, void (Component::*hook)())
{
    const std::size_t count = components.size(); // hooks may add components, which have to wait for the next frame
    for (std::size_t i = 0; i < count; ++i)
        if (Component* component = components[i].Get(); component && component->_isActive && component->_hasStarted)
            component->Call(hook);

    std::erase_if(components, [isListed](const Ref<Component>& listed) {
        Component* component = listed.Get();
        if (component && component->_isActive)
            return false;
        if (component)
            component->*isListed = false;
        return true;
    });
}

} // namespace Platform
