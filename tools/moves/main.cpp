// Contact sheets of fighters' moves, as the simulation plays them: ./run moves [NAME…] [--help]
#include "platform/base/File.h"
#include "tools/fighters/Clips.h"
#include "tools/fighters/Fighters.h"
#include "tools/fighters/Poses.h"
#include "tools/fighters/Things.h"
#include "tools/moves/Recorder.h"
#include "tools/moves/Studio.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <set>

using namespace Platform;

namespace
{

constexpr const char* k_help = R"(./run moves [NAME…]
  Writes a sheet for each move into build/moves: what a name begins, such as a card (AxeKick), a move set's word
  (Default) or a reaction (Stagger). Without names, all. From above: the moment from the side, from behind the fighter
  and from behind the other one.

  --strip     every second tick of the clips, without a battle
  --poses     the poses that carry the clips
  --models    the fighters and their things, from near; with --pose NAME, in that pose
  --fighter NAME, --against NAME   who plays
)";

struct Options
{
    std::vector<std::string> names;
    std::string mode;
    std::string fighter = "Ember";
    std::string other = "Anvil";
    std::string pose = "Guard";
};

const std::string k_folder = "build/moves/";

std::shared_ptr<const FigureModel> Model(const std::string& name)
{
    for (const auto& [known, make] : Art::AllFighters())
        if (known == name)
            return FigureModel::FromGlb(WriteGlb(make()), name);
    throw std::runtime_error("There is no fighter \"" + name + "\".");
}

bool IsWanted(const Options& options, std::string_view name)
{
    return options.names.empty() ||
           std::ranges::any_of(options.names, [&](const std::string& wanted) { return name.starts_with(wanted); });
}

Vector3 Around(float degrees, float height)
{
    const float angle = degrees * 0.0174533F;
    return {std::sin(angle), height, -std::cos(angle)};
}

void ShowModels(const Options& options)
{
    const Art::Bender bender(Model("Ember")->skeleton);
    Sheet sheet(360, 480);
    int row = 0;
    for (const auto& [name, make] : Art::AllFighters())
    {
        if (!IsWanted(options, name))
            continue;
        const auto model = Model(name);
        Studio studio(360, 480);
        Figure& figure = studio.Add(model);
        bender.ClipOf(Art::FindPose(options.pose))->Sample(model->skeleton, 0, figure.posture);
        figure.Show();
        const Vector3 eyes = figure.Place(model->skeleton.Find(Joint::LeftBrow)).origin;
        int column = 0;
        for (const float angle : {180.0F, 130.0F, 75.0F, 15.0F})
        {
            studio.Look(Vector3{0, 1, 0} + Around(angle, 0.12F) * 4.2F, {0, 1, 0});
            sheet.Put(
                studio.Shoot(column == 0 ? name + ", " + std::to_string(model->mesh->Triangles()) : ""), column, row);
            studio.Look(eyes + Around(angle, 0.05F) * 1.7F, eyes, 26);
            sheet.Put(studio.Shoot(), column++, row + 1);
        }
        row += 2;
    }
    for (const auto& [name, thing] : Art::MakeThings())
    {
        if (!IsWanted(options, name))
            continue;
        const auto model = FigureModel::FromGlb(WriteGlb(thing), name);
        Studio studio(360, 480);
        studio.Add(model).Object().SetLocalPosition({0, 0.8F, 0});
        int column = 0;
        for (const float angle : {180.0F, 130.0F, 75.0F, 15.0F})
        {
            studio.Look(Vector3{0, 0.9F, 0.2F} + Around(angle, 0.5F) * 2.2F, {0, 0.9F, 0.2F});
            sheet.Put(
                studio.Shoot(column == 0 ? name + ", " + std::to_string(model->mesh->Triangles()) : ""), column, row);
            column++;
        }
        row++;
    }
    sheet.Save(k_folder + "models.png");
}

void ShowPoses(const Options& options)
{
    const auto model = Model(options.fighter);
    const Art::Bender bender(Model("Ember")->skeleton);
    Studio studio(200, 250);
    Figure& figure = studio.Add(model);
    Sheet sheet(200, 250);
    int count = 0;
    for (const auto& [name, pose] : Art::AllPoses())
    {
        if (!IsWanted(options, name))
            continue;
        bender.ClipOf(pose)->Sample(model->skeleton, 0, figure.posture);
        figure.Show();
        int column = count % 4 * 2;
        for (const float angle : {83.0F, 20.0F})
        {
            studio.Look(Vector3{0, 1, 0.15F} + Around(angle, 0.2F) * 4.6F, {0, 1, 0.15F}, 30);
            sheet.Put(studio.Shoot(column % 2 == 0 ? std::string(name) : ""), column++, count / 4);
        }
        count++;
    }
    sheet.Save(k_folder + "poses.png");
}

void ShowStrips(const Options& options, const std::vector<Art::NamedClip>& clips)
{
    const auto model = Model(options.fighter);
    Studio studio(160, 200);
    Figure& figure = studio.Add(model);
    Sheet sheet(160, 200);
    int row = 0;
    for (const auto& [name, clip, isLooping] : clips)
    {
        if (!IsWanted(options, name))
            continue;
        const int step = std::max(2, static_cast<int>(clip->Moments()) / 16);
        for (int tick = 0; tick < static_cast<int>(clip->Moments()) && tick / step < 16; tick += step)
        {
            clip->Sample(model->skeleton, static_cast<float>(tick) / 60, figure.posture);
            figure.Show();
            studio.Look(Vector3{0, 1, 0.1F} + Around(65, 0.2F) * 4.8F, {0, 1, 0.1F}, 30);
            sheet.Put(studio.Shoot((tick == 0 ? name + " " : "") + std::to_string(tick)), tick / step, row);
        }
        row++;
    }
    sheet.Save(k_folder + "strip.png");
}

