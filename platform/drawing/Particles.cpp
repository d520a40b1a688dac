#include "platform/drawing/Particles.h"

#include "platform/frame/FrameLoop.h"
#include "platform/pictures/Atlas.h"

#include <cmath>
#include <numbers>

namespace Platform
{

Particles::Particles(std::shared_ptr<const ParticleRecipe> recipe, std::shared_ptr<const Sprite> sprite)
    : _system(std::move(recipe)), _sprite(std::move(sprite))
{
    SetTakesTouches(false);
}

Particles::~Particles() = default;

std::shared_ptr<const Texture> Particles::GetTexture() const { return _sprite ? _sprite->texture : nullptr; }

void Particles::Play()
{
    Clear();
    _system.SetEmitting(true);
    _isPlaying = true;
}

void Particles::Stop() { _system.SetEmitting(false); }

void Particles::Clear()
{
    _system.Clear();
    _isPlaying = false;
    MarkMeshChanged();
}

void Particles::OnDisable()
{
    Clear();
    Graphic::OnDisable();
}

void Particles::OnUpdate()
{
    if (!_isPlaying)
        return;
    _system.Simulate(static_cast<float>(Frames().FrameDuration()));
    _isPlaying = !_system.IsOver();
    MarkMeshChanged();
}

void Particles::BuildMesh(Mesh& mesh, const MeshSpace& /*space*/)
{
    const Sprite& sprite = _sprite ? *_sprite : Atlas::Shared().White();
    const Color& own = GetColor();
    const float stretch = _system.Recipe().stretch;
    _views.clear();
    _system.CollectViews(_views);
    for (const ParticleView& particle : _views)
    {
        const Color color{
            particle.color.r * own.r, particle.color.g * own.g, particle.color.b * own.b, particle.color.a * own.a};
        const float half = particle.size / 2;
        const Vector2 way = particle.velocity.XY() * stretch;
        const float angle = stretch > 0 ? std::atan2(way.y, way.x) : particle.angle * std::numbers::pi_v<float> / 180;
        const Vector2 along = Vector2{std::cos(angle), std::sin(angle)} * (half + Length(way) / 2);
        const Vector2 across = Vector2{-std::sin(angle), std::cos(angle)} * half;

        const std::size_t first = mesh.vertices.size();
        mesh.AddQuad({}, sprite.UV(), sprite.layer, color);
        const Vector2 middle = particle.position.XY();
        const std::array<Vector2, 4> corners{
            middle - along - across, middle - along + across, middle + along + across, middle + along - across};
        for (std::size_t i = 0; i < corners.size(); ++i)
            mesh.vertices[first + i].position = {corners[i].x, corners[i].y, 0};
    }
}

} // namespace Platform
