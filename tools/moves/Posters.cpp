#include "platform/base/File.h"
#include "tools/fighters/Clips.h"
#include "tools/fighters/Fighters.h"
#include "tools/fighters/Poses.h"
#include "tools/moves/Sheets.h"
#include "tools/moves/Studio.h"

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
    Vector2 aside;          // of the face, where the picture's middle lies; x to the left as we see it
    float distance = 1.75F; // the nearer, the larger the fist
    float fieldOfView = 34;
};

// Each comes at the viewer in a way of its own, and looks to the left.
constexpr Poster k_posters[] = {
    {"Ember", "Cross", 194, {0.2F, -0.12F}, 1.75F, 37}, {"Anvil", "Smash", 192, {0.16F, -0.06F}, 1.75F, 42},
    {"Heron", "~SmashWind", 198, {0.1F, -0.18F}},       {"Lantern", "~Draw", 193, {0.17F, -0.22F}},
    {"Thorn", "~CrossWind", 195, {0.06F, -0.2F}},
};

// What differs before black and white lets the ground through.
Pixels CutOut(const Pixels& onBlack, const Pixels& onWhite)
{
    Pixels result = onBlack;
    for (std::size_t i = 0; i < result.rgba.size(); i += 4)
    {
        int seenThrough = 0;
        for (std::size_t channel = 0; channel < 3; channel++)
            seenThrough = std::max(seenThrough, onWhite.rgba[i + channel] - onBlack.rgba[i + channel]);
        const int alpha = std::clamp(255 - seenThrough, 0, 255);
        for (std::size_t channel = 0; channel < 3; channel++)
            result.rgba[i + channel] = static_cast<std::uint8_t>(
                alpha == 0 ? 0 : std::min(255, (onBlack.rgba[i + channel] * 255 + alpha / 2) / alpha));
        result.rgba[i + 3] = static_cast<std::uint8_t>(alpha);
    }
    return result;
}

} // namespace

void MakePosters(const Options& options, const std::string& folder)
{
    for (const auto& [name, make] : Art::AllFighters())
    {
        const auto poster = std::ranges::find(k_posters, name, &Poster::fighter);
        if (!options.Wants(name) || poster == std::end(k_posters))
            continue;
        const auto model = FigureModel::FromGlb(WriteGlb(make()), name);
        Studio studio(k_size, k_size);
        Figure& figure = studio.Add(model);
        const Art::Bender bender(model->skeleton);
        bender.ClipOf(Art::FindPose(poster->pose))->Sample(model->skeleton, 0, figure.posture);
        figure.Show();
        const float angle = poster->angle * 0.0174533F;
        const Vector3 away{std::sin(angle), -0.05F, -std::cos(angle)};
        const Vector3 middle = figure.Place(model->skeleton.Find(Joint::LeftBrow)).origin +
                               Vector3{away.z * poster->aside.x, poster->aside.y, -away.x * poster->aside.x};
        studio.Look(middle + away * poster->distance, middle, poster->fieldOfView);
        studio.Plain({0, 0, 0, 1});
        const Pixels onBlack = studio.Shoot();
        studio.Plain({1, 1, 1, 1});
        const std::string path = folder + "/" + name + ".png";
        WriteFile(path, EncodePng(CutOut(onBlack, studio.Shoot())));
        std::printf("%s\n", path.c_str());
    }
}
