#pragma once

#include "platform/scene/Component.h"

#include <array>

namespace ZUB
{

// The scene layers that a camera can cull.
namespace Layers
{
constexpr int normal = 0;
constexpr std::array<int, 2> players{8, 9}; // everything that belongs to a battler, by his index
constexpr int score = 10;                   // the beaten fighter on the score screen
} // namespace Layers

// A component next to each virtual camera of the battle: the culling mask that the output camera uses while this
// virtual camera is live.
class BattleCameraSettings : public Platform::Component
{
public:
    static constexpr unsigned basicLayers = 1U << Layers::normal | 1U << Layers::players[0] | 1U << Layers::players[1];

    bool hideOwner = false;
    bool hideTarget = false;

    // The battlers' indexes. If owner and target are the same battler and both are hidden, he stays visible.
    void SetIndexes(int ownerIndex, int targetIndex)
    {
        _cullingMask = basicLayers;
        if (hideOwner)
            Toggle(ownerIndex);
        if (hideTarget)
            Toggle(targetIndex);
    }
    unsigned CullingMask() const { return _cullingMask; }

private:
    void Toggle(int battlerIndex)
    {
        if (battlerIndex == 0 || battlerIndex == 1)
            _cullingMask ^= 1U << Layers::players[static_cast<std::size_t>(battlerIndex)];
    }

    unsigned _cullingMask = basicLayers;
};

} // namespace ZUB
