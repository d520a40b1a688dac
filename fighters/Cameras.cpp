#include "fighters/Cameras.h"

#include "platform/cameras/Framing.h"
#include "platform/scene/Pose.h"
#include "platform/scene/Turning.h"

#include <nlohmann/json.hpp>

#include <algorithm>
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

// How whoever plays a card is seen alone.
struct Film
{
    std::string_view card; // all states whose names begin with it
    Shot shot = Shot::Bust;
    Vector2 from;        // degrees: below the fighter's eyes, and to the side of where he looks, where his face is free
    bool isAfar = false; // it hits from there
};

constexpr Film k_films[]{
    {"AxeKick", Shot::Whole, {-14, 32}},        {"BackstepShot", Shot::Bust, {-6, 44}, true},
    {"ChargeShot", Shot::Bust, {-8, 40}, true}, {"DynamicEntry", Shot::Whole, {-12, 24}},
    {"EnergyBall", Shot::Bust, {-8, 40}, true}, {"Flurry", Shot::Bust, {-6, 18}},
    {"GroundPound", Shot::Whole, {-14, 24}},    {"JumpSlash", Shot::Whole, {-12, 28}},
    {"LungePunch", Shot::Bust, {-6, 26}},       {"PowerSmash", Shot::Bust, {-10, 20}},
    {"ShieldBash", Shot::Bust, {-6, 44}},       {"SpinKick", Shot::Whole, {-10, 30}},
    {"SpreadShot", Shot::Bust, {-6, 44}, true}, {"Thrust", Shot::Bust, {-6, 28}},
    {"UppercutSlash", Shot::Whole, {-8, 28}},   {"VolleyShot", Shot::Bust, {-14, 30}, true},
};

const Film& FilmOf(std::string_view state)
{
    static constexpr Film k_usual{"", Shot::Bust, {-6, 20}};
    const auto* film = std::ranges::find_if(k_films, [&](const Film& known) { return state.starts_with(known.card); });
    return film == std::end(k_films) ? k_usual : *film;
}

void AddBall(std::vector<Vector3>& points, Vector3 middle, float size)
{
    for (const Vector3& way : {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}})
        points.push_back(middle + way * size);
}

// All that shall be seen of a fighter who goes through a state, and what he holds then.
class Outline
{
public:
    Outline(const NamedClip& clip, const Skeleton& body, const Held& held)
        : _clip(*clip.clip), _body(body), _held(held), _posture(body.Size()), _bones(body.Size())
    {}

    void Add(std::vector<Vector3>& points, int tick, Shot shot)
    {
        Take(tick);
        const auto add = [&](Joint joint, float size) { AddBall(points, BoneOf(_body.Find(joint)).origin, size); };
        add(Joint::Head, 0.28F);
        add(Joint::Chest, 0.2F);
        for (const Joint hand : {Joint::LeftHand, Joint::RightHand})
            add(hand, 0.17F);
        if (shot == Shot::Whole)
            for (const Joint foot : {Joint::LeftFoot, Joint::RightFoot})
                add(foot, 0.12F);
        if (!_held.palm.empty())
            for (const Vector3 tip : _held.tips)
                points.push_back(BoneOf(_body.Find(_held.palm)).Point(tip));
    }

    // How much a camera there sees arms and weapons instead of the face, and the face from behind.
    float Hidden(int tick, Vector3 camera)
    {
        constexpr float k_face = 0.3F; // metres, with an arm's half
        constexpr float k_profile = 0.2F;
        Take(tick);
        const auto place = [&](Joint joint) { return BoneOf(_body.Find(joint)).origin; };
        const Vector3 face = Mix(place(Joint::LeftEye), place(Joint::RightEye), 0.5F);
        const Vector3 way = face - camera;
        const Vector3 front = Cross(place(Joint::RightEye) - place(Joint::LeftEye), {0, 1, 0});
        float hidden = std::max(k_profile + Dot(Unit(way), Unit(front)), 0.0F) * 2;
        const auto add = [&](Vector3 from, Vector3 to) {
            for (const float along : {0.0F, 0.25F, 0.5F, 0.75F, 1.0F})
            {
                const Vector3 point = Mix(from, to, along) - camera;
                const float share = Dot(point, way) / Dot(way, way);
                if (share > 0 && share < 1)
                    hidden += std::max(1 - Length(point * (1 / share) - way) / k_face, 0.0F);
            }
        };
        for (const auto& [elbow, hand] :
             {std::pair(Joint::LeftForearm, Joint::LeftHand), {Joint::RightForearm, Joint::RightHand}})
            add(place(elbow), Mix(place(elbow), place(hand), 1.4F));
        if (!_held.palm.empty())
            for (const Vector3 tip : _held.tips)
                add(BoneOf(_body.Find(_held.palm)).origin, BoneOf(_body.Find(_held.palm)).Point(tip));
        return hidden;
    }

private:
    void Take(int tick)
    {
        _clip.Sample(_body, static_cast<float>(tick) / 60, _posture);
        ToFigure(_body, _posture, _bones);
    }
    const Matrix& BoneOf(int bone) const { return _bones[static_cast<std::size_t>(bone)]; }

