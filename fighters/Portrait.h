#pragma once

#include "fighters/Clips.h"
#include "fighters/Weapons.h"
#include "platform/cameras/Framing.h"

#include <nlohmann/json_fwd.hpp>

namespace Art
{

// A close-up: a part of a clip in which its fighter is shown alone, as large as the picture's free room allows.
struct Portrait
{
    int start = 0; // in ticks, from the clip's start
    int duration = 0;
    bool isWhole = false;   // from head to foot, not only head and hands
    Platform::Vector2 from; // camera angles in degrees: pitch (negative: from below), yaw (0: in front of the face)
    float leeway = 60;      // degrees that the camera may move aside, so that his arms don't hide his face
    Platform::PictureRoom room;
    bool isLast = false;   // the camera stays on when the portrait is over
    bool showsHeld = true; // the whole weapon has to be in the picture, too
};

// Adds the close-up's camera to the clip's recipe, which tells the views what to show.
void AddPortrait(
    nlohmann::ordered_json& steps, const Portrait& portrait, const NamedClip& clip, const Platform::Skeleton& body,
    const Held& held);

} // namespace Art
