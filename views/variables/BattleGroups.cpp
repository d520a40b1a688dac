#include "views/variables/BattleGroups.h"

#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/IPlayerData.h"
#include "simulation/BattleModel.h"
#include "views/binding/ConstantVariable.h"
#include "views/variables/ModelValues.h"
#include "views/variables/ViewContexts.h"

namespace ZUB
{
namespace
{

using Platform::TimeSpan;
using Propagator::NodeGroupComposer;

constexpr int k_dailyTrainingMaxProgress = 1000; // tokens that fill the progress bar

SharedValue<int> GetHitCounter(NodeGroupComposer& composer, const DataScope& context)
{
    const auto definition = GetObservableModel<IObservableBattleDefinitionModel>(context, composer);
    const auto simulation = GetObservableModel<IObservableBattleSimulationModel>(context, composer);
    return Compute<int>(composer, [=](auto& subscriptions) -> std::optional<int> {
        const auto battle = GetValue(subscriptions, definition);
        const auto running = GetValue(subscriptions, simulation);
        const auto model = running ? GetValue(subscriptions, running->BattleModel()) : nullptr;
        if (!battle || !model)
            return {};
        const auto& battlers = model->BattleState().coreState.battlers;
        const auto local = static_cast<std::size_t>(GetValue(subscriptions, battle->LocalPlayerIndex()));
        const int hits = battlers[static_cast<std::size_t>(battlers[local].targeter.target)].hitCounter.value;
        return hits > 0 ? std::optional(hits) : std::nullopt;
    });
}

// The player's progress, without the tokens that are still flying to the progress bar.
SharedValue<int> GetProgress(NodeGroupComposer& composer, const DataScope& context)
{
    const auto player = GetObservableModel<IObservablePlayerData>(context, composer);
    const auto animation = context->TryResolve<TokensAnimationData>();
    return Compute<int>(composer, [=](auto& subscriptions) -> std::optional<int> {
        const auto data = GetValue(subscriptions, player);
        if (!data)
            return {};
        const int pending = animation ? GetValue(subscriptions, animation->pendingTokens) : 0;
        return GetValue(subscriptions, data->DailyTrainingProgress()) - pending;
    });
}

template <typename T>
std::shared_ptr<Platform::IBindingVariable> FromProgress(T (*convert)(int progress))
{
    return Variable<T>([convert](NodeGroupComposer& composer, const DataScope& context) {
        return Propagator::SelectToValue(GetProgress(composer, context), composer, convert);
    });
}

using AvailabilityInput = std::pair<std::shared_ptr<IObservableTimeProvider>, std::shared_ptr<IObservablePlayerData>>;

struct Availability
{
    SharedValue<bool> isAvailable;
    SharedValue<TimeSpan> timeUntilAvailable;
};

Availability ProcessAvailability(NodeGroupComposer& composer, const AvailabilityInput& input)
{
    const auto rest = Compute<TimeSpan>(
        composer, [time = input.first, player = input.second](auto& subscriptions) -> std::optional<TimeSpan> {
            const DateTime recharged = GetValue(subscriptions, player->DailyTrainingFullRechargeTime());
            const TimeSpan left = recharged - GetValue(subscriptions, time->CurrentDateTime()) - std::chrono::days(1);
            return std::chrono::ceil<std::chrono::seconds>(std::max(left, TimeSpan()));
        });
    return {Propagator::Convert(rest, [](const TimeSpan& left) { return left <= TimeSpan(); }), rest};
}

template <typename T>
std::shared_ptr<Platform::IBindingVariable> FromAvailability(SharedValue<T> Availability::* value)
{
    return Variable<T>([value](NodeGroupComposer& composer, const DataScope& context) {
        static Propagator::NodeGroupCache<AvailabilityInput, Availability> s_availabilityCache(ProcessAvailability);
        return ComposeFor<T>(
            composer,
            [value](NodeGroupComposer& child, const auto& time, const auto& player) {
                return s_availabilityCache.Execute(child, {time, player}).*value;
            },
            GetObservableModel<IObservableTimeProvider>(context, composer),
            GetObservableModel<IObservablePlayerData>(context, composer));
    });
}

} // namespace

std::shared_ptr<Platform::IBindingVariable> BattleGroup::TryGetValueInternal(std::string_view key)
{
    return key == "hitCounter" ? Variable<int>(GetHitCounter) : nullptr;
}

std::shared_ptr<Platform::IBindingVariable> BattleRewardGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "progress")
        return FromProgress<int>([](int progress) { return std::clamp(progress, 0, k_dailyTrainingMaxProgress); });
    if (key == "maxProgress")
        return std::make_shared<ConstantVariable<int>>(k_dailyTrainingMaxProgress);
    if (key == "progressFactor")
        return FromProgress<float>([](int progress) {
            return std::clamp(static_cast<float>(progress) / k_dailyTrainingMaxProgress, 0.0F, 1.0F);
        });
    if (key == "isComplete")
        return FromProgress<bool>([](int progress) { return progress >= k_dailyTrainingMaxProgress; });
    if (key == "isAvailable")
        return FromAvailability(&Availability::isAvailable);
    if (key == "timeUntilAvailable")
        return FromAvailability(&Availability::timeUntilAvailable);
    return nullptr;
}

} // namespace ZUB
