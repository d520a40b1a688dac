#pragma once

#include "platform/scene/Component.h"

#include <array>

namespace ZUB
{

// Which of the battle's objects a camera sees.
namespace Layers
{
constexpr int normal = 0;
constexpr std::array<int, 2> players{8, 9}; // all that belongs to a battler
} // namespace Layers

// Beside a virtual camera of the battle: what the real one shows while that is the active one.
class BattleCameraSettings : public Platform::Component
{
public:
    static constexpr unsigned basicLayers = 1U << Layers::normal | 1U << Layers::players[0] | 1U << Layers::players[1];

    bool hideOwner = false;
    bool hideTarget = false;

    // Of the battlers. One who would be hidden twice is seen.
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
