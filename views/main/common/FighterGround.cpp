#include "views/main/common/FighterGround.h"

#include "platform/cameras/CameraBody.h"
#include "platform/drawing/Image.h"
#include "platform/tween/Tween.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Disc.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

namespace
{

// Lengths in the 3D scene, in metres.
constexpr float k_toWall = 1.6F; // distance from the fighter
constexpr float k_poolRadius = 0.95F;
constexpr float k_haloRadius = 0.98F;
constexpr float k_chest = 1.15F; // height above the floor

} // namespace

void FighterGround::Follow(const CameraState& camera)
{
    const Vector2 size = Object().Size();
    const float unit = size.y / 2 / std::tan(camera.fieldOfView * std::numbers::pi_v<float> / 360);
    const Pose toCamera = camera.pose.Inverse();
    const auto see = [&](Vector3 point) {
        const Vector3 seen = toCamera * point;
        return Vector2{seen.x, seen.y} * (unit / std::max(seen.z, 0.1F));
    };
    const Vector3 look = camera.pose.rotation * Vector3{0, 0, 1};
    const float length = std::max(Length(Vector2{look.x, look.z}), 0.01F);
    const Vector3 away{look.x / length, 0, look.z / length};
    const float distance = std::max((toCamera * Vector3{}).z, 0.1F);

    const Vector2 chest = see({0, k_chest, 0});
    halo->SetAnchoredPosition(chest);
    const float width = 2 * k_haloRadius * unit / distance;
    halo->SetSizeDelta({width, width});
    rays->SetAnchoredPosition(chest);

    floor->SetSizeDelta({0, std::max(see(away * k_toWall).y + size.y / 2, 0.0F)});
    const float far = see(away * k_poolRadius).y;
    const float near = see(away * -k_poolRadius).y;
    pool->SetAnchoredPosition({see({}).x, (far + near) / 2});
    pool->SetSizeDelta({2 * k_poolRadius * unit / distance, std::max(far - near, 0.0F)});
}

void FighterGround::TakeColorsOf(const Area& area, float seconds)
{
    const std::pair<SceneObject*, Color> parts[] = {
        {&wall->Object(), area.wall},
        {rays.Get(), area.rays},
        {halo.Get(), area.light},
        {floor.Get(), area.ground},
        {pool.Get(), area.light}};
    for (const auto& [part, color] : parts)
        Tween(Ref(part->Find<Graphic>()), k_color, color, seconds);
}

Template<FighterGround> FighterGroundIn(const Area& area)
{
    return {"Ground", [&area](SceneObject& root) -> FighterGround& {
                Fill().Apply(root);
                auto& ground = root.Add<FighterGround>();
                ground.wall = AddPicture(root, Fill());
                ground.wall->SetColor(area.wall);

                SceneObject& rays = root.AddChild("Rays", Centre(Burst::k_screen, Burst::k_screen));
                rays.Add<Burst>().SetColor(area.rays);
                Tween(rays, k_rotation, {0, 0, -360}, 120).Easing(Ease::Linear).Times(k_forever);
                ground.rays = rays;

                SceneObject& halo = root.AddChild("Halo", Centre(0, 0));
                halo.Add<Disc>().SetColor(area.light);
                ground.halo = halo;

                Image& floor = AddPicture(root, Bottom(0));
                floor.SetColor(area.ground);
                ground.floor = floor;

                SceneObject& pool = root.AddChild("Pool", Centre(0, 0));
                pool.Add<Disc>().SetColor(area.light);
                ground.pool = pool;
                return ground;
            }};
}

} // namespace ZUB
