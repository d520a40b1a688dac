// The avatar editor, and the 3D battler that the menu shows.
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

struct SetAvatarCreatorCategoryMessage { AssetType Category; };
struct UpdateAvatarAssetMessage { ZUB::AssetType AssetType; std::optional<std::string> Id; }; // none takes it off
struct ChangeGenderMessage {};
struct ChangeBodyShapeMessage {};
struct ToggleOptionsExpandedMessage {};
struct ReadyPlayerMeAvatarCreatedMessage {};

struct TakePhotoMessage {};
struct CreateAvatarFromPNG { Platform::SharedList<std::byte> TextureData; }; // null without a camera

struct BattlerDraggedMessage { Platform::Vector2 NormalizedDelta; };

// Nothing publishes these yet.
struct EquipPartMessage { std::string PartItemInstanceId; };
struct ChangeColorMessage { Platform::Color Color; };
struct ResetColorMessage { std::string ColorName; };
struct OpenColorPickerMessage { std::string ColorName; };
struct AcceptColorPickerMessage {};
struct CancelColorPickerMessage {};
struct CopyColorMessage {};
struct PasteColorMessage {};
struct OpenColorTabMessage {};

} // namespace ZUB
