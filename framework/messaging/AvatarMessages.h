// Messages from the avatar editor, and from the menu that shows the player's fighter in 3D.
#pragma once

#include "framework/messaging/AssetType.h"
#include "platform/base/Color.h"
#include "platform/base/Vector2.h"
#include "platform/reactive/SharedList.h"

#include <cstddef>
#include <optional>
#include <string>

// clang-format off
namespace ZUB
{

struct SetAvatarCreatorCategoryMessage { AssetType category; };
struct UpdateAvatarAssetMessage { ZUB::AssetType assetType; std::optional<std::string> id; }; // null removes the piece
struct ChangeGenderMessage {};
struct ChangeBodyShapeMessage {};
struct ToggleOptionsExpandedMessage {};
struct ReadyPlayerMeAvatarCreatedMessage {};

struct TakePhotoMessage {};
struct CreateAvatarFromPNG { Platform::SharedList<std::byte> textureData; }; // null if there is no camera

struct BattlerDraggedMessage { Platform::Vector2 normalizedDelta; };

// Nothing publishes these yet.
struct EquipPartMessage { std::string partItemInstanceId; };
struct ChangeColorMessage { Platform::Color color; };
struct ResetColorMessage { std::string colorName; };
struct OpenColorPickerMessage { std::string colorName; };
struct AcceptColorPickerMessage {};
struct CancelColorPickerMessage {};
struct CopyColorMessage {};
struct PasteColorMessage {};
struct OpenColorTabMessage {};

} // namespace ZUB
