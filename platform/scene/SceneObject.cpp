#include "platform/scene/SceneObject.h"

#include "platform/base/Bin.h"
#include "platform/base/TypeName.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"

#include <algorithm>
#include <stdexcept>

namespace Platform
{

SceneObject::SceneObject(std::string name, Scene& scene, SceneObject* parent)
    : _name(std::move(name)), _scene(&scene), _isActive(!parent || parent->_isActive),
      _isEnding(parent && !parent->IsAlive())
{
    _parent = parent;
}

SceneObject::~SceneObject() { _life.Free(); }

void SceneObject::SetLayer(int layer) { ChangePicture(_layer, layer); }

void SceneObject::SetLayerOfAll(int layer)
{
    SetLayer(layer);
    for (const auto& child : _children)
        child->SetLayerOfAll(layer);
}

SceneObject* SceneObject::FindBelow(std::string_view name) const
{
    for (const auto& child : _children)
    {
        if (child->_name == name)
            return child.get();
        if (SceneObject* found = child->FindBelow(name))
            return found;
    }
    return nullptr;
}

SceneObject& SceneObject::AddChild(std::string name)
{
    _children.push_back(std::unique_ptr<SceneObject>(new SceneObject(std::move(name), *_scene, this)));
    MarkLayoutChanged();
    MarkChanged();
    return *_children.back();
}

SceneObject& SceneObject::AddChild(std::string name, const Place& place)
{
    SceneObject& child = AddChild(std::move(name));
    place.Apply(child);
    return child;
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const
{
    for (const SceneObject* object = this; object; object = object->Parent())
        if (object == &ancestor)
            return true;
    return false;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep)
{
    if (parent == Parent() || _isEnding || (parent && (parent->IsBelow(*this) || !parent->IsAlive())))
        return;

    auto* canvas = static_cast<Canvas*>(Find(Role::Canvas));
    if (canvas)
        canvas->KeepScale();
    const Kept place = keep == Keep::Place ? KeepPlace() : Kept();
    if (Parent())
        Parent()->MarkLayoutChanged();

    Scene& scene = parent ? *parent->_scene : *_scene;
    auto& siblings = parent ? parent->_children : scene._objects;
    std::unique_ptr<SceneObject> self = Detach();
    _parent = parent;
    siblings.push_back(std::move(self));
    SetScene(scene);

    if (keep == Keep::Place)
        RestorePlace(place);
    if (canvas)
        canvas->FollowScreen();
    if (parent)
        parent->MarkLayoutChanged();
    MarkChanged();
    RefreshActive();
}

std::size_t SceneObject::SiblingIndex() const
{
    const auto& siblings = const_cast<SceneObject*>(this)->Siblings();
    const auto self = std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get);
    return static_cast<std::size_t>(self - siblings.begin());
}

void SceneObject::SetSiblingIndex(std::size_t index)
{
    auto& siblings = Siblings();
    const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    if (from == to)
        return;
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    if (Parent())
        Parent()->MarkLayoutChanged();
    MarkChanged();
}

void SceneObject::SetActive(bool isOn)
{
    if (_isSwitchedOn == isOn)
        return;
    _isSwitchedOn = isOn;
    MarkLayoutChanged();
    MarkChanged();
    RefreshActive();
}

bool SceneObject::IsSceneUnloading() const { return _scene->IsUnloading(); }

void SceneObject::SurviveSceneLoads()
{
    SetParent(nullptr, Keep::Place);
    Scene& surviving = Scenes::Current().Surviving();
    if (_isEnding || _scene == &surviving)
        return;
    std::unique_ptr<SceneObject> self = Detach();
    surviving._objects.push_back(std::move(self));
    SetScene(surviving);
    MarkChanged(); // needed because surviving objects are drawn after the active scene
}

void SceneObject::MarkLayoutChanged()
{
    // The parents of a marked object are marked already.
    for (SceneObject* object = this; object && !object->_layout.hasChanged; object = object->Parent())
        object->_layout.hasChanged = true;
}

void SceneObject::Adopt(std::unique_ptr<Component> component, bool updates, bool lateUpdates)
{
    Component& added = *component;
    if (added._role != Role::None)
    {
        Component*& role = _roles[static_cast<std::size_t>(added._role)];
        if (role)
            throw std::logic_error(
                "\"" + _name + "\" can't have a " + TypeNameOf(added) + " beside its " + TypeNameOf(*role) + ".");
        role = &added;
    }
    added._updates = updates;
    added._lateUpdates = lateUpdates;
    added._hasEnded = _isEnding;
    _components.push_back(std::move(component));
    MarkLayoutChanged();
    MarkChanged();
    Building::Add(added);
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings()
{
    return Parent() ? Parent()->_children : _scene->_objects;
}

std::unique_ptr<SceneObject> SceneObject::Detach()
{
    auto& siblings = Siblings();
    const auto self = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    std::unique_ptr<SceneObject> detached = std::move(*self);
    siblings.erase(self);
    return detached;
}

void SceneObject::SetScene(Scene& scene)
{
    if (_scene == &scene)
        return;
    _scene = &scene;
    for (const auto& child : _children)
        child->SetScene(scene);
}

void SceneObject::RefreshActive()
{
    std::vector<Component*> components;
    CollectActiveChanges(components);
    // Hooks may change the tree and destroy any of these components, whose memory stays valid until the end of the
    // frame.
    for (Component* component : components)
        component->RefreshActive();
}

void SceneObject::CollectActiveChanges(std::vector<Component*>& components)
{
    const bool isActive = _isSwitchedOn && (!Parent() || Parent()->_isActive);
    if (isActive == _isActive)
        return;
    _isActive = isActive;
    if (!isActive)
        ++_timesHidden;
    for (const auto& component : _components)
        components.push_back(component.get());
    for (const auto& child : _children)
        child->CollectActiveChanges(components);
}

bool SceneObject::CallOnDestroy()
{
    bool hasCalled = !_isEnding;
    if (!_isEnding)
    {
        _isEnding = true;
        for (std::size_t i = 0; i < _components.size(); ++i)
            _components[i]->End();
    }
    // Iterates by index, because hooks may add and remove children.
    for (std::size_t i = 0; i < _children.size(); ++i)
        hasCalled |= _children[i]->CallOnDestroy();
    return hasCalled;
}

void SceneObject::EndLives()
{
    _life.End();
    _isActive = false;
    for (const auto& child : _children)
        child->EndLives();
}

void Destroy(SceneObject& object)
{
    // If the object is already being destroyed, the outer call to Destroy will finish the job.
    if (object._isEnding)
        return;
    while (object.CallOnDestroy())
    {
    }
    if (!object.IsAlive())
        return; // a hook has destroyed an ancestor, and this object with it

    object.EndLives();
    if (object.Parent())
        object.Parent()->MarkLayoutChanged();
    SceneObject::MarkChanged();
    Bin::Add(std::shared_ptr<SceneObject>(object.Detach()));
}

} // namespace Platform
