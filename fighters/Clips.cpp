#include "fighters/Clips.h"

#include "fighters/Aside.h"
#include "fighters/Blows.h"
#include "fighters/Choreography.h"
#include "fighters/Performances.h"
#include "fighters/Reactions.h"
#include "fighters/Swing.h"
#include "platform/base/JsonReader.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <numbers>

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

float Eased(Way way, float t)
{
    switch (way)
    {
    case Way::Strike:
        return t * t;
    case Way::Swing:
        return t * std::sqrt(t);
    case Way::Fly:
        return t;
    case Way::Arrive:
        return 1 - (1 - t) * (1 - t) * (1 - t);
    case Way::Spring:
        return 1 + 2.6F * (t - 1) * (t - 1) * (t - 1) + 1.6F * (t - 1) * (t - 1);
    default:
        return t * t * (3 - 2 * t);
    }
}
// Limbs are late: they crack like a whip, or drag.
float EasedLimb(Way way, float t)
{
    if (way == Way::Strike)
        return t * t * t;
    if (way == Way::Swing)
        return t * t;
    constexpr float k_late = 0.14F;
    return Eased(way, std::max(t - k_late * (1 - t), 0.0F));
}

Vector3 WayAt(const Timing& timing, float tick)
{
    Vector3 before;
    float start = 0;
    for (const auto& [end, way] : timing.way)
    {
        const auto last = static_cast<float>(end);
        if (tick <= last)
            return last > start ? Mix(before, way, (tick - start) / (last - start)) : way;
        before = way;
        start = last;
    }
    return before;
}

// Just before it lands, what strikes is seen all along its way: longer and thinner.
void Smear(Bent& bent, const Bent& blow, float share)
{
    const float length = 1 + 0.7F * share;
    for (const auto& [hand, forearm] :
         {std::pair(Joint::LeftHand, Joint::LeftForearm), {Joint::RightHand, Joint::RightForearm}})
        if (blow.scales[Index(hand)].x > 1)
            bent.scales[Index(forearm)] = {length, 0.92F, 0.92F};
    for (const auto& [side, shin] : {std::pair(0U, Joint::LeftShin), {1U, Joint::RightShin}})
        if (blow.feet[side].y > 0.85F)
            bent.scales[Index(shin)] = {0.94F, length * 0.8F, 0.94F};
}

Vector3 BladeOf(const Bent& bent) { return bent.turns[Index(Joint::RightHand)] * Unit(k_blade); }

// A blade that points the same way in both poses does so in between, however the arm swings.
void SteadyBlade(Bent& bent, const Bent& from, const Bent& to, float share)
{
    constexpr float k_same = 0.5F; // cosine
    if (Dot(BladeOf(from), BladeOf(to)) > k_same)
        TurnHand(bent, 1, TurnBetween(BladeOf(bent), Unit(Mix(BladeOf(from), BladeOf(to), share))));
}

// Whoever carries a blade may come into any pose: it can lie on the floor, but not reach far below.
void LiftBlade(Bent& bent, const Bender& bender)
{
    constexpr float k_length = 1.3F;
    constexpr float k_lowest = -0.1F;
    const Vector3 hand = bender.PlaceOf(bent, Joint::RightHand);
    const Vector3 way = BladeOf(bent);
    if (hand.y + way.y * k_length >= k_lowest)
        return;
    const float down = std::clamp((k_lowest - hand.y) / k_length, -1.0F, 1.0F);
    const Vector3 ahead = Unit({way.x, 0, way.z}) * std::sqrt(1 - down * down);
    TurnHand(bent, 1, TurnBetween(way, {ahead.x, down, ahead.z}));
}

// Where whoever makes a move has the opponent, who shall be spared what he only happens to hold: 1 is ahead.
float Spared(const Timing& timing)
{
    const bool isUnarmed = timing.kind.ends_with("HitState") || timing.kind.ends_with("ChaseState") ||
                           timing.id.ends_with("Tackle") ||
                           std::ranges::any_of(
                               std::array<std::string_view, 5>{
                                   "KnockdownState", "GetUpState", "DodgeState", "GuardState", "CinematicStunState"},
                               [&](std::string_view kind) { return timing.kind == kind; });
    return !isUnarmed ? 0.0F : IsFromBehind(timing.id) ? -1.0F : 1.0F;
}

