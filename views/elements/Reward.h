#pragma once

#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"
#include "views/binding/ObservableModel.h"

#include <string>
#include <string_view>

namespace Platform
{
class Image;
class LocalizedText;
} // namespace Platform

namespace ZUB
{

struct RewardInput
{
    std::shared_ptr<ScreenInstanceValue> model; // the screen that shows the reward
    SharedValue<std::string> rewardId;
    SharedValue<int> amount;
    SharedValue<bool> shouldShow;
};

// Shows one reward, until the composer's node group is disposed. The reward's record names the template to use.
class RewardPresenter : public Platform::Component
{
public:
    virtual void
    Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) = 0;
};

// Finds a template by the name in the reward's record (content/views). Unknown names get the simple template.
const Platform::Template<RewardPresenter>& RewardTemplate(std::string_view name);

// Shows a picture and an amount.
class SimpleRewardPresenter : public RewardPresenter
{
public:
    Platform::Ref<Platform::Image> rewardImage;
    Platform::Ref<Platform::LocalizedText> amountLocalizer;
    Platform::Ref<Platform::LocalizedText> nameLocalizer;

    void Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) override;
};

// A SimpleRewardPresenter that also shows the trainer's name and face.
class TrainerRewardPresenter final : public SimpleRewardPresenter
{
public:
    void Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) override;
};

// A SimpleRewardPresenter that also shows the training's name and duration.
class TrainingRewardPresenter final : public SimpleRewardPresenter
{
public:
    Platform::Ref<Platform::LocalizedText> trainingDurationLocalizer;

    void Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) override;
};

// All reward templates are designed at this size, and scaled to fit any rectangle.
inline constexpr Platform::Vector2 k_rewardSize{300, 540};

} // namespace ZUB
