#include "fighters/Rig.h"

#include "fighters/Solid.h"
#include "platform/scene/Turning.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

constexpr float k_min = 0.04F;       // smaller skinning weights are ignored
constexpr float k_groin = 0.09F;     // metres over which a thigh's skinning weight fades out, mostly below its joint
constexpr float k_fold = 0.1F;       // metres around a thigh's joint in which cloth folds when the thigh is raised
constexpr float k_outside = 0.17F;   // metres from the body's centre plane, beyond which nothing folds
constexpr float k_softness = 0.022F; // metres over which weights blend from one bone to the next

bool IsSided(Joint joint) { return Mirrored(joint) != joint; }

} // namespace

Joints::Joints(const Build& build)
{
    const float leg = 0.83F * build.legs;
    const float hip = 0.085F + leg;
    hand = 1.6F * build.hands;
    thigh = {0.098F, hip, 0};
    knee = {0.125F, 0.085F + leg * 0.5F, 0.015F};
    ankle = {0.145F, 0.085F, -0.01F};
    toes = ankle + Vector3{0.012F, -0.045F, 0.12F * build.feet};
    hips = {0, hip + 0.03F, 0};
    spine = hips + Vector3{0, 0.1F, 0};
    chest = hips + Vector3{0, 0.27F, 0};
    neck = hips + Vector3{0, 0.53F, -0.005F};
    belt = hips.y + 0.075F;
    apron = hips + Vector3{0.092F, -0.15F, 0.125F * build.waist};
    coattail = hips + Vector3{0.085F, 0.015F, -0.145F * build.waist};
    head = neck + Vector3{0, 0.07F, 0.01F};
    headRadius = 0.172F * build.head;
    face = head + Vector3{0, headRadius * 0.8F, 0.01F};
    crown = head + Vector3{0, headRadius * 2, 0};
    shoulder = neck + Vector3{0.045F, -0.035F, 0};
    arm = neck + Vector3{0.205F * build.shoulders, -0.065F, 0};
    constexpr float k_angle = 42 * std::numbers::pi_v<float> / 180;
    along = {std::cos(k_angle), -std::sin(k_angle), 0};
    palm = {-std::sin(k_angle), -std::cos(k_angle), 0};
    elbow = arm + along * (0.265F * build.arms);
    wrist = elbow + along * (0.245F * build.arms);
    knuckles = wrist + along * (0.082F * hand);
    fingertips = knuckles + along * (0.036F * hand);
    thumb = wrist + along * (0.025F * hand) + Vector3{0, 0, 0.03F * hand};
}

Rig::Rig() { Add("Root", -1, {}, {}); }

Rig::Rig(const Joints& body)
{
    Add(std::string(k_jointNames[Index(Joint::Hips)]), -1, body.hips, body.spine);
    Add(Joint::Spine, Joint::Hips, body.spine, body.chest);
    Add(Joint::Chest, Joint::Spine, body.chest, body.neck - Vector3{0, 0.04F, 0});
    Add(Joint::Neck, Joint::Chest, body.neck, body.head);
    Add(Joint::Head, Joint::Neck, body.head, body.crown);
    // The buttocks follow the hips, and everything above the jaw follows the head.
    _limbs[static_cast<std::size_t>(Find(Joint::Hips))].from.y -= 0.04F;
    _limbs[static_cast<std::size_t>(Find(Joint::Head))].from.y += 0.04F;
    AddFace(body);
    Vector3 knot = body.face + Vector3{0, 0.2F, -1} * body.headRadius;
    Joint parent = Joint::Head;
    for (const Joint tail : {Joint::Tail0, Joint::Tail1, Joint::Tail2, Joint::Tail3})
    {
        const Vector3 next = knot - Vector3{0, 0.01F, 0.14F};
        Add(tail, parent, knot, next);
        knot = next;
        parent = tail;
    }
    AddSide(body, true);
    AddSide(body, false);
}

