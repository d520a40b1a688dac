#pragma once

#include <memory>

namespace Platform
{

class AssetFolder;
class Assets;

// Lets sounds be loaded by the names of their files: assets.Load<AudioClip>("Gong"). Whoever holds one keeps it, as a
// source does.
void RegisterSounds(Assets& assets, const std::shared_ptr<const AssetFolder>& folder);

} // namespace Platform
