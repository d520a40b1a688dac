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

// One thing that the player gets, for as long as the composer's group lasts. The reward's record names the template.
class RewardPresenter : public Platform::Component
{
public:
    virtual void
    Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) = 0;
};

// The template that a record in content/views names. The simple one for unknown names.
const Platform::Template<RewardPresenter>& RewardTemplate(std::string_view name);

// A picture and an amount.
class SimpleRewardPresenter : public RewardPresenter
{
public:
    Platform::Ref<Platform::Image> rewardImage;
    Platform::Ref<Platform::LocalizedText> amountLocalizer;
    Platform::Ref<Platform::LocalizedText> nameLocalizer;

    void Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) override;
};

// With the trainer's name and face.
class TrainerRewardPresenter final : public SimpleRewardPresenter
{
public:
    void Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) override;
};

// With the training's name, and how long it takes.
class TrainingRewardPresenter final : public SimpleRewardPresenter
{
public:
    Platform::Ref<Platform::LocalizedText> trainingDurationLocalizer;

    void Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) override;
};

// All are drawn for 300 x 540 and fit into any rectangle.
inline constexpr Platform::Vector2 k_rewardSize{300, 540};

} // namespace ZUB
