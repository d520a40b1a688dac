#pragma once

#include "platform/drawing/Graphic.h"
#include "platform/effects/ParticleSystem.h"

#include <memory>

namespace Platform
{

struct Sprite;

// Particles of the interface, such as sparks behind a card. They fly in the plane of their object and move with it;
// lengths are units of the canvas, y points up.
class Particles : public Graphic
{
public:
    // Each particle shows the sprite, or a plain square if there is none.
    explicit Particles(std::shared_ptr<const ParticleRecipe> recipe, std::shared_ptr<const Sprite> sprite = nullptr);
    ~Particles() override;

    void Play();  // starts from the beginning
    void Stop();  // emits no more; live particles fly on
    void Clear(); // removes all particles at once
    // True until the last particle has died and no more will be emitted.
    bool IsPlaying() const { return _isPlaying; }

    std::shared_ptr<const Texture> GetTexture() const override;

protected:
    void OnUpdate() override;
    void OnDisable() override;
    void BuildMesh(Mesh& mesh, const MeshSpace& space) override;

private:
    ParticleSystem _system;
    std::shared_ptr<const Sprite> _sprite;
    std::vector<ParticleView> _views;
    bool _isPlaying = false;
};

} // namespace Platform
