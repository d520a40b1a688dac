#pragma once

#include "framework/screens/Reward.h"
#include "views/elements/Reward.h"

namespace Platform
{
class AudioSource;
}

namespace ZUB
{

struct RewardItemInput
{
    std::shared_ptr<ScreenInstanceValue> model;
    Platform::Ref<Platform::SceneObject> parent;
    SharedValue<bool> shouldShow;
    SharedValue<Reward> reward;
};

// Shows a reward of any kind, which can pop in with an animation.
class RewardItemPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> animationRoot;
    Platform::Ref<Platform::SceneObject> content;
    Platform::Ref<Platform::AudioSource> rewardAudioSource;

    void Present(
        Propagator::NodeGroupComposer& composer, const RewardItemInput& input,
        const std::shared_ptr<Platform::Scope>& resolver, bool playTransition);

private:
    void Appear(bool shouldShow);
};

RewardItemPresenter& BuildRewardItem(Platform::SceneObject& root);
inline constexpr Platform::Template<RewardItemPresenter> k_rewardItem{"RewardItem", BuildRewardItem};

} // namespace ZUB
