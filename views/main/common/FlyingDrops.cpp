#include "views/main/common/FlyingDrops.h"

#include "platform/drawing/Image.h"
#include "platform/scene/Template.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

void FlyingDrops::Fly(int sum, Vector3 from, Vector3 to, std::function<void(int, int)> landed)
{
    Stop();
    const Vector3 start = Object().ToLocal(from);
    const Vector3 end = Object().ToLocal(to);
    for (int i = 0; i < k_amount; ++i)
    {
        const auto part = [this](int least, int most) { return static_cast<float>(_random.Range(least, most + 1)); };
        const float degrees = static_cast<float>(i * 360 / k_amount) + part(0, 7200) / 100;
        const float radius = part(200, 349);
        const float seconds = part(800, 1200) / 1000;
        const float angle = degrees * std::numbers::pi_v<float> / 180;

        const Ref<SceneObject> drop = drops[static_cast<std::size_t>(i)];
        drop->SetLocalPosition({start.x, start.y, 0});
        drop->SetLocalScale(0);
        drop->SetActive(true);
        Sequence flight = Flight(drop, start + Vector3{std::cos(angle), std::sin(angle), 0} * radius, end, seconds);
        const int share = sum / k_amount + (i < sum % k_amount ? 1 : 0);
        flight.Append([drop, landed, i, share] {
            drop->SetActive(false);
            landed(i, share);
        });
        flight.Play();
        _flights.push_back(std::move(flight));
    }
}

Sequence FlyingDrops::Flight(const Ref<SceneObject>& drop, Vector3 by, Vector3 to, float seconds)
{
    Sequence flight(*drop);
    flight.Append(Tween(drop, k_localPosition, {by.x, by.y, 0}, seconds).Easing(Ease::OutQuad))
        .Insert(0, Tween(drop, k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutExpo))
        .Insert(seconds - 0.2F, Tween(drop, k_localPosition, {to.x, to.y, 0}, 0.5F).Easing(Ease::InOutCubic));
    return flight;
}

void FlyingDrops::Stop()
{
    _flights.clear();
    for (const auto& drop : drops)
        if (drop)
            drop->SetActive(false);
}

bool FlyingDrops::IsFlying() const { return std::ranges::any_of(_flights, &Sequence::IsPlaying); }

FlyingDrops& AddFlyingDrops(SceneObject& parent, std::string_view picture, float size)
{
    const Building building;
    auto& flying = parent.AddChild("Drops", Fill()).Add<FlyingDrops>();
    for (int i = 0; i < FlyingDrops::k_amount; ++i)
    {
        SceneObject& drop = AddPicture(flying, Centre(size, size), picture);
        drop.SetActive(false);
        flying.drops.emplace_back(drop);
    }
    return flying;
}

} // namespace ZUB
