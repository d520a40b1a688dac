#pragma once

#include "platform/scene/Component.h"

#include <memory>

namespace Platform
{

class AudioSource;
struct AudioClip;

// Plays the sound of its object once, and destroys the object when that is over. No change of scenes cuts it short.
class DestroyAfterPlay : public Component
{
protected:
    void OnStart() override;
    void OnUpdate() override;
};

// On an object of its own.
AudioSource& PlayOnce(std::shared_ptr<const AudioClip> clip);

} // namespace Platform
