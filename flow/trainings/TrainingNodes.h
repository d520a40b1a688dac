#pragma once

#include "flow/RewardReveal.h"
#include "framework/navigation/NavigationNode.h"
#include "framework/screens/INavigationNodeParameter.h"

#include <functional>

namespace ZUB
{

struct TrainingInfoParameters final : INavigationNodeParameter
{
    explicit TrainingInfoParameters(std::string trainingItemInstanceId)
        : trainingItemInstanceId(std::move(trainingItemInstanceId))
    {}
    std::string ToJson() const override { return trainingItemInstanceId; }

    std::string trainingItemInstanceId;
};

struct CompleteTrainingParameters final : INavigationNodeParameter
{
    CompleteTrainingParameters(std::string trainingItemInstanceId, bool isInstant, int accelerationHC)
        : trainingItemInstanceId(std::move(trainingItemInstanceId)), isInstant(isInstant),
          accelerationHC(accelerationHC)
    {}
    std::string ToJson() const override;

    std::string trainingItemInstanceId;
    bool isInstant;     // started and completed at once, with the selected trainers
    int accelerationHC; // hard currency to pay for the remaining time
};

class TrainingInfoNode final : public NavigationNode, public ILocalScopedNavigationNode, public IOnStartNavigationNode
{
public:
    explicit TrainingInfoNode(const NodePlace& place);
    using NavigationNode::CreateCommand;
    NavigationCommand CreateCommand(std::string trainingItemInstanceId)
    {
        return NavigationNode::CreateCommand(TrainingInfoParameters(std::move(trainingItemInstanceId)));
    }

    std::function<NavigationCommand(std::string trainingItemInstanceId, bool isInstant, int accelerationHC)>
        completeTrainingMessageFactory;
    NavigationCommandFactory requestPermissionMessageFactory = NavigationCommand::Back;

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

private:
    NavigationCommand Start(Platform::Scope& container) const;
    Platform::Task<NavigationCommand> WatchAd(Platform::Scope& container) const;
};

class SelectTrainerNode final : public NavigationNode, public IOnStartNavigationNode
{
public:
    explicit SelectTrainerNode(const NodePlace& place);
    void OnStart(NodeExecutionEnvironment& environment) override;
};

class TrainingCompleteNode final : public RewardRevealNodeBase
{
public:
    using RewardRevealNodeBase::CreateCommand;
    using RewardRevealNodeBase::RewardRevealNodeBase;
    NavigationCommand CreateCommand(std::string trainingItemInstanceId, bool isInstant, int accelerationHC)
    {
        return RewardRevealNodeBase::CreateCommand(
            CompleteTrainingParameters(std::move(trainingItemInstanceId), isInstant, accelerationHC));
    }

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Claims the daily reward after battles have filled its progress bar.
class DailyTrainingCompleteNode final : public RewardRevealNodeBase
{
public:
    using RewardRevealNodeBase::RewardRevealNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
