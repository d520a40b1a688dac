#include "fighters/CardMoves.h"

#include "fighters/Blows.h"
#include "fighters/Recovery.h"

#include <algorithm>
#include <cmath>

namespace Art
{
namespace
{

// The poses of a card's move; several in a field are separated by spaces. A row applies to all states whose names begin
// with `state`; the longest prefix wins.
struct Phrase
{
    std::string_view state;
    std::string_view wind; // the wind-up, on the ground
    std::string_view leap; // while the battle moves the fighter to the opponent, or in a short jump
    std::string_view blow;
    std::string_view after;
    std::string_view taps = "";      // smaller hits before the blow: pairs of a wind-up and a hit
    std::string_view through = "";   // between leap and blow, if interpolated limbs would move the wrong way
    std::string_view from = "Guard"; // the last pose of the previous state
};

constexpr Phrase k_phrases[] = {
    {"AxeKick", "AxeLoad", "AxeUp", "AxeFall", "AxeStomp"},
    {"SpinKick", "RoundhouseWind", "SpinBack", "Roundhouse", "SpinOut", "KickWind HighSnap RoundhouseWind Roundhouse"},
    {"DynamicEntry", "DashWind", "FlyTuck", "FlyKick", "Landed"},
    {"DynamicEntryKick", "", "", "FlyKick", "Landed", "", "FlyTuck", "DashPush"},
    {"DynamicEntryTrigger", "", "", "FlyKick", "Landed", "", "FlyTuck", "DashPush"},
    {"LungePunch", "LungeWind", "LungeLeap", "Lunge", "LungeAfter"},
    {"LungePunchTrigger", "", "", "Lunge", "LungeAfter", "", "LungeLeap", "DashPush"},
    {"PowerSmash", "SmashLoad", "SmashLeap", "Smash", "SmashAfter"},
    {"PowerSmashFinisher", "SmashLoad", "SmashLeap", "Smash", "SmashAfter", "", "", "SmashLoad"},
    {"GroundPound", "PoundLoad", "PoundApex", "Pound", "PoundAfter"},
    {"Flurry", "FlurryLeft", "", "FlurryCross", "LungeAfter", "FlurryRight FlurryJab FlurryLeft FlurryCross"},
    {"ShieldBash", "BashWind", "BashLeap", "Bash", "BashAfter"},
    {"ShieldBashFinisher", "BashWind", "BashLeap", "Bash", "BashAfter", "", "", "BashWind"},
    {"Thrust", "PierceWind", "", "Pierce", "PierceOut", "", "PierceMid"},
    {"JumpSlash", "LeapLoad", "JumpWind", "Cleave", "CleaveOut"},
    {"UppercutSlash", "RiseWind", "", "Rise", "RiseAfter"},
    {"EnergyBall", "Gather", "", "Release", "Recoil", "", "GatherPush"},
    {"ChargeShot", "Gather", "", "Release", "Recoil", "", "GatherPush"},
    {"ChargeShotFinisher", "Gather", "", "Release", "Recoil", "Gather Release", "GatherPush", "Gather"},
    {"BackstepShot", "Aim", "", "Loose", "LooseAfter"},
    {"BackstepShotSpecial", "Backdash DrawBack", "", "LooseBack", ""},
    {"SpreadShot", "Aim", "", "Loose", "LooseAfter", "Aim Loose"},
    {"SpreadShotSpecial", "DrawFlat", "", "LooseFlat", ""},
    {"VolleyShot", "AimHigh", "", "LooseHigh", "", "AimHigh LooseHigh"},
    {"VolleyShotSpecial", "DrawHigh", "", "LooseHigh", ""},
};

const Phrase* PhraseOf(std::string_view state)
{
    const Phrase* best = nullptr;
    for (const Phrase& phrase : k_phrases)
        if (state.starts_with(phrase.state) && (!best || phrase.state.size() > best->state.size()))
            best = &phrase;
    return best;
}

// Ticks from the end of the wind-up to the hit. In a super, the strike only starts after the fighter's close-up.
float StrikeOf(const Phrase& phrase, const Timing& timing, float room)
{
    const float length =
        HoldsBlade(FindPose(phrase.blow)) ? std::clamp(room * 0.4F, 3.0F, 4.0F) : std::clamp(room * 0.3F, 2.0F, 4.0F);
    const int shown = timing.blow - timing.superTime;
    return shown > 0 ? std::min(length, std::max(static_cast<float>(shown - 1), 2.0F)) : length;
}

// The tick at which the fighter leaves the ground: when the battle begins to move him to a distant opponent, but at the
// latest in time for a short jump before the blow.
float LeapStart(const Timing& timing, float start, float blow)
{
    constexpr float k_jump = 11;  // ticks from the ground to the blow
    constexpr float k_far = 0.9F; // metres; longer distances need a leap
    const float jump = std::max(blow - k_jump, start + (blow - start) * 0.45F);
    float before = 0;
    for (const auto& [tick, way] : timing.way)
    {
        const auto end = static_cast<float>(tick);
        if (before < blow && end >= blow && way.z > k_far)
            return std::clamp(before, start + 3, jump);
        before = end;
    }
    return jump;
}

void Strike(Choreography& moves, const Phrase& phrase, float tick)
{
    const float start = moves.End();
    if (!phrase.through.empty() && tick - start > 1)
        moves.Add(start + (tick - start) * 0.5F, phrase.through, Easing::Even);
    moves.Add(tick, phrase.blow, HoldsBlade(FindPose(phrase.blow)) ? Easing::Swing : Easing::Strike);
}

// The smaller hits, one after the other, each with a wind-up.
void Tap(Choreography& moves, const Phrase& phrase, const Timing& timing, bool isShot)
{
    constexpr float k_seen = 2; // ticks for which each hit's pose is held, if there is time
    const auto words = Words(phrase.taps);
    for (std::size_t i = 0; i < timing.taps.size() && !words.empty(); i++)
    {
        const auto tick = static_cast<float>(isShot ? timing.ReleaseTick(timing.taps[i]) : timing.taps[i]);
        const float room = tick - moves.End();
        const float strike = std::min(room * 0.5F, 4.0F);
        moves.Add(tick - std::max(strike, room - 8), words[2 * i % words.size()], Easing::Arrive);
        if (tick - strike > moves.End() + 1)
            moves.Hold(tick - strike, 1.5F);
        moves.Add(tick, words[(2 * i + 1) % words.size()], strike > k_seen ? Easing::Strike : Easing::Arrive);
        const int next = i + 1 < timing.taps.size() ? timing.taps[i + 1] : timing.blow;
        if (next - timing.taps[i] > 7)
            moves.Hold(tick + k_seen, 1.5F);
    }
}

// The follow-through, which is held before the fighter recovers.
void ComeBack(Choreography& moves, const Phrase& phrase, const Timing& timing, float lunge)
{
    constexpr float k_step = 0.2F; // metres; shorter distances need no hop
    const Pose hit = moves.beats.back().pose;
    const float blow = moves.End();
    const auto [from, by] = WayBackOf(timing);
    const Pose after = phrase.after.empty() ? FollowThrough(hit) : FindPose(phrase.after);
    const auto held = static_cast<float>(from);
    moves.Add(
        blow + std::clamp((held - blow) * 0.4F, 3.0F, 7.0F), after, IsInTheAir(hit) ? Easing::Strike : Easing::Even);
    moves.Hold(held, 1.4F);
    const auto back = static_cast<float>(by);
    if (lunge > k_step)
        moves.Add((held + back) / 2, Back("HopBack", hit));
    Recover(moves, hit, back, static_cast<float>(timing.End()));
}

// Moves the whole fighter ahead into the blow, and back afterwards.
void Lunge(Choreography& moves, const Timing& timing, float start, float length)
{
    const auto blow = static_cast<float>(timing.blow);
    const auto [from, by] = WayBackOf(timing);
    for (Beat& beat : moves.beats)
    {
        const float there = std::clamp((beat.tick - start) / (blow - start), 0.0F, 1.0F);
        const float still =
            std::clamp((static_cast<float>(by) - beat.tick) / static_cast<float>(by - from), 0.0F, 1.0F);
        beat.pose = Moved(beat.pose, {0, 0, length * there * still});
    }
}

// A state that only winds up for the next one.
Choreography Prepare(const Phrase& phrase, float end)
{
    Choreography moves;
    moves.Add(0, "Guard");
    moves.Add(std::min(end * 0.4F, 10.0F), Words(phrase.wind).front(), Easing::Spring);
    moves.Gather(end);
    return moves;
}

} // namespace

bool IsOfCard(std::string_view state) { return PhraseOf(state) != nullptr; }

WayBack WayBackOf(const Timing& timing)
{
    const int left = timing.End() - timing.blow;
    const int from = timing.blow + std::clamp(left * 2 / 5, 5, 20);
    return {from, from + std::clamp(left / 3, 4, 12)};
}

std::optional<Choreography> PlayCard(const Timing& timing)
{
    const Phrase* phrase = PhraseOf(timing.id);
    if (!phrase)
        return std::nullopt;
    if (timing.blow == 0)
        return Prepare(*phrase, static_cast<float>(timing.duration));

    const Pose hit = FindPose(phrase->blow);
    Choreography moves;
    moves.Add(0, Back(phrase->from, hit));
    const bool isShot = phrase->blow.starts_with("Release") || phrase->blow.starts_with("Loose");
    Tap(moves, *phrase, timing, isShot);
    const auto blow = static_cast<float>(isShot ? timing.ReleaseTick(timing.blow) : timing.blow);
    const float strike = blow - StrikeOf(*phrase, timing, blow - moves.End());
    const float leap = phrase->leap.empty() ? strike : LeapStart(timing, moves.End(), blow);
    if (!phrase->wind.empty())
        moves.WindUp(phrase->wind, leap);
    if (!phrase->leap.empty())
    {
        constexpr float k_short = 4; // ticks; too few to slow down into the pose and hold it without a jerk
        if (strike - leap < k_short)
            moves.Add(strike, phrase->leap, Easing::Fly);
        else
            moves.Add(leap + (strike - leap) * 0.7F, phrase->leap, Easing::Arrive);
        moves.Hold(strike, -0.6F);
    }
    Strike(moves, *phrase, blow);
    const float lunge = isShot ? 0 : LungeOf(hit, timing);
    ComeBack(moves, *phrase, timing, lunge);
    Lunge(moves, timing, leap, lunge);
    return moves;
}

} // namespace Art
