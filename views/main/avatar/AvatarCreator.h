#pragma once

#include "framework/messaging/AssetType.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

#include <vector>

namespace Platform
{
class CanvasGroup;
}

namespace ZUB
{

class AvatarCreatorCategoryPresenter;
class ReadyPlayerMeAvatarCreatorView;

// The avatar editor. It shows a draft of the avatar, and publishes the player's changes to it as messages.
class ReadyPlayerMeAvatarCreatorPresenter : public ScreenPresenter
{
public:
    Platform::Ref<ReadyPlayerMeAvatarCreatorView> view;
    Platform::Ref<Platform::SceneObject> cameraDraggerRoot;
    Platform::Ref<Platform::SceneObject> colorsRoot;
    Platform::Ref<Platform::SceneObject> colorsContainer;
    Platform::Ref<Platform::SceneObject> headCategoryGroup;
    Platform::Ref<Platform::SceneObject> outfitCategoryGroup;
    Platform::Ref<Platform::SceneObject> categoryLoadingElement;
    std::vector<Platform::Ref<AvatarCreatorCategoryPresenter>> categoryPresenters;
    std::vector<Platform::Ref<Platform::CanvasGroup>> choices; // disabled while a change is being sent

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    struct Values; // the editor's state, as reactive values

    void PresentFighter(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
    void PresentAssets(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
    void PresentColors(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
};

ReadyPlayerMeAvatarCreatorPresenter& BuildAvatarCreator(Platform::SceneObject& root);
inline constexpr Platform::Template<ReadyPlayerMeAvatarCreatorPresenter> k_avatarCreator{
    "AvatarCreator", BuildAvatarCreator};

// Whether the category contains clothes, for which the camera shows the whole fighter. All others are for the head.
bool IsOutfitCategory(AssetType category);
// The category of the matching colours, such as HairColor for HairStyle; None if there are none.
AssetType ColorCategoryOf(AssetType category);

} // namespace ZUB
