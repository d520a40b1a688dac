#include "fighters/Fighters.h"
#include "fighters/Poses.h"
#include "platform/base/File.h"
#include "tools/moves/Cast.h"
#include "tools/moves/Sheets.h"
#include "views/battle/SecondColors.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

using namespace Platform;

namespace
{

constexpr int k_size = 768;

struct Poster
{
    std::string_view fighter;
    std::string_view pose;
    float angle;            // degrees around the fighter; 180 is in front
    Vector2 aside;          // metres from the face to the picture's centre; x is to the left in the picture
    float distance = 1.75F; // metres from the camera; the nearer, the larger the fist
    float fieldOfView = 34;
};

// Each fighter attacks the viewer in his own way, and looks to the left.
constexpr Poster k_posters[] = {
    {"Ember", "Cross", 194, {0.2F, -0.12F}, 1.75F, 37},       {"Anvil", "Smash", 192, {0.16F, -0.06F}, 1.75F, 42},
    {"Heron", "~SmashWind", 198, {0.06F, -0.16F}, 1.75F, 37}, {"Lantern", "~Draw", 193, {0.17F, -0.22F}},
    {"Thorn", "~CrossWind", 195, {0.16F, -0.14F}, 1.75F, 42},
};

} // namespace

void MakePosters(const Options& options, const std::string& folder)
{
    for (const auto& [name, make] : Art::AllFighters())
    {
        const auto poster = std::ranges::find(k_posters, name, &Poster::fighter);
        if (!options.Wants(name) || poster == std::end(k_posters))
            continue;
        Studio studio(k_size, k_size);
        Figure& figure = AddFighter(studio, name, Art::FindPose(poster->pose));
        const float angle = poster->angle * 0.0174533F;
        const Vector3 away{std::sin(angle), -0.05F, -std::cos(angle)};
        const Vector3 middle = figure.Place(figure.GetModel()->skeleton.Find(Joint::LeftBrow)).origin +
                               Vector3{away.z * poster->aside.x, poster->aside.y, -away.x * poster->aside.x};
        studio.Look(middle + away * poster->distance, middle, poster->fieldOfView);
        const auto take = [&](const std::string& ending) {
            const std::string path = folder + "/" + name + ending + ".png";
            WriteFile(path, EncodePng(studio.CutOut()));
            std::printf("%s\n", path.c_str());
        };
        take("");
        ZUB::WearSecondColors(figure);
        take("Twin");
    }
}