// The moments that tell a blow: wound up, about to land, landed, after it, on the way back.
std::vector<int> Moments(const Art::Timing& timing, const Take& take)
{
    const int last =
        std::min(take.frames.back().fighters[static_cast<std::size_t>(take.fighter)].tick, timing.duration);
    std::vector<int> ticks;
    if (timing.blow > 0)
        ticks = {timing.blow / 2, timing.blow - 2, timing.blow, timing.blow + 3, (timing.blow + last) / 2, last};
    else
        for (int i = 0; i < 6; i++)
            ticks.push_back(last * i / 5);
    return ticks;
}

void ShowMoves(
    const Options& options, const std::vector<Art::Timing>& timings, const std::vector<Art::NamedClip>& clips)
{
    std::vector<std::string> states;
    for (const Art::Timing& timing : timings)
        if (IsWanted(options, timing.id))
            states.push_back(timing.id);
    if (states.empty())
        throw std::runtime_error("No move begins with that name. ./run moves without names shows all.");
    const std::map<std::string, Take> takes = Record(states);

    constexpr int k_width = 300;
    constexpr int k_height = 260;
    Studio studio(k_width, k_height);
    const std::array<Figure*, 2> figures{&studio.Add(Model(options.fighter)), &studio.Add(Model(options.other))};
    for (const Art::Timing& timing : timings)
    {
        const auto found = takes.find(timing.id);
        if (std::ranges::find(states, timing.id) == states.end())
            continue;
        if (found == takes.end())
        {
            std::printf("%-28s never happened\n", timing.id.c_str());
            continue;
        }
        const Take& take = found->second;
        Sheet sheet(k_width, k_height);
        int column = 0;
        for (const int tick : Moments(timing, take))
        {
            const auto own = static_cast<std::size_t>(take.fighter);
            // Of a moment that is held, the last frame: the other one has been struck by then.
            const Frame* frame = &take.frames.front();
            for (const Frame& other : take.frames)
                if (other.fighters[own].tick <= tick)
                    frame = &other;
            std::array<Vector3, 2> places;
            for (std::size_t i = 0; i < 2; i++)
            {
                const Frame::Fighter& fighter = frame->fighters[i == 0 ? own : 1 - own];
                const auto clip = std::ranges::find(clips, fighter.state, &Art::NamedClip::name);
                Figure& figure = *figures[i];
                if (clip != clips.end())
                {
                    float seconds = static_cast<float>(fighter.tick) / 60;
                    if (clip->isLooping)
                        seconds = std::fmod(seconds, clip->clip->Duration());
                    clip->clip->Sample(figure.GetModel()->skeleton, seconds, figure.posture);
                }
                const Vector2 start = frame->fighters[own].place; // the floor is small
                places[i] = {fighter.place.x - start.x, 0, fighter.place.y - start.y};
                figure.Object().SetLocalPosition(places[i]);
                figure.Object().SetLocalRotation(Looking({fighter.direction.x, 0, fighter.direction.y}));
                figure.Show();
            }
            const Vector3 way = places[1] - places[0];
            const Vector3 along = Unit(way);
            const Vector3 aside = Cross({0, 1, 0}, along);
            const Vector3 middle = places[0] + along * std::min(Length(way) / 2, 0.9F) + Vector3{0, 1, 0};
            studio.Look(middle + aside * 5.4F + Vector3{0, 0.5F, 0}, middle, 30);
            const std::string held = frame->fighters[own].isHeld ? " held" : "";
            sheet.Put(studio.Shoot((column == 0 ? timing.id + " " : "") + std::to_string(tick) + held), column, 0);
            studio.Look(places[0] - along * 2.7F + aside * 1.1F + Vector3{0, 2, 0}, middle, 42);
            sheet.Put(studio.Shoot(), column, 1);
            studio.Look(places[1] + along * 2.7F - aside * 1.1F + Vector3{0, 2, 0}, middle, 42);
            sheet.Put(studio.Shoot(), column++, 2);
        }
        sheet.Save(k_folder + timing.id + ".png");
        std::printf(
            "%sbuild/moves/%s.png%s\n", "", timing.id.c_str(), take.hits || timing.blow == 0 ? "" : "  (missed)");
    }
}

Options Parse(int count, char** values)
{
    Options options;
    for (int i = 1; i < count; i++)
    {
        const std::string value = values[i];
        if (value == "--fighter" && i + 1 < count)
            options.fighter = values[++i];
        else if (value == "--against" && i + 1 < count)
            options.other = values[++i];
        else if (value == "--pose" && i + 1 < count)
            options.pose = values[++i];
        else if (value.starts_with("--"))
            options.mode = value;
        else
            options.names.push_back(value);
    }
    return options;
}

} // namespace

int main(int count, char** values)
{
    try
    {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        const Options options = Parse(count, values);
        if (options.mode == "--models")
            ShowModels(options);
        else if (options.mode == "--poses")
            ShowPoses(options);
        else if (options.mode == "--strip" || options.mode.empty())
        {
            const std::vector<Art::Timing> timings = Art::ReadTimings("content/battle");
            const auto clips = Art::MakeClips(timings, Model("Ember")->skeleton);
            if (options.mode.empty())
                ShowMoves(options, timings, clips);
            else
                ShowStrips(options, clips);
        }
        else
        {
            std::fputs(k_help, options.mode == "--help" ? stdout : stderr);
            return options.mode == "--help" ? 0 : 2;
        }
        return 0;
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
