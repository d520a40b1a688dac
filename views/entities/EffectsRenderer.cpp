#include "views/entities/EffectsRenderer.h"

#include "platform/scene/Turning.h"
#include "views/entities/EffectShapes.h"
#include "views/entities/ParticleSystemEntityViewElement.h"
#include "views/entities/TrailEntityViewElement.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using Platform::Color;
using Platform::Vector3;

constexpr Color k_ink{0.086F, 0.063F, 0.133F, 1};

void EffectsRenderer::OnCreate()
{
    _renderer = Object().Add<Platform::MeshRenderer>();
    _renderer->SetLit(false);
    _renderer->SetSeeThrough(true);
}

void EffectsRenderer::OnLateUpdate()
{
    _vertices.clear();
    _indices.clear();
    _items.clear();
    if (!camera)
        return;
    const Platform::Pose view = GetPose(camera->Object());
    AddTrails(view.position);
    AddParticles(view);
    if (_items.empty())
        return _renderer->SetMesh(nullptr);

    // Back to front. The layers of one effect are equally far away, and keep their order.
    std::ranges::sort(_items, {}, [](const Item& item) { return std::pair(-item.distance, item.firstIndex); });
    std::vector<std::uint32_t> sorted;
    sorted.reserve(_indices.size());
    for (const Item& item : _items)
        sorted.insert(
            sorted.end(), _indices.begin() + static_cast<std::ptrdiff_t>(item.firstIndex),
            _indices.begin() + static_cast<std::ptrdiff_t>(item.firstIndex + item.indexCount));
    _renderer->SetMesh(std::make_shared<const Platform::StageMesh>(_vertices, std::move(sorted)));
}

void EffectsRenderer::AddTrails(Vector3 eye)
{
    for (const TrailEntityViewElement* element : VisibleEffects::Current().trails)
    {
        _sections.clear();
        const float breadth = element->Breadth();
        if (breadth > 0)
            element->trail.CollectSections(_sections);
        if (_sections.size() < 2)
            continue;
        Item& item = _items.emplace_back(Length(_sections.back().to - eye), _indices.size());
        const auto first = static_cast<std::uint32_t>(_vertices.size());
        for (const Platform::Trail::Section& section : _sections)
        {
            _vertices.push_back({section.to + (section.from - section.to) * breadth, {}, {}, section.color});
            _vertices.push_back({section.to, {}, {}, section.color});
        }
        for (std::uint32_t i = 0; i + 1 < _sections.size(); ++i)
            for (const std::uint32_t corner : {0U, 1U, 3U, 3U, 2U, 0U})
                _indices.push_back(first + 2 * i + corner);
        item.indexCount = _indices.size() - item.firstIndex;
    }
}

void EffectsRenderer::AddParticles(const Platform::Pose& view)
{
    for (const ParticleSystemEntityViewElement* element : VisibleEffects::Current().particles)
        for (const Platform::ParticleSystem& system : element->ParticleSystems())
        {
            const EffectShape& shape = FindEffectShape(system.Recipe().picture);
            _views.clear();
            system.CollectViews(_views, GetPose(element->Object()));
            for (const Platform::ParticleView& particle : _views)
                AddParticle(particle, system.Recipe().stretch, shape, view);
        }
}

void EffectsRenderer::AddParticle(
    const Platform::ParticleView& particle, float stretch, const EffectShape& shape, const Platform::Pose& view)
{
    constexpr float k_lens = 2.4F; // metres; dust nearer to the camera would fill the screen
    const float distance = Length(particle.position - view.position);
    if (shape.rests && distance < k_lens)
        return;
    // Moved away from the camera, and scaled up to look the same size.
    const float away = 1 + shape.behind / std::max(distance, 0.1F);
    const float width = particle.size / 2 * away;
    Vector3 position = view.position + (particle.position - view.position) * away;
    if (shape.rests)
        position.y = std::max(position.y, width);

    // A billboard, aligned with its velocity if it's stretched, otherwise rotated by its own angle.
    const Vector3 right = view.rotation * Vector3{1, 0, 0};
    const Vector3 up = view.rotation * Vector3{0, 1, 0};
    const Vector3 flight = particle.velocity * stretch;
    const float length = std::hypot(Dot(flight, right), Dot(flight, up));
    const float angle = length > 1e-4F ? std::atan2(Dot(flight, right), Dot(flight, up))
                                       : particle.angle * std::numbers::pi_v<float> / 180;
    const Placed placed{
        position, right * std::cos(angle) - up * std::sin(angle), up * std::cos(angle) + right * std::sin(angle), width,
        width + length / 2};

    Item& item = _items.emplace_back(Length(position - view.position), _indices.size());
    if (shape.ink > 0)
        AddBand(
            shape, placed, std::max(shape.hole - shape.ink, 0.0F), 1, {k_ink.r, k_ink.g, k_ink.b, particle.color.a});
    AddBand(shape, placed, shape.hole, 1 - shape.ink, particle.color);
    item.indexCount = _indices.size() - item.firstIndex;
}

void EffectsRenderer::AddBand(
    const EffectShape& shape, const Placed& placed, float inner, float outer, const Color& color)
{
    const auto first = static_cast<std::uint32_t>(_vertices.size());
    const auto count = static_cast<std::uint32_t>(shape.outline.size());
    const auto& [position, across, along, width, height] = placed;
    for (const Platform::Vector2 point : shape.outline)
        for (const float share : {inner, outer})
            _vertices.push_back(
                {position + across * (point.x * width * share) + along * (point.y * height * share), {}, {}, color});
    for (std::uint32_t i = 0; i < count; ++i)
    {
        const std::uint32_t next = (i + 1) % count;
        for (const std::uint32_t corner : {2 * i, 2 * i + 1, 2 * next + 1, 2 * next + 1, 2 * next, 2 * i})
            _indices.push_back(first + corner);
    }
}

} // namespace ZUB
