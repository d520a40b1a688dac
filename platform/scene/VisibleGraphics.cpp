#include "platform/scene/VisibleGraphics.h"

#include "platform/scene/Scenes.h"

#include <algorithm>
#include <tuple>

namespace Platform
{

// What an object's children inherit from it.
struct VisibleGraphics::Inherited
{
    RectTransform::Placement placement;
    GroupState groups;
    float scaleFactor = 1;
    float pixelsPerUnit = 100;
    int cut = k_none;
    int layer = k_none;
    bool isBehindStage = false;
    bool takesTouches = true; // false below a canvas that takes none
};

void VisibleGraphics::Refresh()
{
    if (_revision == SceneObject::Revision())
        return;
    _revision = SceneObject::Revision();
    _entries.clear();
    _cuts.clear();
    _countBehindStage = 0;
    _layerCount = 0;

    for (const Scene* scene : {&Scenes::Current().Active(), &Scenes::Current().Surviving()})
        for (const auto& object : scene->Objects())
            Visit(*object, {});

    const auto end = _layers.begin() + _layerCount;
    std::sort(_layers.begin(), end, [](const Layer& a, const Layer& b) {
        return std::tuple(!a.isBehindStage, a.order, a.place) < std::tuple(!b.isBehindStage, b.order, b.place);
    });
    for (auto layer = _layers.begin(); layer != end; ++layer)
    {
        _entries.insert(_entries.end(), layer->entries.begin(), layer->entries.end());
        if (layer->isBehindStage)
            _countBehindStage = _entries.size();
    }
}

int VisibleGraphics::AddLayer(bool isBehindStage, int order)
{
    if (static_cast<std::size_t>(_layerCount) == _layers.size())
        _layers.emplace_back();
    Layer& layer = _layers[static_cast<std::size_t>(_layerCount)];
    layer.isBehindStage = isBehindStage;
    layer.order = order;
    layer.place = _layerCount;
    layer.entries.clear();
    return _layerCount++;
}

void VisibleGraphics::Visit(SceneObject& object, const Inherited& above)
{
    if (!object.IsActive())
        return;
    Inherited here{
        object.PlacementIn(above.placement),
        above.groups.Below(object),
        above.scaleFactor,
        above.pixelsPerUnit,
        above.cut,
        above.layer,
        above.isBehindStage,
        above.takesTouches};

    const auto* canvas = static_cast<const Canvas*>(object.Find(Role::Canvas));
    if (canvas && canvas->IsEnabled())
    {
        const bool isRoot = above.layer == k_none;
        if (isRoot)
        {
            here.scaleFactor = canvas->ScaleFactor();
            here.pixelsPerUnit = canvas->ReferencePixelsPerUnit();
            here.isBehindStage = canvas->IsBehindStage();
        }
        if (isRoot || canvas->OverridesSorting())
        {
            here.layer = AddLayer(here.isBehindStage, canvas->SortingOrder());
            here.cut = k_none;
        }
        here.takesTouches = above.takesTouches && canvas->TakesTouches();
    }
    if (here.layer == k_none && object.Children().empty())
        return;

    const Rect rect = here.placement.LocalRect();
    Component* const graphic = object.Find(Role::Graphic);
    if (graphic && graphic->IsEnabled() && here.layer != k_none)
        _layers[static_cast<std::size_t>(here.layer)].entries.push_back(
            {&object, graphic, here.placement.toWorld, rect, here.groups.alpha, here.groups.tint, here.scaleFactor,
             here.pixelsPerUnit, here.cut, here.takesTouches && here.groups.takesTouches});

    const Component* const mask = object.Find(Role::Mask);
    if (mask && mask->IsEnabled())
    {
        _cuts.push_back({&object, here.placement.toWorld, rect, here.cut});
        here.cut = static_cast<int>(_cuts.size()) - 1;
    }
    for (const auto& child : object.Children())
        Visit(*child, here);
}

} // namespace Platform