void Rig::AddFace(const Joints& body)
{
    const Vector3 eye{0.4F * body.headRadius, 0, 0};
    Add(Joint::LeftEye, Joint::Head, body.face - eye, body.face - eye);
    Add(Joint::RightEye, Joint::Head, body.face + eye, body.face + eye);
    for (const Joint joint :
         {Joint::LeftBrow, Joint::RightBrow, Joint::LeftLid, Joint::RightLid, Joint::LeftMouth, Joint::RightMouth})
        Add(joint, Joint::Head, body.face, body.face);
    // The lower jaw turns around a hinge far behind the face.
    const Vector3 hinge = body.face - Vector3{0, 0.17F, 0.35F} * body.headRadius;
    Add(Joint::Mouth, Joint::Head, hinge, hinge);
}

void Rig::AddSide(const Joints& body, bool isLeft)
{
    const auto sided = [isLeft](Vector3 right) { return isLeft ? Left(right) : right; };
    const auto add = [&](Joint left, Joint parent, Vector3 from, Vector3 to, const Quaternion& rotation = {}) {
        Add(isLeft ? left : Mirrored(left), isLeft ? parent : Mirrored(parent), sided(from), sided(to), rotation);
    };
    // The bones of arms have x along the arm, so that clips can stretch them; all others have the figure's orientation.
    const Quaternion arm = TurnBetween(sided({1, 0, 0}), sided(body.along));
    add(Joint::LeftShoulder, Joint::Chest, body.shoulder, Mix(body.shoulder, body.arm, 0.7F));
    add(Joint::LeftArm, Joint::LeftShoulder, body.arm, body.elbow, arm);
    add(Joint::LeftForearm, Joint::LeftArm, body.elbow, body.wrist, arm);
    add(Joint::LeftHand, Joint::LeftForearm, body.wrist, body.knuckles, arm);
    add(Joint::LeftThumb, Joint::LeftHand, body.thumb, body.thumb, arm);
    add(Joint::LeftFingers, Joint::LeftHand, body.knuckles, body.fingertips, arm);
    add(Joint::LeftFingertips, Joint::LeftFingers, body.fingertips, body.fingertips + body.along * 0.04F, arm);
    // The grip of a fist: objects in it lie along z.
    const Vector3 grip = sided(body.wrist + body.along * (0.075F * body.hand) + body.palm * (0.026F * body.hand));
    Add(isLeft ? "LeftPalm" : "RightPalm", Find(isLeft ? Joint::LeftHand : Joint::RightHand), grip, grip, arm);

    add(Joint::LeftThigh, Joint::Hips, body.thigh, body.knee);
    add(Joint::LeftShin, Joint::LeftThigh, body.knee, body.ankle);
    add(Joint::LeftFoot, Joint::LeftShin, body.ankle, body.toes);
    add(Joint::LeftToes, Joint::LeftFoot, body.toes, body.toes + Vector3{0, 0, 0.08F});

    constexpr Vector3 k_down{0, -1, 0};
    add(Joint::LeftApron, Joint::LeftThigh, body.apron, body.apron + k_down * k_apronLength);
    add(Joint::LeftApronHem, Joint::LeftApron, body.apron + k_down * k_apronLength,
        body.apron + k_down * (2 * k_apronLength));
    add(Joint::LeftCoattail, Joint::Hips, body.coattail, body.coattail + k_down * k_coattailLength);
    add(Joint::LeftCoattailHem, Joint::LeftCoattail, body.coattail + k_down * k_coattailLength,
        body.coattail + k_down * (2 * k_coattailLength));
    add(Joint::LeftCuff, Joint::LeftShin, Mix(body.knee, body.ankle, 0.2F), body.ankle);
}

void Rig::Add(std::string name, int parent, Vector3 place, Vector3 end, const Quaternion& rotation)
{
    const auto above = static_cast<std::size_t>(parent);
    const Quaternion outside = parent < 0 ? Quaternion() : _rotations[above].Inverse();
    const Vector3 from = parent < 0 ? Vector3() : _places[above];
    _bones.push_back({std::move(name), parent, {outside * (place - from), outside * rotation}});
    _places.push_back(place);
    _rotations.push_back(rotation);
    _limbs.push_back({place, end});
}

void Rig::Add(Joint joint, Joint parent, Vector3 place, Vector3 end, const Quaternion& rotation)
{
    Add(std::string(k_jointNames[Index(joint)]), Find(parent), place, end, rotation);
}

int Rig::Find(Joint joint) const
{
    return static_cast<int>(std::ranges::find(_bones, k_jointNames[Index(joint)], &Bone::name) - _bones.begin());
}

