#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

#include <cstddef>

namespace Platform
{
class Image;
class Text;
} // namespace Platform

namespace ZUB
{

struct BattleViewDefinition;
class IObservableBattleDefinitionModel;
class UIFilledBar;

// The loading screen, which shows who fights whom until the battle begins.
class LoadingPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> upperHalf; // the two halves slide apart when the battle begins
    Platform::Ref<Platform::SceneObject> lowerHalf;
    Platform::Ref<Platform::Image> localBattlerImage;
    Platform::Ref<Platform::Image> opponentBattlerImage;
    Platform::Ref<Platform::Text> localBattlerName;
    Platform::Ref<Platform::Text> opponentBattlerName;
    Platform::Ref<Platform::Text> loadingText;
    Platform::Ref<Platform::Text> preparingText; // replaces loadingText in the last seconds
    Platform::Ref<UIFilledBar> loadingBar;
    Platform::Ref<Platform::Text> loadingPercentageText;

    // The battle clock's current tick, negative before the battle begins.
    void SetAdjustedFrame(int frame);
    // Decodes one of the HUD's pictures, so that the fight's first frame needn't decode them all.
    void ReadyNextPicture();

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    std::size_t _readyPictures = 0;
};

LoadingPresenter& BuildLoading(Platform::SceneObject& root);
inline constexpr Platform::Template<LoadingPresenter> k_loading{"Loading", BuildLoading};

// The avatar URL or id of a player's picture on the loading screen. If both players have the same avatar, the
// opponent's picture is in second colours (SecondColors.h), as in the fight.
std::string PosterOf(const BattleViewDefinition& battle, int localPlayer, bool isOpponent);
// The result of PosterOf for the current battle. Empty until the battle is known.
SharedValue<std::string> AvatarAddress(
    Propagator::NodeGroupComposer& composer,
    const SharedValue<std::shared_ptr<IObservableBattleDefinitionModel>>& definition, bool isOpponent);

// How far the loading bar is filled on this tick, from 0 to 1.
float LoadingProgress(int adjustedFrame);

} // namespace ZUB
