#pragma once

#include "platform/figure/Gltf.h"

#include <algorithm>

namespace Platform
{

// A body with few bones, whose mesh is a box. The parameters are the length of its legs and the angle by which its arms
// hang.
inline GltfModel MakeBody(float legs = 1, float armAngle = 0)
{
    GltfModel model;
    model.generator = "test";
    const auto add = [&](const char* name, const char* parent, Vector3 position) {
        const auto found = std::ranges::find(model.bones, parent, &Bone::name);
        model.bones.push_back(
            {name, found == model.bones.end() ? -1 : static_cast<int>(found - model.bones.begin()), {position}});
        return &model.bones.back();
    };
    add("Hips", "", {0, 0.9F * legs + 0.1F, 0});
    add("Spine", "Hips", {0, 0.1F, 0});
    add("Chest", "Spine", {0, 0.2F, 0});
    add("Neck", "Chest", {0, 0.25F, 0});
    add("Head", "Neck", {0, 0.1F, 0});
    for (const float side : {-1.0F, 1.0F})
    {
        const std::string name = side < 0 ? "Left" : "Right";
        const auto sided = [&](const char* part, const char* parent, Vector3 position) {
            return add(
                (name + part).c_str(), (parent[0] == '+' ? name + (parent + 1) : std::string(parent)).c_str(),
                position);
        };
        sided("Arm", "Chest", {0.2F * side, 0.2F, 0})->rest.rotation =
            Quaternion::FromDegrees({0, 0, -armAngle * side});
        sided("Forearm", "+Arm", {0.3F * side, 0, 0});
        sided("Hand", "+Forearm", {0.25F * side, 0, 0});
        sided("Thigh", "Hips", {0.1F * side, 0, 0});
        sided("Shin", "+Thigh", {0, -0.45F * legs, 0});
        sided("Foot", "+Shin", {0, -0.45F * legs, 0});
    }
    model.materials = {{"Skin", {1, 0.5F, 0.25F, 1}}, {"Cloth", {0, 0, 1, 1}}};
    model.joints = {{0, {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, model.bones[0].rest.position * -1}}, {2, {}}};
    for (const float x : {-0.1F, 0.1F})
        for (const float y : {1.0F, 1.4F})
            for (const float z : {-0.1F, 0.1F})
            {
                SkinMesh::Vertex vertex{.position = {x, y, z}, .normal = {x < 0 ? -1.0F : 1.0F, 0, 0}};
                vertex.bones = {0, 1, 0, 0};
                vertex.weights = {155, 100, 0, 0};
                vertex.color = x < 0 ? 0 : 1;
                model.vertices.push_back(vertex);
            }
    model.indices = {0, 1, 3, 3, 2, 0, 4, 6, 7, 7, 5, 4};
    return model;
}

inline Matrix PlaceOf(const Skeleton& skeleton, const Posture& posture, Joint joint)
{
    std::vector<Matrix> places(skeleton.Size());
    ToFigure(skeleton, posture, places);
    return places.at(static_cast<std::size_t>(skeleton.Find(joint)));
}

} // namespace Platform
