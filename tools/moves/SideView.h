#pragma once

#include "tools/battle/BattlePicture.h"
#include "tools/moves/Rehearsal.h"
#include "tools/moves/Studio.h"

struct Options;

// Shows a rehearsal from the side, on a floor of one-metre tiles.
class SideView
{
public:
    static constexpr int k_width = 300;
    static constexpr int k_height = 250;

    SideView(Rehearsal& rehearsal, const Options& options);

    Platform::Pixels OfBoth(const std::string& label);
    Platform::Pixels OfOne(int battler, const std::string& label);

    ZUB::BattlerEntityViewElement& BodyOf(int battler) { return _picture.BodyOf(battler); }

private:
    Platform::Vector3 PlaceOf(int battler) const;
    Platform::Pixels Shoot(Platform::Vector3 middle, float distance, const std::string& label);

    Rehearsal& _rehearsal;
    BattlePicture _picture;
    Platform::SceneObject* _floor;
    Platform::Text* _label;
};
