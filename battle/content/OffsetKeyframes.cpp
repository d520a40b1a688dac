#include "battle/content/OffsetKeyframes.h"

#include "battle/content/ContentFields.h"

#include <algorithm>

namespace ZUB
{

Track<Float2> MovementTrack(const std::vector<OffsetKeyframe>& keyframes)
{
    Track<Float2> track;
    for (std::size_t i = 1; i < keyframes.size(); i++)
    {
        const auto& from = keyframes[i - 1];
        const auto& to = keyframes[i];
        const auto ticks = static_cast<float>(to.tick - from.tick);
        track.push_back({from.tick, {(to.offset.x - from.offset.x) / ticks, (to.offset.y - from.offset.y) / ticks}});
    }
    return track;
}

Float2 OffsetAt(const std::vector<OffsetKeyframe>& keyframes, int tick)
{
    if (keyframes.empty())
        return {};
    const auto next = std::ranges::upper_bound(keyframes, tick, {}, &OffsetKeyframe::tick);
    if (next == keyframes.begin())
        return next->offset;
    const auto& from = *(next - 1);
    if (next == keyframes.end())
        return from.offset;

    const auto share = static_cast<float>(tick - from.tick) / static_cast<float>(next->tick - from.tick);
    return {
        from.offset.x + (next->offset.x - from.offset.x) * share,
        from.offset.y + (next->offset.y - from.offset.y) * share};
}

static void Read(Platform::JsonReader& json, OffsetKeyframe& keyframe)
{
    json.Required("tick", keyframe.tick, k_ticks);
    json.Required("offset", keyframe.offset);
}

void ReadOffsetKeyframes(Platform::JsonReader& json, std::vector<OffsetKeyframe>& keyframes)
{
    json.Value(keyframes);
    if (keyframes.size() == 1 || !IsInOrder(keyframes, &OffsetKeyframe::tick))
        json.Fail("expected two or more keyframes, each later than the one before");
}

} // namespace ZUB
