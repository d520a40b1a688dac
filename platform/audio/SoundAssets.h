#pragma once

#include <memory>

namespace Platform
{

class AssetFolder;
class Assets;

// Lets sounds be loaded by file name: assets.Load<AudioClip>("Gong"). A clip stays loaded while anything holds it, such
// as an AudioSource.
void RegisterSounds(Assets& assets, const std::shared_ptr<const AssetFolder>& folder);

} // namespace Platform
