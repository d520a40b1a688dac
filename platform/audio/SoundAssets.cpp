#include "platform/audio/SoundAssets.h"

#include "platform/assets/Assets.h"
#include "platform/audio/AudioClip.h"
#include "platform/base/File.h"

namespace Platform
{

void RegisterSounds(Assets& assets, const std::shared_ptr<const AssetFolder>& folder)
{
    assets.Register<AudioClip>(folder, [](const std::string& path) { return DecodeSound(ReadFile(path), path); });
}

} // namespace Platform
