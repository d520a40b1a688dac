#include "fighters/Portrait.h"

#include "fighters/Moment.h"
#include "fighters/RecipeText.h"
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

// Adds the points of the fighter that the picture has to show.
void AddOutline(std::vector<Vector3>& points, const Moment& moment, const Portrait& portrait, const Held& held)
{
    const auto add = [&](Joint joint, float size) { AddSphere(points, moment.PlaceOf(joint), size); };
    add(Joint::Head, 0.28F);
    add(Joint::Chest, 0.2F);
    for (const Joint hand : {Joint::LeftHand, Joint::RightHand})
        add(hand, 0.17F);
    if (portrait.isWhole)
        for (const Joint foot : {Joint::LeftFoot, Joint::RightFoot})
            add(foot, 0.12F);
    if (portrait.showsHeld && !held.palm.empty())
        for (const Vector3 tip : held.tips)
            points.push_back(moment.BoneOf(held.palm).Point(tip));
}

// How much limbs and weapons hide the face from a camera at this position, and how far the face is turned away from it.
float Hidden(const Moment& moment, const Held& held, Vector3 camera)
{
    constexpr float k_face = 0.3F; // metres from the line of sight within which limbs hide the face
    constexpr float k_profile = 0.2F;
    const auto place = [&](Joint joint) { return moment.PlaceOf(joint); };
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
    if (!held.palm.empty())
        for (const Vector3 tip : held.tips)
            add(moment.BoneOf(held.palm).origin, moment.BoneOf(held.palm).Point(tip), held.width);
    return hidden;
}

// The camera that fits all points into the picture, relative to the fighter.
Platform::Pose Fit(const std::vector<Vector3>& points, Vector2 degrees, const PictureRoom& room)
{
    constexpr float k_fieldOfView = 34; // degrees, as in SuperCloseUp
    constexpr float k_ground = 0.2F;
    for (;; ++degrees.x)
    {
        const Quaternion rotation = Quaternion::FromDegrees({degrees.x, degrees.y, 0});
        const Vector3 place = FindFramingPosition(points, rotation, k_fieldOfView, room);
        if (place.y >= k_ground || degrees.x >= 0)
            return {place, rotation};
    }
}

// The best compromise between a near camera, the wanted angles and a visible face.
template <typename Hidden>
Platform::Pose BestView(const std::vector<Vector3>& points, const Portrait& portrait, const Hidden& hidden)
{
    constexpr float k_step = 5;       // degrees between the camera angles that are compared
    constexpr float k_steepest = -16; // degrees of pitch; negative is from below
    constexpr float k_flattest = -4;
    Platform::Pose best;
    float least = std::numeric_limits<float>::infinity();
    for (float side = portrait.from.y - portrait.leeway; side <= portrait.from.y + portrait.leeway; side += k_step)
        for (float below = k_steepest; below <= k_flattest; below += k_step)
        {
            const Platform::Pose pose = Fit(points, {below, 180 + side}, portrait.room);
            const float cost = (std::abs(side - portrait.from.y) + std::abs(below - portrait.from.x)) / 60 +
                               Length(pose.position) / 10 + hidden(pose.position);
            if (cost < least)
            {
                least = cost;
                best = pose;
            }
        }
    return best;
}

} // namespace

void AddPortrait(Json& steps, const Portrait& portrait, const NamedClip& clip, const Skeleton& body, const Held& held)
{
    constexpr int k_interval = 3; // ticks between the poses that the camera takes into account
    std::vector<Moment> moments;
    std::vector<Vector3> points;
    for (int tick = portrait.start; tick <= portrait.start + portrait.duration; tick += k_interval)
        AddOutline(points, moments.emplace_back(*clip.clip, body, tick), portrait, held);
    const auto hidden = [&](Vector3 camera) {
        float sum = 0;
        for (const Moment& moment : moments)
            sum += std::pow(Hidden(moment, held, camera), 2.0F) * k_interval / static_cast<float>(portrait.duration);
        return sum;
    };
    const Platform::Pose camera = BestView(points, portrait, hidden);
    const Vector3 place = camera.position;
    const Vector3 degrees = camera.rotation.ToDegrees();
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
