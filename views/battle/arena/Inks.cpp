#include "views/battle/arena/Inks.h"

#include "framework/look/Palette.h"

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

// Derives the missing inks from the given ones.
constexpr Inks Complete(Inks inks)
{
    inks.behind = Between(inks.crowd, inks.near, 0.6F);
    inks.coat = Between(inks.crowd, inks.near, 0.4F);
    inks.peak = Between(inks.far, inks.sky, 0.45F);
    inks.waves = Between(inks.floor, inks.marks, 0.3F);
    inks.ring = Between(inks.floor, Palette::bone, 0.3F);
    inks.faintMarks = Between(inks.floor, inks.marks, 0.5F);
    return inks;
}

constexpr Inks k_forests[]{
    Complete({
        // Evening
        .sky = Hex(0xF26A35),
        .rays = Hex(0xF77B3F),
        .sun = Hex(0xFFC94A),
        .cloud = Hex(0xFB9148),
        .far = Hex(0xE0552F),
        .near = Hex(0xB93A2C),
        .crowns = Hex(0xD2452B),
        .crowd = Hex(0x8E2A2C),
        .gate = Hex(0xA62A28),
        .cloth = Palette::ember,
        .lamp = Palette::bone,
        .falling = Hex(0xFFE08A),
        .floor = Hex(0xEBBB84),
        .marks = Hex(0xC9875A),
    }),
    Complete({
        // Morning
        .sky = Hex(0x56B9C9),
        .rays = Hex(0x66C4D0),
        .sun = Hex(0xFFF0D4),
        .cloud = Hex(0xA9DFDC),
        .far = Hex(0x3FA0B4),
        .near = Hex(0x2B7F98),
        .crowns = Hex(0x3C93A0),
        .crowd = Hex(0x22627F),
        .gate = Palette::chili,
        .cloth = Palette::chili,
        .lamp = Palette::chili,
        .falling = Hex(0xF3FBEF),
        .floor = Hex(0xB9D9A4),
        .marks = Hex(0x82AE7E),
    }),
    Complete({
        // Night
        .sky = Hex(0x43348A),
        .rays = Hex(0x43348A),
        .sun = Hex(0xFFB08A),
        .cloud = Hex(0x5A49A6),
        .far = Hex(0x5645A0),
        .near = Hex(0x6654AE),
        .crowns = Hex(0x6E5BB6),
        .crowd = Hex(0x7A67C0),
        .gate = Palette::chili,
        .cloth = Palette::bone,
        .lamp = Palette::gold,
        .falling = Hex(0xFFC95C),
        .floor = Hex(0xA3ADD8),
        .marks = Hex(0x7B87BE),
    }),
    Complete({
        // Noon
        .sky = Hex(0xF4B942),
        .rays = Hex(0xF8C455),
        .sun = Hex(0xFF5A36),
        .cloud = Hex(0xFFE2A0),
        .far = Hex(0xCFA233),
        .near = Hex(0x6F8A34),
        .crowns = Hex(0x8AA23A),
        .crowd = Hex(0x4C5F2C),
        .gate = Hex(0x7A3F1E),
        .cloth = Palette::pine,
        .lamp = Palette::bone,
        .falling = Hex(0x55792C),
        .floor = Hex(0xE6D595),
        .marks = Hex(0xB9A862),
    }),
    Complete({
        // Spring
        .sky = Hex(0xF5A3A5),
        .rays = Hex(0xF8B3B0),
        .sun = Hex(0xFFF0D4),
        .cloud = Hex(0xFFD3C9),
        .far = Hex(0xDF7F95),
        .near = Hex(0x8C3F66),
        .crowns = Hex(0xFFC9D2),
        .crowd = Hex(0x7B315F),
        .gate = Palette::chili,
        .cloth = Palette::bone,
        .lamp = Palette::gold,
        .falling = Hex(0xFFE6E6),
        .floor = Hex(0xCDDDA0),
        .marks = Hex(0x94B374),
    }),
    Complete({
        // Rain
        .sky = Hex(0x5F8C94),
        .rays = Hex(0x5F8C94),
        .sun = Hex(0xC9D8C8),
        .cloud = Hex(0x4A737E),
        .far = Hex(0x4C7883),
        .near = Hex(0x365E6C),
        .crowns = Hex(0x44707A),
        .crowd = Hex(0x264656),
        .gate = Hex(0xD23A28),
        .cloth = Palette::gold,
        .lamp = Hex(0xFFE9B0),
        .falling = Hex(0xD5ECEA),
        .floor = Hex(0xA5BFA9),
        .marks = Hex(0x71948A),
    }),
    Complete({
        // Winter
        .sky = Hex(0x9DBBDA),
        .rays = Hex(0xA9C5E0),
        .sun = Hex(0xFFDC9A),
        .cloud = Hex(0xEAF3F8),
        .far = Hex(0x86A9CC),
        .near = Hex(0x5B82AE),
        .crowns = Hex(0xDCE9F3),
        .crowd = Hex(0x3A588A),
        .gate = Palette::chili,
        .cloth = Palette::chili,
        .lamp = Palette::gold,
        .falling = Hex(0xFFFFFF),
        .floor = Hex(0xCBDBEA),
        .marks = Hex(0x9AB4D2),
    }),
};

