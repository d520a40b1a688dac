#include "fighters/Portrait.h"

#include "platform/scene/Pose.h"
#include "platform/scene/Turning.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <limits>

namespace Art
{

using namespace Platform;

namespace
{

using Json = nlohmann::ordered_json;

// All that shall be seen of a fighter who goes through a state, and what he holds then.
class Outline
{
public:
    Outline(const NamedClip& clip, const Skeleton& body, const Held& held)
        : _clip(*clip.clip), _body(body), _held(held), _posture(body.Size()), _bones(body.Size())
    {}

    void Add(std::vector<Vector3>& points, int tick, bool isWhole, bool showsHeld)
    {
        Take(tick);
        const auto add = [&](Joint joint, float size) { AddBall(points, BoneOf(_body.Find(joint)).origin, size); };
        add(Joint::Head, 0.28F);
        add(Joint::Chest, 0.2F);
        for (const Joint hand : {Joint::LeftHand, Joint::RightHand})
            add(hand, 0.17F);
        if (isWhole)
            for (const Joint foot : {Joint::LeftFoot, Joint::RightFoot})
                add(foot, 0.12F);
        if (showsHeld && !_held.palm.empty())
            for (const Vector3 tip : _held.tips)
                points.push_back(BoneOf(_body.Find(_held.palm)).Point(tip));
    }

    // How much a camera there sees limbs and weapons instead of the face, and the face from behind.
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
        const auto add = [&](Vector3 from, Vector3 to, float width = 0) {
            for (const float along : {0.0F, 0.25F, 0.5F, 0.75F, 1.0F})
            {
                const Vector3 point = Mix(from, to, along) - camera;
                const float share = Dot(point, way) / Dot(way, way);
                if (share > 0 && share < 1)
                    hidden += std::max(1 - Length(point * (1 / share) - way) / (k_face + width), 0.0F);
            }
        };
        for (const auto& [elbow, hand] :
             {std::pair(Joint::LeftForearm, Joint::LeftHand), {Joint::RightForearm, Joint::RightHand}})
            add(place(elbow), Mix(place(elbow), place(hand), 1.4F));
        add(place(Joint::LeftShin), place(Joint::LeftFoot));
        add(place(Joint::RightShin), place(Joint::RightFoot));
        if (!_held.palm.empty())
            for (const Vector3 tip : _held.tips)
                add(BoneOf(_body.Find(_held.palm)).origin, BoneOf(_body.Find(_held.palm)).Point(tip), _held.width);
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
Platform::Pose Fit(const std::vector<Vector3>& points, Vector2 degrees, const PictureRoom& room)
{
    constexpr float k_fieldOfView = 34; // as SuperCloseUp has it
    constexpr float k_ground = 0.2F;
    for (;; ++degrees.x)
    {
        const Quaternion rotation = Quaternion::FromDegrees({degrees.x, degrees.y, 0});
        const Vector3 place = PlaceToSee(points, rotation, k_fieldOfView, room);
        if (place.y >= k_ground || degrees.x >= 0)
            return {place, rotation};
    }
}

} // namespace

void AddPortrait(Json& steps, const Portrait& portrait, const NamedClip& clip, const Skeleton& body, const Held& held)
{
    constexpr int k_interval = 3;     // ticks
    constexpr float k_step = 5;       // degrees
    constexpr float k_steepest = -16; // from below
    constexpr float k_flattest = -4;
    Outline fighter(clip, body, held);
    std::vector<Vector3> points;
    const int end = portrait.start + portrait.duration;
    for (int tick = portrait.start; tick <= end; tick += k_interval)
        fighter.Add(points, tick, portrait.isWhole, portrait.showsHeld);
    Platform::Pose best;
    float leastHidden = std::numeric_limits<float>::infinity();
    for (float side = portrait.from.y - portrait.leeway; side <= portrait.from.y + portrait.leeway; side += k_step)
        for (float below = k_steepest; below <= k_flattest; below += k_step)
        {
            const Platform::Pose pose = Fit(points, {below, 180 + side}, portrait.room);
            // Near, and not far from where he shall be seen from.
            float hidden = (std::abs(side - portrait.from.y) + std::abs(below - portrait.from.x)) / 60 +
                           Length(pose.position) / 10;
            for (int tick = portrait.start; tick <= end; tick += k_interval)
                hidden += std::pow(fighter.Hidden(tick, pose.position), 2.0F) * k_interval /
                          static_cast<float>(portrait.duration);
            if (hidden < leastHidden)
            {
                leastHidden = hidden;
                best = pose;
            }
        }
    const Vector3 place = best.position;
    const Vector3 degrees = best.rotation.ToDegrees();
    Json step{{"class", "VirtualCameraAttachmentStep"}, {"elementData", "SuperCloseUp"}};
    if (portrait.start > 0)
        step["elementSuffix"] = "From" + std::to_string(portrait.start);
    step["intervals"] = Json::array({{portrait.start, portrait.isLast ? 0 : portrait.duration}});
    step["parentAndPoseSource"] = {
        {"pose",
         {{"position", {Rounded(place.x), Rounded(place.y), Rounded(place.z)}},
          {"degrees", {Rounded(degrees.x), Rounded(degrees.y), 0}}}}};
    steps.push_back(std::move(step));
}

} // namespace Art
