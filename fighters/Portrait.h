#pragma once

#include "fighters/Clips.h"
#include "fighters/Weapons.h"
#include "platform/cameras/Framing.h"

#include <nlohmann/json_fwd.hpp>

namespace Art
{

// A part of a clip in which its fighter is seen alone, as large as the picture's free room allows.
struct Portrait
{
    int start = 0; // ticks
    int duration = 0;
    bool isWhole = false;   // from head to foot, not only head and hands
    Platform::Vector2 from; // degrees: below the fighter's eyes, and to the side of where he looks
    float leeway = 60;      // degrees, by which it may step aside, so that his own arms leave his face free
    Platform::PictureRoom room;
    bool isLast = false;   // and never ends
    bool showsHeld = true; // whole, what he has in his hand
};

// Adds the camera to the steps of the clip's recipe.
void AddPortrait(
    nlohmann::ordered_json& steps, const Portrait& portrait, const NamedClip& clip, const Platform::Skeleton& body,
    const Held& held);

} // namespace Art