// In the hall, `sky` is the colour of the paper windows, and the sun shines through them.
constexpr Inks k_halls[]{
    Complete({
        // Evening
        .sky = Hex(0xF6D9A6),
        .rays = Hex(0xF6D9A6),
        .sun = Hex(0xFF6A3C),
        .cloud = Hex(0xF2C888),
        .far = Hex(0xD9A866),
        .near = Hex(0x8A4A2C),
        .crowns = Hex(0xDDB070),
        .crowd = Hex(0x5E2F24),
        .gate = Hex(0x73392A),
        .cloth = Palette::ember,
        .lamp = Hex(0xFFC94A),
        .falling = Hex(0xC98A4A),
        .floor = Hex(0xC9C07E),
        .mats = Hex(0xBDB472),
        .marks = Hex(0x6C7A48),
    }),
    Complete({
        // Morning
        .sky = Hex(0xD3EBDD),
        .rays = Hex(0xD3EBDD),
        .sun = Hex(0xFFD27A),
        .cloud = Hex(0xBEE0D4),
        .far = Hex(0x8FC0B4),
        .near = Hex(0x3B7A80),
        .crowns = Hex(0x9CCABD),
        .crowd = Hex(0x28505F),
        .gate = Hex(0x2F6470),
        .cloth = Palette::chili,
        .lamp = Hex(0xFFF0D4),
        .falling = Hex(0x8FC0B4),
        .floor = Hex(0xC6D3A0),
        .mats = Hex(0xBAC893),
        .marks = Hex(0x6F9470),
    }),
    Complete({
        // Night
        .sky = Hex(0x6A58B4),
        .rays = Hex(0x6A58B4),
        .sun = Hex(0xFFB08A),
        .cloud = Hex(0x7866C0),
        .far = Hex(0x5645A0),
        .near = Hex(0x4A3787),
        .crowns = Hex(0x5E4CA8),
        .crowd = Hex(0x35256A),
        .gate = Hex(0x402E78),
        .cloth = Palette::chili,
        .lamp = Palette::gold,
        .falling = Hex(0xFFC95C),
        .floor = Hex(0xA6A5CE),
        .mats = Hex(0x9C9AC5),
        .marks = Hex(0x7370A8),
    }),
    Complete({
        // Noon
        .sky = Hex(0x8ED3DE),
        .rays = Hex(0x9CDAE2),
        .sun = Hex(0xFFF0D4),
        .cloud = Hex(0xC4EBEA),
        .far = Hex(0x5FA87C),
        .near = Hex(0xA6602B),
        .crowns = Hex(0x7FBF7E),
        .crowd = Hex(0x74401F),
        .gate = Hex(0x8A4D24),
        .cloth = Palette::pine,
        .lamp = Hex(0xFF5A36),
        .falling = Hex(0x5FA060),
        .floor = Hex(0xDDCB8C),
        .mats = Hex(0xD2BF7E),
        .marks = Hex(0x9A8C4C),
    }),
    Complete({
        // Spring
        .sky = Hex(0xF9BDBD),
        .rays = Hex(0xFBC9C5),
        .sun = Hex(0xFFF0D4),
        .cloud = Hex(0xFFDDD6),
        .far = Hex(0xC4688A),
        .near = Hex(0x95455E),
        .crowns = Hex(0xFFD3DC),
        .crowd = Hex(0x672A48),
        .gate = Hex(0x7C3552),
        .cloth = Palette::chili,
        .lamp = Hex(0xFFC94A),
        .falling = Hex(0xFFEAEA),
        .floor = Hex(0xD2DCA0),
        .mats = Hex(0xC6D194),
        .marks = Hex(0x8FA565),
    }),
    Complete({
        // Rain
        .sky = Hex(0xA8C6C6),
        .rays = Hex(0xA8C6C6),
        .sun = Hex(0xC3DAD4),
        .cloud = Hex(0x93B5B8),
        .far = Hex(0x7BA2A8),
        .near = Hex(0x37586A),
        .crowns = Hex(0x86ACB0),
        .crowd = Hex(0x223A4C),
        .gate = Hex(0x2C4A5C),
        .cloth = Palette::ember,
        .lamp = Hex(0xFFC94A),
        .falling = Hex(0x6C949E),
        .floor = Hex(0xA3BBAF),
        .mats = Hex(0x97B0A4),
        .marks = Hex(0x5F7F78),
    }),
    Complete({
        // Winter
        .sky = Hex(0xA9C6E0),
        .rays = Hex(0xB5CFE6),
        .sun = Hex(0xFFE3B0),
        .cloud = Hex(0xEAF3F8),
        .far = Hex(0x6F98C2),
        .near = Hex(0x4B6699),
        .crowns = Hex(0xE6F0F7),
        .crowd = Hex(0x2F4376),
        .gate = Hex(0x3A5288),
        .cloth = Palette::chili,
        .lamp = Palette::gold,
        .falling = Hex(0xFFFFFF),
        .floor = Hex(0xBFCDDD),
        .mats = Hex(0xB2C1D3),
        .marks = Hex(0x7088A8),
    }),
};

} // namespace

