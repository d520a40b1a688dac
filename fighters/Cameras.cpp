#include "fighters/Cameras.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <numbers>
#include <string_view>

namespace Art
{

using namespace Platform;

namespace
{

using Json = nlohmann::ordered_json;

// How much of the fighter fills the picture.
enum class Shot
{
    Bust, // head and hands
    Whole // from head to foot
};

// How a card is filmed: its super's first moment, and what follows between the two fighters.
struct Film
{
    std::string_view card; // all states whose names begin with it
    Shot shot = Shot::Bust;
    Vector2 from;          // degrees: below the fighter's eyes, and to the side of where he looks
    std::string_view duel; // a camera in content/entities/cameras
};

constexpr Film k_films[]{
    {"AxeKick", Shot::Whole, {-14, 32}, "SuperLow"},      {"BackstepShot", Shot::Bust, {-4, 44}, "SuperWide"},
    {"ChargeShot", Shot::Bust, {-8, -22}, "SuperWide"},   {"DynamicEntry", Shot::Whole, {-12, 24}, "SuperLow"},
    {"EnergyBall", Shot::Bust, {-8, -32}, "SuperWide"},   {"Flurry", Shot::Bust, {-4, 18}, "SuperNear"},
    {"GroundPound", Shot::Whole, {-14, 24}, "SuperLow"},  {"JumpSlash", Shot::Whole, {-12, 28}, "SuperLow"},
    {"LungePunch", Shot::Bust, {-6, 26}, "SuperNear"},    {"PowerSmash", Shot::Bust, {-10, 20}, "SuperNear"},
    {"ShieldBash", Shot::Bust, {-4, 44}, "SuperNear"},    {"SpinKick", Shot::Whole, {-10, 30}, "SuperLow"},
    {"SpreadShot", Shot::Bust, {-4, 44}, "SuperWide"},    {"Thrust", Shot::Bust, {-4, 28}, "SuperNear"},
    {"UppercutSlash", Shot::Whole, {-8, 28}, "SuperLow"}, {"VolleyShot", Shot::Bust, {-14, 30}, "SuperWide"},
};

const Film& FilmOf(std::string_view state)
{
    static constexpr Film k_usual{"", Shot::Bust, {-4, 20}, "SuperNear"};
    const auto* film = std::ranges::find_if(k_films, [&](const Film& known) { return state.starts_with(known.card); });
    return film == std::end(k_films) ? k_usual : *film;
}

// Of the fighter until a tick of a clip, all that shall be seen.
std::vector<Vector3> Outline(const FigureClip& clip, const Skeleton& body, Shot shot, int end)
{
    std::vector<Vector3> points;
    Posture posture(body.Size());
    std::vector<Matrix> bones(body.Size());
    for (int tick = 0; tick <= end; tick += 3)
    {
        clip.Sample(body, static_cast<float>(tick) / 60, posture);
        ToFigure(body, posture, bones);
        const auto add = [&](Joint joint, float size) {
            const Vector3 place = bones[static_cast<std::size_t>(body.Find(joint))].origin;
            for (const Vector3& way : {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}})
                points.push_back(place + way * size);
        };
        add(Joint::Head, 0.28F);
        add(Joint::Chest, 0.2F);
        for (const Joint hand : {Joint::LeftHand, Joint::RightHand})
            add(hand, 0.17F);
        if (shot == Shot::Whole)
            for (const Joint foot : {Joint::LeftFoot, Joint::RightFoot})
                add(foot, 0.12F);
    }
    return points;
}

// As near as possible, and nothing beyond the part of the picture that the fight's HUD leaves free.
Vector3 Fit(const std::vector<Vector3>& points, const Quaternion& rotation, float fieldOfView)
{
    constexpr float k_aspect = 9.0F / 16;
    constexpr float k_side = 0.88F;
    constexpr float k_top = 0.62F;
    constexpr float k_bottom = 0.5F;
    const float height = std::tan(fieldOfView * std::numbers::pi_v<float> / 360);
    const auto turned = [back = rotation.Inverse()](Vector3 point) { return back * point; };
    // Between two planes through the camera, each as steep as it says: the camera's place across them by its depth.
    struct Slot
    {
        float low, high;                                      // how steep
        float least = std::numeric_limits<float>::infinity(); // of the points, along the planes
        float most = -std::numeric_limits<float>::infinity();

        void Add(float across, float depth)
        {
            least = std::min(least, across + low * depth);
            most = std::max(most, across - high * depth);
        }
        float Depth() const { return (least - most) / (low + high); }
        float Middle(float depth) const { return (least - low * depth + most + high * depth) / 2; }
    };
    Slot sideways{k_side * height * k_aspect, k_side * height * k_aspect};
    Slot upwards{k_bottom * height, k_top * height};
    for (const Vector3& point : points)
    {
        const Vector3 seen = turned(point);
        sideways.Add(seen.x, seen.z);
        upwards.Add(seen.y, seen.z);
    }
    const float depth = std::min(sideways.Depth(), upwards.Depth());
    return rotation * Vector3{sideways.Middle(depth), upwards.Middle(depth), depth};
}

double Rounded(float number) { return std::round(static_cast<double>(number) * 100) / 100; }

// Puts a camera before the fighter.
void AddPortrait(Json& steps, const NamedClip& clip, const Skeleton& body, Shot shot, Vector2 from, int duration)
{
    constexpr float k_fieldOfView = 34; // as SuperCloseUp has it
    constexpr float k_ground = 0.2F;
    const auto outline = Outline(*clip.clip, body, shot, duration);
    Vector3 degrees{from.x, 180 + from.y, 0};
    const auto fit = [&] { return Fit(outline, Quaternion::FromDegrees(degrees), k_fieldOfView); };
    Vector3 place = fit();
    for (; place.y < k_ground && degrees.x < 0; place = fit())
        ++degrees.x;
    Json step{{"class", "VirtualCameraAttachmentStep"}, {"elementData", "SuperCloseUp"}};
    step["intervals"] = Json::array({{0, duration}});
    step["parentAndPoseSource"] = {
        {"pose",
         {{"position", {Rounded(place.x), Rounded(place.y), Rounded(place.z)}},
          {"degrees", {Rounded(degrees.x), Rounded(degrees.y), 0}}}}};
    steps.push_back(std::move(step));
}

} // namespace

