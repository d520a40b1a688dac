#pragma once

#include "platform/base/Color.h"

// The game's palette of flat colours, for screens, fighters and arenas.
namespace ZUB::Palette
{

constexpr Platform::Color Hex(unsigned rgb, float alpha = 1)
{
    const auto part = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xFF) / 255; };
    return {part(16), part(8), part(0), alpha};
}

inline constexpr Platform::Color ink = Hex(0x17101F);   // outlines, and text on light
inline constexpr Platform::Color night = Hex(0x2B1B45); // screen backgrounds
inline constexpr Platform::Color dusk = Hex(0x432C66);  // dark panels
inline constexpr Platform::Color haze = Hex(0x8D78AD);  // disabled or inactive
inline constexpr Platform::Color bone = Hex(0xFFF0D4);  // light panels, and text on dark
inline constexpr Platform::Color sand = Hex(0xF0D3A2);
inline constexpr Platform::Color chili = Hex(0xFF4527); // primary buttons, such as the one to fight
inline constexpr Platform::Color ember = Hex(0xC92516);
inline constexpr Platform::Color gold = Hex(0xFFC320); // rewards and prices
inline constexpr Platform::Color amber = Hex(0xE58A0B);
inline constexpr Platform::Color mint = Hex(0x2FD6A3); // health and success
inline constexpr Platform::Color pine = Hex(0x0E8F78);
inline constexpr Platform::Color sky = Hex(0x4FB4FF); // progress bars, blocked blows
inline constexpr Platform::Color deep = Hex(0x1F6FD0);

} // namespace ZUB::Palette
