#pragma once

#include "platform/base/Random.h"
#include "platform/scene/Place.h"
#include "platform/tween/Sequence.h"

#include <functional>
#include <string_view>
#include <vector>

namespace ZUB
{

// An animation for rewards: ten small pictures, the drops, burst out of a point, scatter, and fly into a counter.
class FlyingDrops : public Platform::Component
{
public:
    static constexpr int k_amount = 10;

    std::vector<Platform::Ref<Platform::SceneObject>> drops;

    // Flies between two screen positions. Calls `landed` for each drop, with its share of the sum. Cancels an earlier
    // flight, whose drops then never land.
    void Fly(int sum, Platform::Vector3 from, Platform::Vector3 to, std::function<void(int drop, int share)> landed);
    void Stop();
    bool IsFlying() const;

protected:
    void OnDisable() override { Stop(); }

private:
    Platform::Sequence
    Flight(const Platform::Ref<Platform::SceneObject>& drop, Platform::Vector3 by, Platform::Vector3 to, float seconds);

    std::vector<Platform::Sequence> _flights;
    Platform::Random _random;
};

FlyingDrops& AddFlyingDrops(Platform::SceneObject& parent, std::string_view picture, float size);

} // namespace ZUB
