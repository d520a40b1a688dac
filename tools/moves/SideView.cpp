#include "tools/moves/SideView.h"

#include "framework/look/Palette.h"
#include "platform/scene/Screen.h"
#include "platform/scene/Turning.h"
#include "tools/moves/Sheets.h"

#include <algorithm>
#include <cmath>

using namespace Platform;

SideView::SideView(Rehearsal& rehearsal, const Options& options)
    : _rehearsal(rehearsal),
      _picture(rehearsal.frames, rehearsal.assets, rehearsal, {options.fighter, options.other}, nullptr)
{
    const Vector2 size = Vector2{k_width, k_height} * static_cast<float>(options.scale);
    SetScreen({.size = size, .safeArea = {{}, size}});
    Scene& scene = _picture.GetScene();
    _floor = &AddPlainStage(scene);
    for (const auto& object : scene.Objects())
        if (auto* camera = object->FindBelow<Camera>())
            camera->SetBackground(ZUB::Palette::Hex(0x8C2F6B));
    _label = &AddLabel(scene, size.x);
}

Vector3 SideView::PlaceOf(int battler) const
{
    const ZUB::Float2 at = _rehearsal.Battler(battler).position.value;
    return {at.x, 0, at.y};
}

Pixels SideView::OfBoth(const std::string& label)
{
    const Vector3 way = PlaceOf(1) - PlaceOf(0);
    return Shoot(
        PlaceOf(0) + Unit(way) * std::min(Length(way) / 2, 2.0F), 3.8F + std::clamp(Length(way), 1.4F, 4.4F) * 1.4F,
        label);
}

Pixels SideView::OfOne(int battler, const std::string& label) { return Shoot(PlaceOf(battler), 4.4F, label); }

Pixels SideView::Shoot(Vector3 middle, float distance, const std::string& label)
{
    constexpr Vector3 k_belly{0, 0.95F, 0};
    constexpr Vector3 k_higher{0, 0.35F, 0};
    const Vector3 aside = Cross({0, 1, 0}, Unit(PlaceOf(1) - PlaceOf(0)));
    _label->SetText(label);
    _floor->SetLocalPosition({2 * std::round(middle.x / 2), 0, 2 * std::round(middle.z / 2)});
    return _picture.Shoot(middle + k_belly + aside * distance + k_higher, middle + k_belly, 30);
}
