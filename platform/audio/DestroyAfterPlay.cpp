#include "platform/audio/DestroyAfterPlay.h"

#include "platform/audio/AudioSource.h"
#include "platform/scene/Scenes.h"

namespace Platform
{

void DestroyAfterPlay::OnStart()
{
    Object().SurviveSceneLoads();
    if (auto* source = Object().Find<AudioSource>())
        source->Play();
}

void DestroyAfterPlay::OnUpdate()
{
    const auto* source = Object().Find<AudioSource>();
    if (!source || !source->IsPlaying())
        Destroy(Object());
}

AudioSource& PlayOnce(std::shared_ptr<const AudioClip> clip)
{
    SceneObject& object = Scenes::Current().Surviving().AddObject("Sound");
    auto& source = object.Add<AudioSource>();
    source.SetClip(std::move(clip));
    object.Add<DestroyAfterPlay>();
    return source;
}

} // namespace Platform
