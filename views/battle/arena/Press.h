#pragma once

#include "platform/scene/Ref.h"
#include "views/battle/arena/Inks.h"

#include <memory>
#include <vector>

namespace Platform
{
class MeshRenderer;
class SceneObject;
class StageMesh;
} // namespace Platform

namespace ZUB
{

class Scissors;

// Turns the shapes of Scissors into meshes, one for each ink (colour). Changing the inks shows the same place in
// another mood.
class Press
{
public:
    using Picture = std::vector<std::shared_ptr<const Platform::StageMesh>>; // a mesh for each ink
    static Picture Draw(const Scissors& cut);

    std::vector<Platform::Ref<Platform::MeshRenderer>> Print(const Scissors& cut, Platform::SceneObject& object);
    void SetInks(const Inks& inks);

private:
    struct Plate
    {
        Platform::Ref<Platform::MeshRenderer> renderer;
        Ink ink;
    };
    std::vector<Plate> _plates;
};

} // namespace ZUB
