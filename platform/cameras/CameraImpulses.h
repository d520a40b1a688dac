#pragma once

#include "platform/scene/Geometry.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace Platform
{

class JsonReader;

// A camera shake, such as from a blow.
struct ImpulseDefinition
{
    enum class Shape : std::uint8_t
    {
        Bump,   // moves away once, and back
        Recoil, // jumps away, then swings back
        Rumble  // trembles
    };
    Shape shape = Shape::Bump;
    float duration = 0.2F; // seconds
    float strength = 0.1F; // amplitude, in world units
};

void Read(JsonReader& json, ImpulseDefinition& definition);

struct ImpulseEvent
{
    ImpulseDefinition definition;
    Vector3 direction; // in world space
    float startTime = 0;
    bool isCancelled = false;

    bool IsOver(float time) const { return isCancelled || time >= startTime + definition.duration; }
    Vector3 Offset(float time) const;
};

// All running camera shakes. They use the CameraBrain's time, so they pause and run backwards with it.
class CameraImpulses
{
public:
    static CameraImpulses& Current();

    float CurrentTime() const { return _time; }
    void SetCurrentTime(float time);

    // Starts a shake now. Keep the event only to cancel it.
    std::shared_ptr<ImpulseEvent> Start(const ImpulseDefinition& definition, Vector3 direction);
    void Clear() { _events.clear(); }

    Vector3 Offset() const;

private:
    float _time = 0;
    std::vector<std::shared_ptr<ImpulseEvent>> _events;
};

} // namespace Platform
