#pragma once

#include "avatars/AvatarRecords.h"
#include "framework/messaging/AvatarMessages.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/widgets/Plate.h"

#include <memory>

namespace Platform
{
class Graphic;
class Image;
struct Sprite;
} // namespace Platform

namespace ZUB
{

class AvatarAssetRequests;

// A tab that opens the avatar pieces of one category.
class AvatarCreatorCategoryPresenter : public ViewBase
{
public:
    AssetType category = AssetType::None;
    Platform::Ref<Plate> background;
    Platform::Ref<Platform::Image> icon;

    void Present(Propagator::NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model);

    void SetSelected(bool isSelected);
    void ButtonClicked() const { Publish(SetAvatarCreatorCategoryMessage{category}); }
};

// `picture` is the icon's file name in the folder "wardrobe".
AvatarCreatorCategoryPresenter& AddCategoryTab(Platform::SceneObject& parent, AssetType category, const char* picture);

// A colour swatch.
class AvatarColorPresenter : public ViewBase
{
public:
    Platform::Ref<Platform::Graphic> image;

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model, const AssetColor& color,
        const SharedValue<bool>& isSelected);

    void SetSelected(bool isSelected);
    void ButtonClicked() const { Publish(UpdateAvatarAssetMessage{_color.assetType, _color.id}); }

private:
    AssetColor _color;
};

// Parses "#" followed by 3, 4, 6 or 8 hexadecimal digits. Returns white for any other text.
Platform::Color ColorFromHex(std::string_view text);

AvatarColorPresenter& BuildAvatarColor(Platform::SceneObject& root);
inline constexpr Platform::Template<AvatarColorPresenter> k_avatarColor{"Color", BuildAvatarColor};

// A tile that puts on an avatar piece. A tile without an id takes off the current piece.
class AvatarAssetPresenter : public ViewBase
{
public:
    Platform::Ref<Plate> frame;
    Platform::Ref<Platform::Image> image;
    Platform::Ref<Platform::SceneObject> selected;
    Platform::Ref<Platform::SceneObject> loading;

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model, const PartnerAsset& asset,
        const SharedValue<bool>& isSelected, const std::shared_ptr<AvatarAssetRequests>& requests);

    void SetSelected(bool isSelected);
    void ShowPicture(std::shared_ptr<const Platform::Sprite> sprite);
    void ButtonClicked() const;

private:
    PartnerAsset _asset;
};

AvatarAssetPresenter& BuildAvatarAsset(Platform::SceneObject& root);
inline constexpr Platform::Template<AvatarAssetPresenter> k_avatarAsset{"Asset", BuildAvatarAsset};

} // namespace ZUB
