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

// The picture on a move's card: its most distinctive moment, in front of its own background shape.
struct CardScene
{
    using Paint = void (*)(Art::Painting& painting, const CardStage& stage);

    std::string_view card;
    const CardStance& stance;
    std::string_view pose;
    void (*change)(Art::Pose& pose) = nullptr; // adjusts the pose for the picture
    // The camera's position and its target, in the fighter's space: z is ahead of the fighter, x to its right.
    Platform::Vector3 from;
    Platform::Vector3 at;
    float fieldOfView;
    // Paint the shapes behind and in front of the fighter. They ask the stage where hands, feet and blades are, so that
    // the shapes follow the pose.
    Paint behind = nullptr;
    Paint before = nullptr;
    std::vector<CardThing> held = {};   // objects in the hands, positioned in the bone's space
    std::vector<CardThing> thrown = {}; // flying objects, positioned relative to the bone in the fighter's space
    // Additional pairs of fists: the left and the right one's position.
    std::vector<std::pair<Platform::Vector3, Platform::Vector3>> moreFists = {};
};

std::span<const CardScene> CardScenes();
