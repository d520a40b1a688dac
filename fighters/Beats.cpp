#include "fighters/Beats.h"

#include <algorithm>
#include <cmath>

namespace Art
{

void Choreography::Add(float tick, const Pose& pose, Easing way, bool skids)
{
    if (!beats.empty())
        tick = std::max(tick, End() + 1);
    beats.push_back({tick, pose, way, skids});
}

void Choreography::Add(float tick, std::string_view pose, Easing way, bool skids)
{
    Add(tick, FindPose(pose), way, skids);
}

void Choreography::Hold(float tick, float depth)
{
    if (tick > End())
        Add(tick, Deeper(beats.back().pose, depth));
}

void Choreography::Gather(float tick)
{
    constexpr float k_shake = 2; // ticks between the poses of the trembling
    const Pose pose = beats.back().pose;
    const float start = End();
    for (int i = 1; End() + k_shake <= tick; i++)
    {
        const float share = k_shake * static_cast<float>(i) / (tick - start);
        const float side = i % 2 == 0 ? 1 : -1;
        Pose tense = Deeper(pose, 5.5F * share);
        tense.hips.x += 0.08F * std::sin(share * 4.7F);
        tense.hipsTurn.y *= 1 + 0.2F * share;
        tense.face.mouth += 0.7F * share;
        tense.chestTurn = tense.chestTurn + Vector3{2.2F * side, -1.8F * side, 0} * share;
        for (Pose::Hand& hand : tense.hands)
            hand.place = hand.place + Vector3{0.012F * side, 0.02F * side - 0.13F * share, -0.1F * share} * share;
        Add(start + k_shake * static_cast<float>(i), tense);
    }
}

void Choreography::WindUp(std::string_view poses, float end)
{
    const std::vector<std::string_view> words = Words(poses);
    const float start = End();
    const auto count = static_cast<float>(words.size());
    const float length = std::min(end - start, std::max((end - start) * 0.42F, 9 * count)) / count;
    for (std::size_t i = 0; i < words.size(); i++)
        Add(std::round(start + length * static_cast<float>(i + 1)), words[i], Easing::Arrive);
    constexpr float k_longHold = 6;
    if (end > End() + k_longHold)
        Gather(end);
    else if (end > End() + 1)
        Hold(end, 2);
}

Choreography Sway(std::initializer_list<std::pair<float, std::string_view>> beats)
{
    Choreography moves{{}, true};
    for (const auto& [tick, pose] : beats)
        moves.Add(tick, pose);
    return moves;
}

Pose Deeper(Pose pose, float amount)
{
    pose.hips = pose.hips + Vector3{0, -0.03F, -0.025F} * amount;
    pose.chestTurn = pose.chestTurn * (1 + 0.08F * amount);
    return pose;
}

Pose FollowThrough(Pose pose, float amount)
{
    pose.hips = pose.hips + Vector3{0, -0.03F, 0.07F} * amount;
    pose.hipsTurn = pose.hipsTurn * (1 + 0.12F * amount);
    pose.chestTurn = pose.chestTurn * (1 + 0.18F * amount);
    return pose;
}

Pose Moved(Pose pose, Vector3 way)
{
    pose.hips = pose.hips + way;
    for (Pose::Hand& hand : pose.hands)
        hand.place = hand.place + way;
    for (Pose::Foot& foot : pose.feet)
        foot.place = foot.place + way;
    return pose;
}

Pose Raised(const Pose& pose, float height) { return Moved(pose, {0, height, 0}); }

Pose Turned(Pose pose, float degrees)
{
    const Platform::Quaternion turn = Platform::Quaternion::FromDegrees({0, degrees, 0});
    pose.hips = turn * pose.hips;
    pose.hipsTurn.y += degrees;
    pose.look.y += degrees;
    for (const std::size_t side : {0U, 1U})
    {
        pose.hands[side].place = turn * pose.hands[side].place;
        pose.hands[side].point = turn * pose.hands[side].point;
        Pose::Foot& foot = pose.feet[side];
        foot.place = turn * foot.place;
        foot.yaw += side == 0 ? -degrees : degrees;
        const float mirror = side == 0 ? -1 : 1;
        foot.knee = turn * Vector3{foot.knee.x * mirror, foot.knee.y, foot.knee.z};
        foot.knee.x *= mirror;
    }
    return pose;
}

} // namespace Art
