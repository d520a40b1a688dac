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

// The changing room. It shows the draft that the flow keeps, and tells the flow what the player wants.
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
    std::vector<Platform::Ref<Platform::CanvasGroup>> choices; // asleep while a change is on its way

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    struct Values; // of the editor's state

    void PresentFighter(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
    void PresentAssets(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
    void PresentColors(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
};

ReadyPlayerMeAvatarCreatorPresenter& BuildAvatarCreator(Platform::SceneObject& root);
inline constexpr Platform::Template<ReadyPlayerMeAvatarCreatorPresenter> k_avatarCreator{
    "AvatarCreator", BuildAvatarCreator};

// Clothes, which want the whole fighter to be seen. All else is of the head.
bool IsOutfitCategory(AssetType category);
// Whose colours are offered along with the pieces; None for those without.
AssetType ColorCategoryOf(AssetType category);

} // namespace ZUB
