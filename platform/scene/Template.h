#pragma once

#include "platform/scene/SceneObject.h"

#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// A named function that fills an empty object with components and children, and returns what the template is about. The
// object has no size until the function gives it one: a screen begins with Fill().Apply(root).
//
//     InvitePresenter& BuildInvite(SceneObject& root);
//     constexpr Template<InvitePresenter> k_invite{"Invite", BuildInvite};
//
//     InvitePresenter& invite = Instantiate(k_invite, parent);
template <typename T>
struct Template
{
    std::string_view name;
    T& (*build)(SceneObject& root) = nullptr;

    explicit operator bool() const { return build != nullptr; }
};

// While one lives, new components don't hear of it; when the outermost one ends, all of them do, in the order of
// adding. Only needed by code that builds objects without a template and sets fields that OnCreate reads.
class Building
{
public:
    Building() { ++s_depth; }
    // Destroys the root if it is left by an exception.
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
    return source.build(root);
}

} // namespace Detail

// As the parent's last child.
template <typename T>
T& Instantiate(const Template<T>& source, SceneObject& parent)
{
    return Detail::Build(source, parent.AddChild(std::string(source.name)));
}

// At the top level of the active scene.
template <typename T>
T& Instantiate(const Template<T>& source)
{
    return Detail::Build(source, Detail::NewTopLevelObject(source.name));
}

} // namespace Platform
