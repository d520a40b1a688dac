#include "views/widgets/Area.h"

#include "views/widgets/Style.h"

namespace ZUB
{

using Palette::Hex;

constexpr Area Area::home{Hex(0x6E120E), Hex(0x8F1A12), Hex(0x8F1A12), Palette::ember, Palette::chili, Palette::gold};
constexpr Area Area::store{Hex(0x450B2A), Hex(0x62133A), Hex(0x76184A), Hex(0x921F5A), Hex(0xB32C70), Hex(0xFF7AA8)};
constexpr Area Area::cards{Hex(0x0B3A40), Hex(0x125059), Hex(0x17606A), Hex(0x0E6F70), Palette::pine, Palette::mint};
constexpr Area Area::trainings{Hex(0x24401A), Hex(0x335A21), Hex(0x3A6422),
                               Hex(0x3E6B22), Hex(0x4F8429), Hex(0xA6D34B)};
constexpr Area Area::friends{Hex(0x0F2C5C), Hex(0x15407F), Hex(0x184A92), Hex(0x1A55A5), Palette::deep, Hex(0x8FD0FF)};
constexpr Area Area::rankings{Hex(0x5C2600), Hex(0x7D3A06), Hex(0x7D3A06), Hex(0xA85B00), Hex(0xC97408), Palette::gold};
constexpr Area Area::settings{Palette::night, Palette::dusk, Palette::dusk,
                              Hex(0x38245A),  Palette::dusk, Palette::haze};
constexpr Area Area::avatar{Hex(0x5A3B1C), Hex(0x76502A), Hex(0x805A32), Hex(0xD9B47C), Palette::sand, Palette::bone};

const Area& AreaOf(const Platform::SceneObject& object)
{
    const auto* colors = object.FindAbove<AreaColors>();
    return colors ? colors->area : Area::settings;
}

} // namespace ZUB
