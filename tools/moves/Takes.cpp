#include "tools/moves/Takes.h"

#include "fighters/Clips.h"
#include "fighters/Reactions.h"
#include "tools/moves/Sheets.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <set>
#include <stdexcept>
#include <string_view>

using Art::Timing;

namespace
{

bool IsReaction(const Timing& timing)
{
    return timing.kind.ends_with("HitState") || timing.kind == "KnockdownState" || timing.kind == "GetUpState";
}

ZUB::TickType PhaseOf(const Timing& timing)
{
    if (timing.kind.starts_with("Super"))
        return ZUB::TickType::SuperActivation;
    return timing.kind.starts_with("Cinematic") && !IsReaction(timing) ? ZUB::TickType::SuperTime
                                                                       : ZUB::TickType::Normal;
}

Take Rehearse(Rehearsal& rehearsal, const Timing& timing, const Rehearsal::Scene& scene)
{
    constexpr int k_longest = 240;
    Take take{timing.id, scene};
    rehearsal.Begin(scene);
    for (int after = 0; take.steps < k_longest && after < 12; take.steps++)
    {
        rehearsal.Step();
        if (take.contact == 0 && rehearsal.IsHitting())
            take.contact = take.steps + 1;
        const bool isOver =
            rehearsal.StateOf(0) != timing.id || (timing.duration > 0 && rehearsal.Battler(0).state.currentTick > 100);
        after += isOver ? 1 : 0;
    }
    return take;
}

// Attacks are shown at the greatest distance at which they hit.
Take Plan(Rehearsal& rehearsal, const Timing& timing, bool isNear)
{
    Rehearsal::Scene scene{timing.id, IsReaction(timing), Art::IsFromBehind(timing.id)};
    scene.phase = PhaseOf(timing);
    if (scene.isReaction)
    {
        scene.distance = 1.3F;
        scene.pushback = timing.kind == "KnockdownState" ? 2.6F
                         : timing.kind == "GetUpState"   ? 0
                                                         : Art::UsualPushback(timing.id);
        scene.stun = 34;
        scene.pause = timing.kind == "GetUpState" ? 0 : 8;
        return Rehearse(rehearsal, timing, scene);
    }
    if (isNear)
        scene.distance = 0.9F;
    else if (timing.kind.ends_with("ChaseState"))
        scene.distance = 7;
    else if (timing.blow > 0)
        for (const float distance : {3.6F, 3.0F, 2.4F, 2.0F, 1.7F, 1.4F, 1.1F})
        {
            scene.distance = distance;
            if (const Take take = Rehearse(rehearsal, timing, scene); take.contact > 0)
                return take;
        }
    return Rehearse(rehearsal, timing, scene);
}

std::vector<std::string> Names(const std::string& folder)
{
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.is_directory() && entry.path().filename() != "shared")
            names.push_back(entry.path().filename());
    std::ranges::sort(names);
    return names;
}

} // namespace

std::string NameOfMoment(const Rehearsal& rehearsal, const Take& take)
{
    const ZUB::BattlerCoreState& fighter = rehearsal.Battler(0);
    const bool isOver = !take.scene.state.empty() && rehearsal.StateOf(0) != take.scene.state;
    return (isOver ? rehearsal.StateOf(0) + " " : "") + std::to_string(fighter.state.currentTick) +
           (fighter.paused.ticks > 0 ? " held" : "");
}

void ForEachMoveSet(
    const Options& options,
    const std::function<void(const std::string& moveSet, Rehearsal& rehearsal, const std::vector<Take>& takes)>& show)
{
    std::vector<Timing> wanted = Art::ReadTimings("content/battle");
    std::erase_if(wanted, [&](const Timing& timing) { return !options.Wants(timing.id); });
    // The wanted move set comes first, because a state is shown with the first set that has it.
    std::vector<std::string> moveSets = Names("content/battle/movesets");
    if (!options.moveSet.empty())
        std::ranges::stable_partition(moveSets, [&](const std::string& set) { return set == options.moveSet; });
    constexpr int k_victory = 200; // ticks that are shown of a victory
    std::set<std::string_view> shown;
    bool isAny = false;
    for (const std::string& moveSet : moveSets)
    {
        // With isInEachSet, the opponent uses the same set, because Knows() also finds the opponent's moves.
        Rehearsal rehearsal(moveSet, options.isInEachSet ? moveSet : "DefaultSet", Names("content/battle/cards"));
        std::vector<Take> takes;
        for (const Timing& timing : wanted)
            if (rehearsal.Knows(timing.id) && (shown.insert(timing.id).second || options.isInEachSet))
                takes.push_back(Plan(rehearsal, timing, options.isNear));
        if (const std::string victory = "Victory" + moveSet; options.Wants(victory))
            takes.push_back({victory, {}, k_victory});
        isAny |= !takes.empty();
        if (!takes.empty())
            show(moveSet, rehearsal, takes);
    }
    if (!isAny)
        throw std::runtime_error("No move begins with that name. Without names, all are shown.");
    for (const Timing& timing : wanted)
        if (!shown.contains(timing.id))
            std::printf("%s belongs to no move set and to no card\n", timing.id.c_str());
}