std::shared_ptr<const FigureClip> Play(Choreography moves, const Timing& timing, const Bender& bender)
{
    const bool isStance = moves.isLooping && Spared(timing) == 0; // those hold their own weapons
    if (!isStance)
        HoldAside(moves, Spared(timing), bender);
    std::vector<Bent> beats;
    for (const Beat& beat : moves.beats)
        beats.push_back(bender.Bend(beat.pose));
    const auto at = [&](float tick) {
        std::size_t next = 1;
        while (next + 1 < beats.size() && moves.beats[next].tick < tick)
            next++;
        if (beats.size() == 1)
            return beats[0];
        const float start = moves.beats[next - 1].tick;
        const float length = std::max(moves.beats[next].tick - start, 0.01F);
        const float share = std::clamp((tick - start) / length, 0.0F, 1.0F);
        const Way way = moves.beats[next].way;
        Bender::Shares shares{Eased(way, share), EasedLimb(way, share), share, {}, {}};
        if (!moves.beats[next].skids)
        {
            const Vector3 here = WayAt(timing, tick);
            shares.floorFrom = WayAt(timing, start) - here;
            shares.floorTo = WayAt(timing, moves.beats[next].tick) - here;
        }
        Bent bent = bender.Between(beats[next - 1], beats[next], shares);
        if (IsArmed(moves.beats[next - 1].pose) && IsArmed(moves.beats[next].pose))
            SteadyBlade(bent, beats[next - 1], beats[next], shares.limbs);
        if (way == Way::Strike && share > 0.4F && share < 1)
            Smear(bent, beats[next], share);
        return bent;
    };

    std::vector<Joint> joints;
    for (std::size_t i = 0; i < k_jointCount; i++)
        joints.push_back(static_cast<Joint>(i));
    std::vector<FigureClip::Key> keys;
    const int length = static_cast<int>(std::lround(moves.beats.back().tick));
    Swing swing(bender);
    // Before the start, what hangs comes to rest; in a loop, by a round of it.
    for (int tick = -std::max(length, 40); tick <= length; tick++)
    {
        const int moment = tick >= 0 ? tick : moves.isLooping ? (tick % length + length) % length : 0;
        Bent bent = at(static_cast<float>(moment));
        if (!isStance)
            KeepOut(bent, bender);
        LiftBlade(bent, bender);
        swing.Step(bent, WayAt(timing, static_cast<float>(std::max(tick, 0))), static_cast<float>(tick) / 60);
        if (tick < 0)
            continue;
        const auto now = bender.Keys(bent);
        keys.insert(keys.end(), now.begin(), now.end());
    }
    return std::make_shared<const FigureClip>(std::move(joints), std::move(keys));
}

} // namespace

// As the simulation spends a pushback: a sixteenth of the rest in each tick.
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

std::vector<NamedClip> MakeClips(const std::vector<Timing>& timings, const Skeleton& usualBody)
{
    const Bender bender(usualBody);
    std::vector<NamedClip> clips;
    for (const Timing& timing : timings)
    {
        const Choreography moves = Choreograph(timing);
        clips.push_back({timing.id, Play(moves, timing, bender), moves.isLooping});
        if (timing.kind == "VariableStunHitState")
            for (const auto& [name, weight] : {std::pair("Light", Weight::Light), {"Heavy", Weight::Heavy}})
                clips.push_back({timing.id + name, Play(TakeBlow(timing.id, weight), timing, bender), false, true});
        if (HidesFromAfar(timing))
            clips.push_back({timing.id + "Far", Play(TakeShot(timing.id), timing, bender), false, true});
    }
    for (const auto& [name, moves] : AllPerformances())
        clips.push_back({name, Play(moves, {}, bender), moves.isLooping});
    return clips;
}

} // namespace Art
