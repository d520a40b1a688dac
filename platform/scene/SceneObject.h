#pragma once

#include "platform/scene/Layout.h"
#include "platform/scene/RectTransform.h"
#include "platform/scene/Ref.h"

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

class Component;
class Scene;
struct Place;

// Kinds of components that drawing and touch handling look up on every object. An object has at most one of each.
enum class Role : std::uint8_t
{
    Canvas,
    Group,
    Mask,
    Graphic,
    None // all other components
};

// What SetParent preserves of the rectangle.
enum class Keep
{
    Place, // stays where it is on the screen, as large as it was
    Values // keeps its anchors, position, size delta, rotation and scale, now in the new parent
};

// A node in the tree of a scene: a rectangle with a name, components and children. Owned by its parent, or by its scene
// if it has no parent. Children are drawn after their parent, and the later ones over the earlier ones.
class SceneObject final : public RectTransform
{
public:
    ~SceneObject();

    SceneObject& Object() { return *this; }
    const SceneObject& Object() const { return *this; }

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    // A number from 0 to 31. Cameras only see the layers in their bit mask (Camera::Layers). Children have their own
    // layer.
    int Layer() const { return _layer; }
    void SetLayer(int layer);
    void SetLayerOfAll(int layer); // also sets it on all descendants

    // Adds a new object as the last child.
    SceneObject& AddChild(std::string name);
    SceneObject& AddChild(std::string name, const Place& place);
    SceneObject* Parent() { return const_cast<SceneObject*>(std::as_const(*this).Parent()); }
    const SceneObject* Parent() const { return static_cast<const SceneObject*>(_parent); }
    // Moves the object to the end of the parent's children. Null makes it a top-level object of its scene; to be drawn,
    // it then needs a canvas of its own. Does nothing if the parent is the current one, the object itself, a descendant
    // or destroyed, or once the object's own OnDestroy has begun.
    void SetParent(SceneObject* parent, Keep keep);
    bool IsBelow(const SceneObject& ancestor) const; // also true for the object itself

    std::span<const std::unique_ptr<SceneObject>> Children() const { return _children; }
    std::size_t SiblingIndex() const;
    void SetSiblingIndex(std::size_t index); // an index past the end means last
    void MoveFirst() { SetSiblingIndex(0); }
    void MoveLast() { SetSiblingIndex(SIZE_MAX); }

    // An object is active when it and all its parents are switched on, until it is destroyed.
    bool IsActive() const { return _isActive; }
    bool IsSwitchedOn() const { return _isSwitchedOn; }
    void SetActive(bool isOn);
    // How often the object has turned inactive. Code that follows an object over many frames can tell by this that it
    // was hidden meanwhile, and may have been reused by a pool.
    unsigned TimesHidden() const { return _timesHidden; }

    // Arguments go to the component's constructor.
    template <std::derived_from<Component> T, typename... Arguments>
    T& Add(Arguments&&... arguments);

    // Finds components by type, which may be a base class or an interface; null when there is none. FindAbove searches
    // this object and then its parents, FindBelow this object and then its descendants, depth first. The components of
    // an object are searched in the order of adding.
    template <typename T>
    T* Find() const;
    template <typename T>
    T* FindAbove() const;
    template <typename T>
    T* FindBelow() const;
    template <typename T>
    std::vector<T*> FindAll() const;
    template <typename T>
    std::vector<T*> FindAllBelow() const;
    // The first descendant with that name, depth first; null when there is none.
    SceneObject* FindBelow(std::string_view name) const;
    // Adds the component when there is none.
    template <std::derived_from<Component> T>
    T& FindOrAdd();
    std::span<const std::unique_ptr<Component>> Components() const { return _components; }
    Component* Find(Role role) const { return _roles[static_cast<std::size_t>(role)]; }

    // False once the object is destroyed, while its memory waits for the end of the frame.
    bool IsAlive() const { return _life.number != 0; }
    // True while the whole scene is being unloaded: then hooks needn't rescue any objects from it.
    bool IsSceneUnloading() const;
    // Detaches the object from its parent without moving it, and keeps it when the next scene replaces this one.
    void SurviveSceneLoads();

    // Components call MarkChanged whenever they look different, to request a redraw, and MarkLayoutChanged whenever
    // they ask for another size, to request a new layout.
    static void MarkChanged() { ++s_revision; }
    void MarkLayoutChanged();
    // Rises with every visible change. As long as it doesn't, the last frame is up to date.
    static std::uint64_t Revision() { return s_revision; }

    // For the layout pass.
    struct LayoutState
    {
        // A cached result of AskedSizes.
        struct Asked
        {
            ILayoutElement::Sizes sizes;
            std::uint32_t phase = 0; // layout phase in which it was cached; 0 for none
        };

        bool hasChanged = true;  // something in the object or below it has changed since the last layout pass
        bool isIgnored = false;  // layout groups leave the object alone
        Vector2 size = {-1, -1}; // size after the last layout pass
        Asked width;
        Asked height;
    };
    LayoutState& Layout() { return _layout; }

    Detail::SlotHandle Lifetime() const { return _life; }

private:
    friend class Component;
    friend class Scene;
    friend class Scenes;
    friend void Destroy(SceneObject& object);

    SceneObject(std::string name, Scene& scene, SceneObject* parent);

    void Adopt(std::unique_ptr<Component> component, bool updates, bool lateUpdates);
    std::vector<std::unique_ptr<SceneObject>>& Siblings();
    std::unique_ptr<SceneObject> Detach();
    void SetScene(Scene& scene);
    void RefreshActive();
    void CollectActiveChanges(std::vector<Component*>& components);
    bool CallOnDestroy();
    void EndLives();

    static inline std::uint64_t s_revision = 1;

    std::string _name;
    Scene* _scene;
    std::vector<std::unique_ptr<SceneObject>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    std::array<Component*, static_cast<std::size_t>(Role::None)> _roles{};
    Detail::SlotHandle _life = Detail::SlotHandle::Begin();
    LayoutState _layout;
    int _layer = 0;
    unsigned _timesHidden = 0;
    bool _isSwitchedOn = true;
    bool _isActive = true;
    bool _isEnding = false; // its own OnDestroy has begun
};

// For setters of visible properties: requests a redraw if the value changes. Returns whether it changed.
template <typename T>
bool ChangePicture(T& value, const std::type_identity_t<T>& wanted)
{
    if (value == wanted)
        return false;
    value = wanted;
    SceneObject::MarkChanged();
    return true;
}

// Destroys the object, its components and all its descendants: they leave the tree at once, references to them read
// null, and their memory is freed at the end of the frame. Destroying twice is harmless. Given a component, destroys
// its object.
void Destroy(SceneObject& object);
template <typename T>
void Destroy(const Ref<T>& target)
{
    if (T* object = target.Get())
        Destroy(object->Object());
}

} // namespace Platform

// Defines the member templates that are declared above.
#include "platform/scene/Component.h"
