#include "views/battle/hud/HUDSound.h"

#include "platform/audio/AudioClip.h"
#include "platform/container/Scope.h"
#include "propagator/ConstantValue.h"
#include "views/content/AssetLoaderDatabase.h"

namespace ZUB
{

using namespace Propagator;

void LoadSound(
    NodeGroupComposer& composer, const std::string& name, const Platform::Ref<Platform::AudioSource>& source,
    Platform::Scope& resolver)
{
    const auto sounds = resolver.TryResolve<IAssetLoaderCreator<Platform::AudioClip>>();
    if (!sounds)
        return;
    const auto clip = sounds->LoadAsset(composer, ConstantValue::Create(name));
    composer.FunctionNode(
        [=] {
            if (source)
                source->SetClip(clip->GetSilently());
        },
        clip);
}

} // namespace ZUB
