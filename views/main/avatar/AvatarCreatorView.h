#pragma once

#include "framework/screens/AvatarProperties.h"
#include "platform/scene/Component.h"

#include <string_view>

namespace Platform
{
class GridGroup;
class Image;
class ScrollView;
class SizeFitter;
} // namespace Platform

namespace ZUB
{

// The editor's panel of avatar pieces: one row below the fighter or, when expanded, a grid over him.
class ReadyPlayerMeAvatarCreatorView : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> optionsRoot;
    Platform::Ref<Platform::ScrollView> assets;
    Platform::Ref<Platform::GridGroup> assetsContainer;
    Platform::Ref<Platform::SizeFitter> assetsFitter;
    Platform::Ref<Platform::SceneObject> assetsExpandIcon; // points up while the panel can be expanded
    Platform::Ref<Platform::SceneObject> keys;             // buttons beside the fighter
    Platform::Ref<Platform::Image> genderIcon;
    Platform::Ref<Platform::Image> bodyShapeIcon;

    void SetOptionsExpanded(bool isExpanded, bool snap);
    // Scrolls a tile to the centre, as far as the ends of the list allow. The tiles must exist already.
    void ScrollToIndex(int index, int count, bool snap);

    // Values without a picture leave the icon unchanged.
    void SetGenderSprite(OutfitGender gender);
    void SetBodyShapeSprite(std::string_view id);

private:
    bool _isExpanded = false;
};

} // namespace ZUB
