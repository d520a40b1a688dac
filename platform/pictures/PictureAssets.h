#pragma once

#include <memory>

namespace Platform
{

class AssetFolder;
class Assets;

// Pictures are loaded by the names of their files: as a Sprite, which an Image shows, or as a Texture, for a RawImage
// or a mesh. Whoever holds one keeps it.
//
//     auto request = assets.Load<Sprite>("AxeKick");
//     request.WhenDone([this] { _image->SetSprite(_request.Asset()); });
void RegisterPictures(Assets& assets, const std::shared_ptr<const AssetFolder>& folder);

} // namespace Platform
