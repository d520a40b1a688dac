#pragma once

#include "platform/scene/Template.h"
#include "platform/tween/Sequence.h"
#include "views/framework/ScreenPresenter.h"

#include <array>
#include <string>

namespace Platform
{
class AudioSource;
class FrostedGlass;
class Image;
class RawImage;
class Text;
} // namespace Platform

namespace ZUB
{

struct BattleResult;
class Disc;
class IObservableScoreModel;
class TextNumberProvider;

// The player's own fighter, large, in front of the fight that has ended.
struct OwnFighter
{
    Platform::Ref<Platform::FrostedGlass> glass;
    Platform::Ref<Disc> light;
    Platform::Ref<Platform::Image> fighter;   // his large portrait; hidden until it is loaded, then slides in
    Platform::Ref<Platform::RawImage> beaten; // replaces the portrait after a defeat: the fighter, out of breath
    Platform::Ref<Platform::AudioSource> music;

    void SetColors(const Platform::Color& wall, const Platform::Color& around) const;
    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& address, bool isBeaten,
        Platform::Scope& resolver) const;
    // For players who stay on this screen. The theme's name is empty if there is none.
    void PlayMusicAfter(
        Propagator::NodeGroupComposer& composer, const std::string& closingTheme,
        const std::shared_ptr<Platform::Scope>& resolver) const;

private:
    void ShowPoster(
        Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& address,
        Platform::Scope& resolver) const;
    void ShowBeaten(
        Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& address,
        Platform::Scope& resolver) const;
};

// The screen after a battle: the result and the rewards.
class ScorePresenter : public ScreenPresenter
{
public:
    OwnFighter ownFighter;
    Platform::Ref<Platform::Text> resultLabel;
    Platform::Ref<Platform::Text> playerNameLabel;
    Platform::Ref<TextNumberProvider> healthValue;
    Platform::Ref<TextNumberProvider> damageValue;
    Platform::Ref<TextNumberProvider> overkillValue;
    Platform::Ref<TextNumberProvider> totalValue;
    Platform::Ref<TextNumberProvider> tokensValue;
    Platform::Ref<Platform::Text> trophiesValue;
    Platform::Ref<Platform::SceneObject> upperPart; // all but the rewards and buttons
    Platform::Ref<Platform::SceneObject> rewardsContainer;
    Platform::Sequence timeline;

    void Show(const BattleResult& result, const std::string& playerName);

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void PresentRewards(
        Propagator::NodeGroupComposer& composer, const SharedValue<std::shared_ptr<IObservableScoreModel>>& score,
        const PresentedScreen& screen);
};

ScorePresenter& BuildScore(Platform::SceneObject& root);
inline constexpr Platform::Template<ScorePresenter> k_score{"Score", BuildScore};

// Shown when the tutorial is complete.
class TutorialCompletePresenter : public ScreenPresenter
{
public:
    OwnFighter ownFighter;

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

TutorialCompletePresenter& BuildTutorialComplete(Platform::SceneObject& root);
inline constexpr Platform::Template<TutorialCompletePresenter> k_tutorialComplete{
    "TutorialComplete", BuildTutorialComplete};

// Formats a number as "+7", "0" or "-12".
std::string SignedNumber(int number);
// The position of a reward. Rewards are in centred rows of at most four.
Platform::Vector2 RewardSlotPosition(int index, int count);

} // namespace ZUB
