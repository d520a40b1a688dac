#pragma once

#include "platform/scene/Canvas.h"

#include <cstdint>
#include <vector>

namespace Platform
{

// All that can be seen of the interface, back to front, with what each graphic inherits from above. Drawing and touches
// share it, so that what is drawn on top is also touched first.
class VisibleGraphics
{
public:
    static constexpr int k_none = -1;

    struct ClipRegion
    {
        const SceneObject* object; // has the Mask
        Matrix toWorld;
        Rect rect;  // in the object's own space
        int parent; // the cut around this one, or k_none
    };

    struct Entry
    {
        SceneObject* object;
        Component* graphic; // the component with Role::Graphic
        Matrix toWorld;
        Rect rect;           // in the object's own space
        float alpha;         // of all groups above
        Color tint;          // likewise
        float scaleFactor;   // of the canvas: screen pixels per unit, without the object's own scale
        float pixelsPerUnit; // of the canvas: its reference pixels per unit
        int cut;             // into ClipRegions(), or k_none
        bool takesTouches;   // as far as canvas and groups are concerned
    };

    // Collects the graphics again if anything has changed since the last call. Until then, the list stays as it is:
    // handlers may change the scene while it is walked. Objects that they destroy are still in it, and have memory
    // until the end of the frame.
    void Refresh();

    const std::vector<Entry>& Entries() const { return _entries; }
    // How many of the first entries are drawn behind the stage.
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
        int place = 0; // among all of them, in the order of the tree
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
