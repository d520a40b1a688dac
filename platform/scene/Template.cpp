#include "platform/scene/Template.h"

#include "platform/scene/Scenes.h"

#include <utility>

namespace Platform
{

Building::~Building()
{
    if (std::uncaught_exceptions() > _exceptions)
        Destroy(_root);
    if (--s_depth > 0)
        return;
    const std::vector<Ref<Component>> components = std::exchange(s_components, {});
    for (const Ref<Component>& component : components)
        if (component)
            component->Create();
    for (const Ref<Component>& component : components)
        if (component)
            component->RefreshActive();
}

void Building::Add(Component& component)
{
    if (s_depth > 0)
    {
        s_components.push_back(component);
        return;
    }
    component.Create();
    component.RefreshActive();
}

SceneObject& Detail::NewTopLevelObject(std::string_view name)
{
    return Scenes::Current().Active().AddObject(std::string(name));
}

} // namespace Platform