    const FigureClip& _clip;
    const Skeleton& _body;
    const Held& _held;
    Posture _posture;
    std::vector<Matrix> _bones;
};

double Rounded(float number) { return std::round(static_cast<double>(number) * 100) / 100; }

// Relative to the fighter.
Platform::Pose Fit(const std::vector<Vector3>& points, Vector2 degrees)
{
    constexpr float k_fieldOfView = 34; // as these cameras have it
    constexpr float k_ground = 0.2F;
    for (;; ++degrees.x)
    {
        const Quaternion rotation = Quaternion::FromDegrees({degrees.x, degrees.y, 0});
        const Vector3 place = PlaceToSee(points, rotation, k_fieldOfView, {});
        if (place.y >= k_ground || degrees.x >= 0)
            return {place, rotation};
    }
}

// Shows him alone until that tick, from where his own arms leave his face free.
void AddPortrait(Json& steps, const Film& film, Outline&& fighter, int duration)
{
    constexpr int k_interval = 3; // ticks
    constexpr float k_step = 5;   // degrees
    std::vector<Vector3> points;
    for (int tick = 0; tick <= duration; tick += k_interval)
        fighter.Add(points, tick, film.shot);
    Platform::Pose best;
    float leastHidden = std::numeric_limits<float>::infinity();
    for (float side = -60; side <= 60; side += k_step)
        for (float below = -16; below <= -4; below += k_step)
        {
            const Platform::Pose pose = Fit(points, {below, 180 + side});
            // Better a little farther from where it would be best than for one moment without a face.
            float hidden =
                (std::abs(side - film.from.y) + std::abs(below - film.from.x)) / 60 + Length(pose.position) / 10;
            for (int tick = 0; tick <= duration; tick += k_interval)
                hidden +=
                    std::pow(fighter.Hidden(tick, pose.position), 2.0F) * k_interval / static_cast<float>(duration);
            if (hidden < leastHidden)
            {
                leastHidden = hidden;
                best = pose;
            }
        }
    const Vector3 place = best.position;
    const Vector3 degrees = best.rotation.ToDegrees();
    steps.push_back(
        {{"class", "VirtualCameraAttachmentStep"},
         {"elementData", "SuperCloseUp"},
         {"intervals", Json::array({{0, duration}})},
         {"parentAndPoseSource",
          {{"pose",
            {{"position", {Rounded(place.x), Rounded(place.y), Rounded(place.z)}},
             {"degrees", {Rounded(degrees.x), Rounded(degrees.y), 0}}}}}}});
}

} // namespace

void AddCameras(Json& steps, const Timing& timing, const NamedClip& clip, const Skeleton& body, const Held& held)
{
    constexpr int k_shortest = 12; // ticks
    constexpr int k_flight = 8;    // of what is shot, until it hits
    const Film& film = FilmOf(timing.id);
    int alone = 0;
    if (timing.kind == "SuperStrikeState" || timing.kind == "SuperSpawnerState" || timing.kind == "SuperStartupState")
        alone = std::max(timing.superTime, k_shortest) + 1;
    else if (film.isAfar && timing.kind == "CinematicPreState")
        alone = timing.duration;
    else if (film.isAfar && (timing.kind == "CinematicLinkerState" || timing.kind == "CinematicFinisherState"))
        alone = (timing.taps.empty() ? timing.blow : timing.taps.front()) - k_flight;
    if (alone >= k_shortest)
        AddPortrait(steps, film, Outline(clip, body, held), alone);
}

} // namespace Art
