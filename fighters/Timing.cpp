#include "fighters/Timing.h"

#include "fighters/Reactions.h"
#include "platform/base/JsonReader.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>

namespace Art
{

using namespace Platform;

namespace
{

struct Keyframe
{
    int tick = 0;
    std::array<float, 2> offset{};
};
void Read(JsonReader& json, Keyframe& keyframe)
{
    json.Field("tick", keyframe.tick);
    json.Field("offset", keyframe.offset);
}

struct Box
{
    std::array<float, 2> offset{};
    float size = 0;
};
void Read(JsonReader& json, Box& box)
{
    json.IgnoreOtherFields();
    json.Field("offset", box.offset);
    json.Field("size", box.size);
}

struct Tap
{
    int tick = 0;
};
void Read(JsonReader& json, Tap& tap)
{
    json.IgnoreOtherFields();
    json.Field("hitTick", tap.tick);
}

} // namespace

int Timing::End() const { return std::max(duration, blow + 12); }

int Timing::ReleaseTick(int hit) const { return kind.starts_with("Cinematic") ? hit - 5 : hit; }

Vector3 Timing::PlaceAt(float tick) const
{
    Vector3 before;
    float start = 0;
    for (const auto& [end, place] : way)
    {
        const auto last = static_cast<float>(end);
        if (tick <= last)
            return last > start ? Mix(before, place, (tick - start) / (last - start)) : place;
        before = place;
        start = last;
    }
    return before;
}

// Adds the motion of a pushback, as in the simulation: each tick covers a sixteenth of the remaining way.
static void Push(Timing& timing, float way)
{
    for (const int tick : {2, 5, 9, 14, 20, 28, 40, 60})
        timing.way.push_back({tick, {0, 0, way * (1 - std::pow(0.9375F, static_cast<float>(tick)))}});
}

static void Read(JsonReader& json, Timing& timing)
{
    json.IgnoreOtherFields();
    json.Field("class", timing.kind);
    json.Field("duration", timing.duration);
    json.Field("superTimeDuration", timing.superTime);
    json.Field("mainHitTick", timing.blow);
    json.Field("mainProjectileTick", timing.blow);
    Box box;
    json.Field("mainHitBox", box);
    timing.reach = box.offset[1] + box.size;
    std::vector<Tap> taps;
    json.Field("secondaryHits", taps);
    for (const Tap& tap : taps)
        timing.taps.push_back(tap.tick);
    std::vector<Keyframe> keyframes;
    json.Field("offsetKeyframes", keyframes);
    for (const Keyframe& keyframe : keyframes)
        timing.way.push_back({keyframe.tick, {keyframe.offset[0], 0, keyframe.offset[1]}});
    if (timing.kind.ends_with("ChaseState"))
    {
        constexpr int k_longest = 300;
        int start = 0;
        float speed = 0;
        json.Field("movementStartTick", start);
        json.Field("movementPerTick", speed);
        timing.way = {{start, {}}, {start + k_longest, {0, 0, speed * k_longest}}};
    }
}

std::vector<Timing> ReadTimings(const std::string& folder)
{
    std::vector<Timing> timings;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    {
        if (entry.path().extension() != ".json")
            continue;
        auto timing = ReadJsonFile<Timing>(entry.path().string());
        timing.id = entry.path().stem().string();
        if (timing.kind.ends_with("HitState"))
            Push(timing, IsFromBehind(timing.id) ? UsualPushback(timing.id) : -UsualPushback(timing.id));
        if (timing.kind.ends_with("State") && !timing.kind.ends_with("ProjectileState"))
            timings.push_back(std::move(timing));
    }
    std::ranges::sort(timings, {}, &Timing::id);
    return timings;
}

} // namespace Art