// A super is seen as in a film: first the fighter alone, then both, until one of them flies out of the picture.
void AddCameras(Json& steps, const Timing& timing, const NamedClip& clip, const Skeleton& body)
{
    constexpr int k_shortest = 12; // ticks
    constexpr int k_afterBlow = 5;
    constexpr int k_flight = 6; // of what is shot, until it hits
    const Film& film = FilmOf(timing.id);
    const bool isFar = film.duel == "SuperWide";
    const auto addDuel = [&](int start, int duration) {
        Json step{{"class", "VirtualCameraAttachmentStep"}, {"elementData", film.duel}};
        if (start + duration > 0)
            step["intervals"] = Json::array({{start, duration}});
        steps.push_back(std::move(step));
    };
    const auto addPortrait = [&](int duration) { AddPortrait(steps, clip, body, film.shot, film.from, duration); };
    if (timing.kind == "SuperStrikeState" || timing.kind == "SuperSpawnerState" || timing.kind == "SuperStartupState")
        addPortrait(std::max(timing.superTime, k_shortest) + 1);
    else if (timing.kind == "CinematicPreState" && isFar)
        addPortrait(timing.duration);
    else if (timing.kind == "CinematicPreState")
        addDuel(0, 0);
    else if (timing.kind == "CinematicLinkerState" || timing.kind == "CinematicFinisherState")
    {
        // From afar both are small: until he shoots, the fighter is seen alone.
        const int firstHit = timing.taps.empty() ? timing.blow : timing.taps.front();
        const int alone = isFar && firstHit - k_flight >= k_shortest ? firstHit - k_flight : 0;
        if (alone > 0)
            addPortrait(alone);
        addDuel(alone, timing.kind == "CinematicFinisherState" ? timing.blow + k_afterBlow - alone : 0);
    }
}

} // namespace Art
