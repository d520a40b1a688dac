#pragma once

#include "platform/effects/ParticleSystem.h"
#include "platform/effects/Trail.h"
#include "platform/stage/Stage.h"
#include "platform/stage/StageMesh.h"

#include <vector>

namespace ZUB
{

class ParticleSystemEntityViewElement;
class TrailEntityViewElement;
struct EffectShape;

// The active elements with particles or trails.
struct VisibleEffects
{
    std::vector<ParticleSystemEntityViewElement*> particles;
    std::vector<TrailEntityViewElement*> trails;

    static VisibleEffects& Current()
    {
        static VisibleEffects s_effects;
        return s_effects;
    }
};

// Draws all particles and trails for a camera, in one mesh that is sorted back to front.
class EffectsRenderer final : public Platform::Component
{
public:
    Platform::Ref<Platform::Camera> camera;

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    struct Item
    {
        float distance = 0;
        std::size_t firstIndex = 0;
        std::size_t indexCount = 0;
    };
    // The billboard of a particle.
    struct Placed
    {
        Platform::Vector3 position;
        Platform::Vector3 across;
        Platform::Vector3 along;
        float width; // half extents
        float height;
    };

    void AddTrails(Platform::Vector3 eye);
    void AddParticles(const Platform::Pose& view);
    void AddParticle(
        const Platform::ParticleView& particle, float stretch, const EffectShape& shape, const Platform::Pose& view);
    // Fills the area between two copies of the shape's outline, scaled by `inner` and `outer`.
    void
    AddBand(const EffectShape& shape, const Placed& placed, float inner, float outer, const Platform::Color& color);

    Platform::Ref<Platform::MeshRenderer> _renderer;
    // Reused, so that frames allocate little.
    std::vector<Platform::StageMesh::Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
    std::vector<Item> _items;
    std::vector<Platform::ParticleView> _views;
    std::vector<Platform::Trail::Section> _sections;
};

} // namespace ZUB
