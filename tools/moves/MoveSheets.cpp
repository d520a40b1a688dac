#include "fighters/Clips.h"
#include "fighters/Reactions.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/scene/Turning.h"
#include "platform/text/Text.h"
#include "tools/battle/BattlePicture.h"
#include "tools/moves/Rehearsal.h"
#include "tools/moves/Sheets.h"
#include "tools/moves/Studio.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>

using namespace Platform;
using Art::Timing;

namespace
{

constexpr int k_width = 300;
constexpr int k_height = 250;
constexpr int k_columns = 8;
constexpr int k_moments = 2 * k_columns;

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

// What a state is like from its first tick on: as long as it lasts, and a moment of what follows.
struct Take
{
    Rehearsal::Scene scene;
    int steps = 0;
    int contact = 0; // when it lands; 0 for never
};

Take Rehearse(Rehearsal& rehearsal, const Timing& timing, const Rehearsal::Scene& scene)
{
    constexpr int k_longest = 240;
    Take take{scene};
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

// From as far away as it reaches.
Take Plan(Rehearsal& rehearsal, const Timing& timing, bool isNear)
{
    Rehearsal::Scene scene{timing.id, IsReaction(timing), Art::IsFromBehind(timing.id)};
    scene.phase = PhaseOf(timing);
    if (scene.isReaction)
    {
        scene.distance = 1.3F;
        scene.pushback = timing.kind == "KnockdownState" ? 2.6F : timing.kind == "GetUpState" ? 0 : 0.62F;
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

// Most of them where most happens: around the blow.
std::vector<int> Moments(const Take& take)
{
    std::vector<int> steps;
    const int before = take.contact > 0 ? k_moments / 2 - 1 : 0;
    for (int i = 0; i < before; i++)
        steps.push_back(std::max(1 + (take.contact - 2) * (i + 1) / before, 1));
    if (take.contact > 0)
        steps.push_back(take.contact + 1); // by then, the other one shows it
    const int start = steps.empty() ? 0 : steps.back();
    const int rest = k_moments - static_cast<int>(steps.size());
    for (int i = 1; i <= rest; i++)
    {
        const float share = std::pow(static_cast<float>(i) / static_cast<float>(rest), 1.3F);
        steps.push_back(start + std::max(static_cast<int>(share * static_cast<float>(take.steps - start)), i));
    }
    return steps;
}

Pixels FromTheSide(const Rehearsal& rehearsal, BattlePicture& picture, SceneObject& floor)
{
    const auto place = [&](int i) {
        const ZUB::Float2 at = rehearsal.Battler(i).position.value;
        return Vector3{at.x, 0, at.y};
    };
    const Vector3 way = place(1) - place(0);
    const Vector3 along = Unit(way);
    const Vector3 aside = Cross({0, 1, 0}, along);
    const Vector3 middle = place(0) + along * std::min(Length(way) / 2, 2.0F) + Vector3{0, 0.95F, 0};
    floor.SetLocalPosition({2 * std::round(middle.x / 2), 0, 2 * std::round(middle.z / 2)});
    return picture.Shoot(
        middle + aside * (3.8F + std::clamp(Length(way), 1.4F, 4.4F) * 1.4F) + Vector3{0, 0.35F, 0}, middle, 30);
}

void ShootTake(
    const Take& take, Rehearsal& rehearsal, BattlePicture& picture, SceneObject& floor, Text& label, Sheet& sheet)
{
    rehearsal.Begin(take.scene);
    int step = 0;
    int cell = 0;
    for (const int moment : Moments(take))
    {
        for (; step < moment; step++)
            rehearsal.Step();
        const auto& fighter = rehearsal.Battler(0);
        label.SetText(
            (cell == 0 || rehearsal.StateOf(0) != take.scene.state ? rehearsal.StateOf(0) + " " : "") +
            std::to_string(fighter.state.currentTick) + (fighter.paused.ticks > 0 ? " held" : ""));
        sheet.Put(FromTheSide(rehearsal, picture, floor), cell % k_columns, cell / k_columns);
        cell++;
    }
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

void ShowMoves(const Options& options, const std::string& folder)
{
    std::vector<Timing> wanted = Art::ReadTimings("content/battle");
    std::erase_if(wanted, [&](const Timing& timing) { return !options.Wants(timing.id); });
    if (wanted.empty())
        throw std::runtime_error("No move begins with that name. Without names, all are shown.");

    // The usual one first, which most states are shown with.
    std::vector<std::string> moveSets = Names("content/battle/movesets");
    if (!options.moveSet.empty())
        std::ranges::stable_partition(moveSets, [&](const std::string& set) { return set == options.moveSet; });
    for (const std::string& moveSet : moveSets)
    {
        Rehearsal rehearsal(moveSet, Names("content/battle/cards"));
        std::vector<Timing> known;
        std::erase_if(wanted, [&](const Timing& timing) {
            const bool isKnown = rehearsal.Knows(timing.id);
            if (isKnown)
                known.push_back(timing);
            return isKnown;
        });
        if (known.empty())
            continue;
        std::vector<Take> takes;
        for (const Timing& timing : known)
            takes.push_back(Plan(rehearsal, timing, options.isNear));

        BattlePicture picture(rehearsal.frames, rehearsal.assets, rehearsal, {options.fighter, options.other}, nullptr);
        const Vector2 size = Vector2{k_width, k_height} * static_cast<float>(options.scale);
        SetScreen({.size = size, .safeArea = {{}, size}});
        SceneObject& floor = AddPlainStage(picture.GetScene());
        for (const auto& object : picture.GetScene().Objects())
            if (auto* camera = object->FindBelow<Camera>())
                camera->SetBackground(ZUB::Palette::Hex(0x8C2F6B));
        Text& label = AddLabel(picture.GetScene(), size.x);
        for (const Take& take : takes)
        {
            Sheet sheet(k_width * options.scale, k_height * options.scale);
            ShootTake(take, rehearsal, picture, floor, label, sheet);
            const std::string path = folder + "/" + take.scene.state + ".png";
            sheet.Save(path);
            std::printf("%s\n", path.c_str());
        }
    }
    for (const Timing& timing : wanted)
        std::printf("%s belongs to no move set and to no card\n", timing.id.c_str());
}
