#include "views/entities/SoundEntityViewElement.h"

#include "platform/base/Random.h"
#include "platform/cameras/CameraBrain.h"
#include "platform/cameras/CameraRig.h"
#include "views/entities/EntitySeed.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

// The stereo pan, from the position on the screen. It's limited, so that headphones never play a sound in one ear only.
static float StereoPan(const Platform::SceneObject& object)
{
    const auto& brains = Platform::CameraRig::Current().brains;
    if (brains.empty())
        return 0;
    const Platform::CameraState& camera = brains.front()->State();
    const Platform::Vector3 seen = camera.pose.Inverse() * Platform::GetPose(object).position;
    const float edge = std::tan(camera.fieldOfView * std::numbers::pi_v<float> / 360) * camera.aspect;
    constexpr float k_widest = 0.5F;
    return std::clamp(seen.x / std::max(seen.z * edge, 0.1F), -k_widest, k_widest);
}

void SoundEntityViewElement::AdvanceTickLifetime(TickAdvanceType tickAdvanceType)
{
    EntityViewElementBase::AdvanceTickLifetime(tickAdvanceType);
    _isRequested |= !_isReleased;
}

bool SoundEntityViewElement::Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister)
{
    const bool isAlive = EntityViewElementBase::Tick(tickInfo, tickCallbackRegister);
    if (_isRequested && !_started)
        Play();
    return audioSource->IsPlaying() || isAlive;
}

void SoundEntityViewElement::Play()
{
    _started = true;
    Platform::Random random(EntitySeed(Object()));
    if (!clips.empty())
        audioSource->SetClip(clips[static_cast<std::size_t>(random.Range(0, static_cast<int>(clips.size())))]);
    audioSource->SetVolume(volume);
    audioSource->SetPitch(audioSource->Pitch() * static_cast<float>(random.Range(800, 1201)) / 1000);
    audioSource->SetPan(StereoPan(Object()));
    audioSource->Play();
}

bool SoundEntityViewElement::CompleteFrame(float realDeltaTime)
{
    const bool isAlive = EntityViewElementBase::CompleteFrame(realDeltaTime);
    if (!_isRequested)
    {
        const float loss = fadeOutTime > 0 ? realDeltaTime / fadeOutTime : 1;
        audioSource->SetVolume(std::clamp(audioSource->Volume() - loss, 0.0F, 1.0F));
    }
    return audioSource->Volume() > 0 || isAlive;
}

void SoundEntityViewElement::CreateSnapshot()
{
    EntityViewElementBase::CreateSnapshot();
    _snapshotIsRequested = _isRequested;
    _snapshotIsReleased = _isReleased;
}

void SoundEntityViewElement::RollbackToSnapshot()
{
    EntityViewElementBase::RollbackToSnapshot();
    _isRequested = _snapshotIsRequested;
    _isReleased = _snapshotIsReleased;
}

void SoundEntityViewElement::ReleaseControl()
{
    EntityViewElementBase::ReleaseControl();
    _isReleased = true;
}

} // namespace ZUB
