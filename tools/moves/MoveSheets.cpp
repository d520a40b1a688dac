#include "fighters/Clips.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/scene/Turning.h"
#include "platform/text/Text.h"
#include "tools/battle/BattlePicture.h"
#include "tools/moves/Match.h"
#include "tools/moves/Sheets.h"
#include "tools/moves/Studio.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <optional>

using namespace Platform;

namespace
{

constexpr int k_mostMatches = 150;
constexpr int k_width = 300;
constexpr int k_height = 260;

// A state from its beginning until it was left.
struct Take
{
    int seed = 0;
    std::size_t fighter = 0; // whose state it is
    std::size_t firstTick = 0;
    bool hits = false;
    std::vector<Frame> frames;
};

// Cuts a match into takes, and keeps the better ones.
void Cut(
    int seed, const std::vector<Frame>& film, const std::vector<std::string>& states,
    std::map<std::string, Take>& takes)
{
    for (const std::size_t fighter : {0U, 1U})
    {
        const auto goesOn = [&](std::size_t i) {
            if (i == 0)
                return false;
            const Frame::Fighter& before = film[i - 1].fighters[fighter];
            const Frame::Fighter& now = film[i].fighters[fighter];
            return now.state == before.state && now.tick >= before.tick;
        };
        for (std::size_t i = 0; i < film.size(); i++)
        {
            const std::string& state = film[i].fighters[fighter].state;
            if (goesOn(i) || std::ranges::find(states, state) == states.end())
                continue;
            Take take{seed, fighter, i};
            for (std::size_t k = i; k < film.size() && (k == i || goesOn(k)); k++)
            {
                take.hits = take.hits || film[k].fighters[fighter].isHeld;
                take.frames.push_back(film[k]);
            }
            Take& known = takes[state];
            if (known.frames.empty() || (take.hits && !known.hits) ||
                (take.hits == known.hits && take.frames.size() > known.frames.size()))
                known = std::move(take);
        }
    }
}

std::map<std::string, Take> Record(const std::vector<std::string>& states)
{
    std::map<std::string, Take> takes;
    for (int seed = 0; seed < k_mostMatches && (seed < 3 || takes.size() < states.size()); seed++)
        Cut(seed, PlayMatch(seed, states), states, takes);
    return takes;
}

// The ticks that tell a blow: wound up, about to land, landed, after it, on the way back.
std::vector<int> Ticks(const Art::Timing& timing, const Take& take)
{
    const int last = std::min(take.frames.back().fighters[take.fighter].tick, timing.duration);
    if (timing.blow > 0)
        return {timing.blow / 2, timing.blow - 2, timing.blow, timing.blow + 3, (timing.blow + last) / 2, last};
    std::vector<int> ticks;
    for (int i = 0; i < 6; i++)
        ticks.push_back(last * i / 5);
    return ticks;
}

// Of a tick that is held, the second frame: the other one has been struck by then, and sparks fly.
std::size_t FrameAt(const Take& take, int tick)
{
    std::size_t found = 0;
    for (std::size_t i = 0; i < take.frames.size() && take.frames[i].fighters[take.fighter].tick <= tick; i++)
        if (take.frames[i].fighters[take.fighter].tick > take.frames[found].fighters[take.fighter].tick ||
            i <= found + 2)
            found = i;
    return found;
}

struct Moment
{
    std::string state;
    int column = 0;
    std::size_t fighter = 0;
    Frame frame;
};

void Shoot(const Moment& moment, BattlePicture& picture, Text& label, Sheet& sheet)
{
    const Frame::Fighter& own = moment.frame.fighters[moment.fighter];
    const auto place = [&](std::size_t i) {
        const Vector2 at = moment.frame.fighters[i].place;
        return Vector3{at.x, 0, at.y};
    };
    const Vector3 first = place(moment.fighter);
    const Vector3 way = place(1 - moment.fighter) - first;
    const Vector3 along = Unit(way);
    const Vector3 aside = Cross({0, 1, 0}, along);
    const Vector3 middle = first + along * std::min(Length(way) / 2, 0.9F) + Vector3{0, 1, 0};
    label.SetText(
        (moment.column == 0 ? moment.state + " " : "") + std::to_string(own.tick) + (own.isHeld ? " held" : ""));
    sheet.Put(picture.Shoot(middle + aside * 5.4F + Vector3{0, 0.5F, 0}, middle, 30), moment.column, 0);
    label.SetText("");
    sheet.Put(picture.Shoot(first - along * 2.7F + aside * 1.1F + Vector3{0, 2, 0}, middle, 42), moment.column, 1);
    sheet.Put(
        picture.Shoot(first + way + along * 2.7F - aside * 1.1F + Vector3{0, 2, 0}, middle, 42), moment.column, 2);
}

} // namespace

void ShowMoves(const Options& options, const std::string& folder)
{
    const std::vector<Art::Timing> timings = Art::ReadTimings("content/battle");
    std::vector<std::string> states;
    for (const Art::Timing& timing : timings)
        if (options.Wants(timing.id))
            states.push_back(timing.id);
    if (states.empty())
        throw std::runtime_error("No move begins with that name. Without names, all are shown.");
    const std::map<std::string, Take> takes = Record(states);

    std::map<int, std::multimap<std::size_t, Moment>> matches; // by seed and tick
    for (const Art::Timing& timing : timings)
    {
        const auto found = takes.find(timing.id);
        if (found == takes.end())
            continue;
        const Take& take = found->second;
        int column = 0;
        for (const int tick : Ticks(timing, take))
        {
            const std::size_t frame = FrameAt(take, tick);
            matches[take.seed].insert(
                {take.firstTick + frame, {timing.id, column++, take.fighter, take.frames[frame]}});
        }
    }
    std::map<std::string, Sheet> sheets;
    for (const auto& [seed, moments] : matches)
    {
        std::vector<std::size_t> ticks;
        for (const auto& [tick, moment] : moments)
            if (ticks.empty() || ticks.back() != tick)
                ticks.push_back(tick);
        Text* label = nullptr;
        ShowMatch(seed, states, {options.fighter, options.other}, ticks, [&](std::size_t tick, BattlePicture& picture) {
            if (!label)
            {
                SetScreen({.size = {k_width, k_height}, .safeArea = {{}, {k_width, k_height}}});
                auto& canvas = picture.GetScene().AddObject("Labels").Add<Canvas>();
                canvas.SetFillsScreen(true);
                label = &ZUB::AddText(
                    canvas, At({0, 1}, k_width, 24).Right(6).Down(4), {ZUB::Type::Face::Strong, 17, TextAlign::Start});
            }
            for (auto [moment, end] = moments.equal_range(tick); moment != end; ++moment)
                Shoot(
                    moment->second, picture, *label,
                    sheets.try_emplace(moment->second.state, k_width, k_height).first->second);
        });
    }
    for (const std::string& state : states)
    {
        const auto sheet = sheets.find(state);
        if (sheet == sheets.end())
        {
            std::printf("%s never happened\n", state.c_str());
            continue;
        }
        const std::string path = folder + "/" + state + ".png";
        sheet->second.Save(path);
        std::printf("%s\n", path.c_str());
    }
}