const Inks& Inks::OfForest(Mood mood) { return RowOf(mood, k_forests); }

const Inks& Inks::OfHall(Mood mood) { return RowOf(mood, k_halls); }

const Inks& Inks::OfImpact()
{
    static constexpr Inks k_impact{.sky = Palette::gold, .rays = Palette::amber, .sun = Palette::gold};
    return k_impact;
}

Inks Inks::OfPoster(const Color& color, const Color& sun)
{
    Inks inks{.sky = Between(color, Palette::ink, 0.2F), .rays = color, .sun = sun};
    inks.floor = Between(color, Palette::ink, 0.62F);
    inks.ring = Between(color, Palette::ink, 0.35F);
    inks.beams = Between(color, Palette::ink, 0.45F);
    inks.crowd = inks.behind = inks.coat = inks.near = inks.floor;
    inks.cloth = inks.gate = inks.lamp = color;
    return inks;
}

Inks Inks::Towards(const Color& color, float share) const
{
    static constexpr Ink k_all[] = {&Inks::sky,   &Inks::rays,      &Inks::sun,    &Inks::cloud,  &Inks::peak,
                                    &Inks::far,   &Inks::near,      &Inks::crowns, &Inks::behind, &Inks::crowd,
                                    &Inks::coat,  &Inks::gate,      &Inks::cloth,  &Inks::lamp,   &Inks::falling,
                                    &Inks::floor, &Inks::beams,     &Inks::waves,  &Inks::ring,   &Inks::mats,
                                    &Inks::marks, &Inks::faintMarks};
    Inks inks;
    for (const Ink ink : k_all)
        inks.*ink = Between(this->*ink, color, share);
    return inks;
}

} // namespace ZUB
