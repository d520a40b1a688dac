#pragma once

#include "platform/scene/Template.h"
#include "platform/tween/Sequence.h"
#include "views/framework/ScreenPresenter.h"

#include <memory>
#include <vector>

namespace Platform
{
class Image;
struct AudioClip;
struct Sprite;
template <typename T>
class ReactiveProperty;
} // namespace Platform

namespace ZUB
{

class FlyingDrops;

// The home screen: the player's fighter, the fight button, and the buttons that lead to other screens.
class HomePresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::Image> avatarRenderImage; // shows a placeholder until the portrait is loaded
    Platform::Ref<Platform::SceneObject> cameraDraggerRoot;
    struct TrainingSlot
    {
        Platform::Ref<Platform::SceneObject> place;
        Platform::Ref<Platform::SceneObject> noTrainingRoot; // shown while the slot is empty
    };
    std::vector<TrainingSlot> trainingSlots;
    Platform::Ref<Platform::SceneObject> tokenSourceTarget;
    Platform::Ref<Platform::SceneObject> tokenDropTarget;
    Platform::Ref<FlyingDrops> tokenDrops;
    Platform::Sequence attentionAnimation; // animation that draws attention to the fight button

    void FightButtonClicked();

    // Battle tokens that were won already, but aren't shown yet.
    const std::shared_ptr<Platform::ReactiveProperty<int>>& PendingTokens() const { return _pendingTokens; }
    // Hides this many tokens; if animated, they fly in and are shown as they land.
    void AnimateTokens(int amount, bool isAnimated);

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void ConfigureData(Propagator::NodeGroupComposer& composer, Platform::ScopeBuilder& builder) override;
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void PresentFighter(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
    void PresentTrainings(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
    void PresentTokens(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
    void PresentSounds(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);

    std::shared_ptr<const Platform::Sprite> _fallbackAvatarTexture;
    std::shared_ptr<Platform::ReactiveProperty<int>> _pendingTokens;
    Platform::Sequence _tokenDelay;
    std::shared_ptr<const Platform::AudioClip> _fightSound;
    std::shared_ptr<const Platform::AudioClip> _tokenSound;
};

HomePresenter& BuildHome(Platform::SceneObject& root);
inline constexpr Platform::Template<HomePresenter> k_home{"Home", BuildHome};

} // namespace ZUB
