#pragma once

#include "platform/scene/Canvas.h"

#include <cstdint>
#include <vector>

namespace Platform
{

// The interface's visible graphics, back to front, with what each inherits from its ancestors. Drawing and touches use
// the same list, so that what is drawn on top is also touched first.
class VisibleGraphics
{
public:
    static constexpr int k_none = -1;

    struct ClipRegion
    {
        const SceneObject* object; // the object with the Mask
        Matrix toWorld;
        Rect rect;  // in the object's own space
        int parent; // index of the region around this one, or k_none
    };

    struct Entry
    {
        SceneObject* object;
        Component* graphic; // the component with Role::Graphic
        Matrix toWorld;
        Rect rect;           // in the object's own space
        float alpha;         // combined alpha of all CanvasGroups above
        Color tint;          // combined tint of all CanvasGroups above
        float scaleFactor;   // the canvas's screen pixels per unit, without the object's own scale
        float pixelsPerUnit; // the canvas's reference pixels per unit
        int cut;             // index into ClipRegions(), or k_none
        bool takesTouches;   // false if the canvas or a group lets touches through
    };

    // Collects the graphics again if anything has changed since the last call. The list stays the same until the next
    // call, so handlers may change the scene during an iteration. Objects that they destroy stay in the list, with
    // valid memory until the end of the frame.
    void Refresh();

    const std::vector<Entry>& Entries() const { return _entries; }
    // The entries before this index are drawn behind the stage.
    std::size_t CountBehindStage() const { return _countBehindStage; }
    const std::vector<ClipRegion>& ClipRegions() const { return _cuts; }
    std::uint64_t Revision() const { return _revision; }

private:
    struct Inherited;

    // A canvas that is sorted separately.
    struct Layer
    {
        bool isBehindStage = false;
        int order = 0;
        int place = 0; // position among all layers, in tree order
        std::vector<Entry> entries;
    };

    int AddLayer(bool isBehindStage, int order);
    void Visit(SceneObject& object, const Inherited& above);

    std::vector<Entry> _entries;
    std::size_t _countBehindStage = 0;
    std::vector<ClipRegion> _cuts;
    std::vector<Layer> _layers; // the first _layerCount are in use, the others keep their memory
    int _layerCount = 0;
    std::uint64_t _revision = 0;
};

} // namespace Platform
