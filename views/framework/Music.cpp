#include "views/framework/Music.h"

#include "platform/audio/AudioClip.h"
#include "platform/scene/SceneObject.h"
#include "platform/tween/Tween.h"
#include "views/content/AssetLoaderDatabase.h"

namespace ZUB
{

using namespace Platform;

AudioSource& AddMusic(SceneObject& object)
{
    auto& source = object.Add<AudioSource>();
    source.SetGroup(AudioGroup::Music);
    source.SetLoops(true);
    return source;
}

void PlayMusic(
    Propagator::NodeGroupComposer& composer, const std::shared_ptr<Propagator::IValue<std::string>>& name,
    const Ref<AudioSource>& source, Scope& scope, float fadeIn, float wait)
{
    const auto clip = scope.Resolve<IAssetLoaderCreator<AudioClip>>()->LoadAsset(composer, name);
    composer.FunctionNode(
        [=] {
            if (!source || !clip->GetSilently())
                return;
            source->SetClip(clip->GetSilently());
            if (fadeIn > 0)
            {
                source->SetVolume(0);
                Tween(source, k_volume, 1, fadeIn).After(wait);
            }
            source->Play();
        },
        clip);
}

} // namespace ZUB