std::vector<GltfModel::Joint> Rig::Binding() const
{
    std::vector<GltfModel::Joint> binding;
    for (std::size_t i = 0; i < _bones.size(); i++)
        binding.push_back({static_cast<int>(i), Matrix::Of(_places[i], _rotations[i], {1, 1, 1}).Inverse()});
    return binding;
}

std::vector<Rig::Carrier> Rig::Carriers(std::span<const Joint> joints) const
{
    std::vector<Carrier> carriers;
    for (const Joint joint : joints)
    {
        const int bone = Find(joint);
        const Limb& limb = _limbs[static_cast<std::size_t>(bone)];
        if (!IsSided(joint))
        {
            carriers.push_back({bone, limb.from, limb.to});
            continue;
        }
        const float overlap = joint == Joint::LeftThigh ? 0.06F : 0; // vertices between the legs follow both thighs
        carriers.push_back({bone, limb.from, limb.to, -1, overlap});
        carriers.push_back({Find(Mirrored(joint)), Left(limb.from), Left(limb.to), 1, overlap});
    }
    return carriers;
}

void SetSkinWeights(SkinMesh::Vertex& vertex, std::vector<std::pair<float, std::uint8_t>> pulls)
{
    std::ranges::sort(pulls, std::greater());
    pulls.resize(4);
    float sum = 0;
    for (const auto& [pull, bone] : pulls)
        sum += pull;
    int left = 255;
    for (std::size_t i = 4; i-- > 0;)
    {
        const int weight = i == 0 ? left : static_cast<int>(std::lround(pulls[i].first / sum * 255));
        vertex.bones[i] = pulls[i].second;
        vertex.weights[i] = static_cast<std::uint8_t>(weight);
        left -= weight;
    }
}

void SkinToBones(SkinMesh::Vertex& vertex, std::span<const Rig::Carrier> carriers)
{
    struct Pull
    {
        float distance;
        std::uint8_t bone;
        float share; // scales the weight, so that vertices between the legs follow both thighs
    };
    std::vector<Pull> near;
    for (const auto& [bone, from, to, side, overlap] : carriers)
    {
        const float across = side * vertex.position.x;
        float share = across < 0 ? 0 : 1;
        if (overlap > 0) // only thighs overlap; their influence ends below the belt
        {
            // The outline fades out where cloth folds, because it would show through.
            if (across > 0 && across < k_outside)
            {
                const float line = std::min(std::abs(from.y - 0.02F - vertex.position.y) / k_fold, 1.0F);
                vertex.ink = static_cast<std::uint8_t>(static_cast<float>(vertex.ink) * line);
                vertex.girth = static_cast<std::uint8_t>(static_cast<float>(vertex.girth) * line);
            }
            share = std::clamp(0.5F + across / (2 * overlap), 0.0F, 1.0F) *
                    std::clamp(0.25F + (from.y - vertex.position.y) / k_groin, 0.0F, 1.0F);
        }
        if (share > k_min)
            near.push_back({Rod(from, 0, to, 0)(vertex.position), static_cast<std::uint8_t>(bone), share});
    }
    if (near.empty())
        return;
    std::ranges::sort(near, {}, &Pull::distance);
    near.resize(std::min<std::size_t>(near.size(), 4));
    std::vector<std::pair<float, std::uint8_t>> pulls;
    for (const Pull& pull : near)
    {
        const float strength = std::exp((near[0].distance - pull.distance) / k_softness) * pull.share;
        pulls.push_back({strength < k_min ? 0 : strength, pull.bone});
    }
    SetSkinWeights(vertex, std::move(pulls));
}

SkinMesh::Vertex Mixed(const SkinMesh::Vertex& a, const SkinMesh::Vertex& b, float share)
{
    std::map<std::uint8_t, float> weights;
    for (std::size_t i = 0; i < 4; i++)
    {
        weights[a.bones[i]] += static_cast<float>(a.weights[i]) * (1 - share);
        weights[b.bones[i]] += static_cast<float>(b.weights[i]) * share;
    }
    std::vector<std::pair<float, std::uint8_t>> pulls;
    for (const auto& [bone, weight] : weights)
        pulls.push_back({weight, bone});
    SkinMesh::Vertex result = a;
    SetSkinWeights(result, std::move(pulls));
    return result;
}

} // namespace Art
