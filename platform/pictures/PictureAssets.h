#pragma once

#include <memory>

namespace Platform
{

class AssetFolder;
class Assets;

// Makes pictures loadable by file name: as a Sprite for an Image, or as a Texture for a RawImage or a mesh. They stay
// loaded as long as they are referenced.
//
//     _request = assets.Load<Sprite>("AxeKick");
//     _request.WhenDone([this] { _image->SetSprite(_request.Asset()); });
void RegisterPictures(Assets& assets, const std::shared_ptr<const AssetFolder>& folder);

} // namespace Platform
