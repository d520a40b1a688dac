#pragma once

#include "fighters/Pose.h"
#include "platform/base/Color.h"
#include "tools/art/Painting.h"

#include <span>
#include <string_view>
#include <utility>
#include <vector>

class CardStage;

// The fighter and the background colours that stand for a card's first stance.
struct CardStance
{
    std::string_view fighter;
    Platform::Color back;
    Platform::Color deep;
};

// An object in the picture that is attached to one of the fighter's bones.
struct CardThing
{
    std::string_view name;
    std::string_view bone;
    Platform::Vector3 position;
    Platform::Vector3 degrees;
    Platform::Vector3 size = {1, 1, 1};
};

// A move's poster: the one moment that no other move has, before a shape of its own.
struct CardScene
{
    using Paint = void (*)(Art::Painting& painting, const CardStage& stage);

    std::string_view card;
    const CardStance& stance;
    std::string_view pose;
    void (*change)(Art::Pose& pose) = nullptr; // for the picture
    // The camera, in the fighter's space: the fighter looks along z, its right hand is at x.
    Platform::Vector3 from;
    Platform::Vector3 at;
    float fieldOfView;
    // The shapes behind and before the fighter. They take the places of hands, feet and blades from the stage, so that
    // they follow the pose.
    Paint behind = nullptr;
    Paint before = nullptr;
    std::vector<CardThing> held = {};                                            // in the bone's space
    std::vector<CardThing> thrown = {};                                          // in the fighter's, from the bone on
    std::vector<std::pair<Platform::Vector3, Platform::Vector3>> moreFists = {}; // left and right
};

std::span<const CardScene> CardScenes();
