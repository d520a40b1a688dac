#pragma once

#include "platform/scene/Component.h"

#include <memory>

namespace Platform
{

class AudioSource;
struct AudioClip;

// Plays its object's AudioSource once, then destroys the object. Survives scene changes.
class DestroyAfterPlay : public Component
{
protected:
    void OnStart() override;
    void OnUpdate() override;
};

// Fire and forget: plays the clip on a temporary object.
AudioSource& PlayOnce(std::shared_ptr<const AudioClip> clip);

} // namespace Platform
