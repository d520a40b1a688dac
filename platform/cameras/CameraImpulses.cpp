#include "platform/cameras/CameraImpulses.h"

#include "platform/base/JsonReader.h"

#include <cmath>
#include <numbers>

namespace Platform
{
namespace
{

constexpr float k_pi = std::numbers::pi_v<float>;

// The shake's envelope: its relative offset at a time from 0 to 1.
float Strength(ImpulseDefinition::Shape shape, float time)
{
    const float left = (1 - time) * (1 - time);
    switch (shape)
    {
    case ImpulseDefinition::Shape::Bump:
        return std::sin(k_pi * std::sqrt(time));
    case ImpulseDefinition::Shape::Recoil:
        return std::cos(3 * k_pi * time) * left;
    case ImpulseDefinition::Shape::Rumble:
        return std::sin(9 * k_pi * time) * left;
    }
    return 0;
}

} // namespace

void Read(JsonReader& json, ImpulseDefinition& definition)
{
    using Shape = ImpulseDefinition::Shape;
    constexpr EnumName<Shape> k_shapes[] = {
        {"Bump", Shape::Bump}, {"Recoil", Shape::Recoil}, {"Rumble", Shape::Rumble}};
    json.Field("shape", definition.shape, k_shapes);
    json.Field("duration", definition.duration, Between{0.0F, 10.0F});
    json.Field("strength", definition.strength, Between{0.0F, 10.0F});
}

Vector3 ImpulseEvent::Offset(float time) const
{
    if (time < startTime || IsOver(time))
        return {};
    return direction * (definition.strength * Strength(definition.shape, (time - startTime) / definition.duration));
}

CameraImpulses& CameraImpulses::Current()
{
    static CameraImpulses s_impulses;
    return s_impulses;
}

void CameraImpulses::SetCurrentTime(float time)
{
    _time = time;
    // Keeps shakes for a second after their end, because the clock may run backwards.
    std::erase_if(_events, [time](const auto& event) { return event->isCancelled || event->IsOver(time - 1); });
}

std::shared_ptr<ImpulseEvent> CameraImpulses::Start(const ImpulseDefinition& definition, Vector3 direction)
{
    return _events.emplace_back(std::make_shared<ImpulseEvent>(definition, direction, _time));
}

Vector3 CameraImpulses::Offset() const
{
    Vector3 sum;
    for (const auto& event : _events)
        sum = sum + event->Offset(_time);
    return sum;
}

} // namespace Platform
