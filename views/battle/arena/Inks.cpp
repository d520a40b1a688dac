#include "views/battle/arena/Inks.h"

#include "battle/content/BattleDefinition.h"
#include "framework/look/Palette.h"

#include <array>

namespace ZUB
{
namespace
{

using Palette::Hex;
using Platform::Color;

constexpr Color Between(const Color& a, const Color& b, float share)
{
    const auto mix = [share](float from, float to) { return from + (to - from) * share; };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), 1};
}

// What follows from the others.
constexpr Inks Complete(Inks inks)
{
    inks.behind = Between(inks.crowd, inks.near, 0.6F);
    inks.ring = Between(inks.floor, Palette::bone, 0.3F);
    inks.faintMarks = Between(inks.floor, inks.marks, 0.5F);
    return inks;
}

// In the order of the moods.
constexpr std::array k_forests{
    Complete({
        .sky = Hex(0xF26A35),
        .rays = Hex(0xF77B3F),
        .sun = Hex(0xFFC94A),
        .far = Hex(0xE0552F),
        .near = Hex(0xB93A2C),
        .crowd = Hex(0x8E2A2C),
        .gate = Hex(0xA62A28),
        .cloth = Palette::ember,
        .lamp = Palette::bone,
        .floor = Hex(0xE9C48C),
        .marks = Hex(0xC9935F),
    }),
    Complete({
        .sky = Hex(0x56B9C9),
        .rays = Hex(0x66C4D0),
        .sun = Hex(0xFFF0D4),
        .far = Hex(0x3FA0B4),
        .near = Hex(0x2B7F98),
        .crowd = Hex(0x22627F),
        .gate = Palette::chili,
        .cloth = Palette::chili,
        .lamp = Palette::chili,
        .floor = Hex(0xB9D9A4),
        .marks = Hex(0x82AE7E),
    }),
    Complete({
        .sky = Hex(0x43348A),
        .rays = Hex(0x4D3D98),
        .sun = Hex(0xFFB08A),
        .far = Hex(0x5645A0),
        .near = Hex(0x6654AE),
        .crowd = Hex(0x7A67C0), // in mist
        .gate = Palette::chili,
        .cloth = Palette::gold,
        .lamp = Palette::gold,
        .floor = Hex(0xD9A09C),
        .marks = Hex(0xB07480),
    }),
    Complete({
        .sky = Hex(0xF4B942),
        .rays = Hex(0xF8C455),
        .sun = Hex(0xFF5A36),
        .far = Hex(0xDE9A2C),
        .near = Hex(0xB97422),
        .crowd = Hex(0x8C531F),
        .gate = Hex(0x8C531F),
        .cloth = Palette::pine,
        .lamp = Palette::bone,
        .floor = Hex(0xEBCB94),
        .marks = Hex(0xD0AF78),
    }),
};

// The sky is the paper of the windows, and the sun shines through it.
constexpr std::array k_halls{
    Complete({
        .sky = Hex(0xF6D9A6),
        .rays = Hex(0xF6D9A6),
        .sun = Hex(0xFF6A3C),
        .far = Hex(0xD9A866),
        .near = Hex(0x8A4A2C),
        .crowd = Hex(0x5E2F24),
        .gate = Hex(0x73392A),
        .cloth = Palette::chili,
        .lamp = Hex(0xFFC94A),
        .floor = Hex(0xC9C07E),
        .mats = Hex(0xBDB472),
        .marks = Hex(0x6C7A48),
    }),
    Complete({
        .sky = Hex(0xD3EBDD),
        .rays = Hex(0xD3EBDD),
        .sun = Hex(0xFFD27A),
        .far = Hex(0x8FC0B4),
        .near = Hex(0x3B7A80),
        .crowd = Hex(0x28505F),
        .gate = Hex(0x2F6470),
        .cloth = Palette::chili,
        .lamp = Hex(0xFFF0D4),
        .floor = Hex(0xC6D3A0),
        .mats = Hex(0xBAC893),
        .marks = Hex(0x6F9470),
    }),
    Complete({
        .sky = Hex(0x6A58B4),
        .rays = Hex(0x6A58B4),
        .sun = Hex(0xFFB08A),
        .far = Hex(0x5645A0),
        .near = Hex(0x4A3787),
        .crowd = Hex(0x35256A),
        .gate = Hex(0x402E78),
        .cloth = Palette::gold,
        .lamp = Palette::gold,
        .floor = Hex(0xC9A3A6),
        .mats = Hex(0xBF979E),
        .marks = Hex(0x8A6488),
    }),
    Complete({
        .sky = Hex(0xFFE3A0),
        .rays = Hex(0xFFE3A0),
        .sun = Hex(0xFFB32C),
        .far = Hex(0xE0AE5A),
        .near = Hex(0xA6602B),
        .crowd = Hex(0x74401F),
        .gate = Hex(0x8A4D24),
        .cloth = Palette::pine,
        .lamp = Hex(0xFF5A36),
        .floor = Hex(0xD8CB8C),
        .mats = Hex(0xCDBF7E),
        .marks = Hex(0x93914F),
    }),
};

} // namespace

Mood MoodOf(const BattleDefinition& battle)
{
    std::uint32_t seed = 0;
    for (const BattlerDefinition& battler : battle.battlers)
        seed += battler.randomSeed;
    return static_cast<Mood>(seed % k_forests.size());
}

const Inks& Inks::OfForest(Mood mood) { return k_forests.at(static_cast<std::size_t>(mood)); }

const Inks& Inks::OfHall(Mood mood) { return k_halls.at(static_cast<std::size_t>(mood)); }

const Inks& Inks::OfImpact()
{
    static constexpr Inks k_impact{.sky = Palette::bone, .rays = Palette::gold, .sun = Palette::bone};
    return k_impact;
}

Inks Inks::OfPoster(const Color& color, const Color& sun)
{
    Inks inks{.sky = Between(color, Palette::ink, 0.2F), .rays = color, .sun = sun};
    inks.floor = Between(color, Palette::ink, 0.62F);
    inks.ring = Between(color, Palette::ink, 0.35F);
    inks.beams = Between(color, Palette::ink, 0.45F);
    inks.crowd = inks.behind = inks.floor;
    inks.cloth = color;
    return inks;
}

} // namespace ZUB
