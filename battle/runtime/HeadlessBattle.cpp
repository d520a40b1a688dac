#include "battle/runtime/HeadlessBattle.h"

#include "battle/content/IAssetsDatabase.h"
#include "platform/frame/FrameLoop.h"
#include "simulation/BattleModel.h"
#include "simulation/GameInputActions.h"

#include <algorithm>

namespace ZUB
{

// Returns wrong inputs for all ticks that aren't confirmed yet, so that predictions fail.
class HeadlessBattle::PartlyKnownInputs final : public IBattleInputs
{
public:
    explicit PartlyKnownInputs(std::shared_ptr<const IBattleInputs> inputs) : _inputs(std::move(inputs)) {}

    int Count() const { return _count; }
    void ConfirmNext() { _count++; }

    int GetFirstUnconfirmedIndex() const override { return _count; }
    int GetInput(int frame, int player) const override
    {
        constexpr int k_codes = static_cast<int>(GameInputActions::Super32) + 1;
        const int input = _inputs->GetInput(frame, player);
        return frame < _count ? input : (input + 1 + frame % (k_codes - 1)) % k_codes;
    }

private:
    const std::shared_ptr<const IBattleInputs> _inputs;
    int _count = 0;
};

HeadlessBattle::HeadlessBattle(Platform::Jobs& jobs, int mispredictedTicks)
    : _mispredictedTicks(mispredictedTicks), _knownInputs(std::make_shared<PartlyKnownInputs>(_inputs)),
      _model(_nodeGraph, {1, 2}, jobs)
{}

std::shared_ptr<const IBattleInputs> HeadlessBattle::BattleInputs() const { return _knownInputs; }

AdjustedTime HeadlessBattle::UpdateAndGetAdjustedTime()
{
    _knownInputs->ConfirmNext();
    return {_knownInputs->Count() + _predictedTicks, 0};
}

void HeadlessBattle::Update(const BattleModel& battleModel)
{
    for (const auto& player : _players)
        player->Update(battleModel);

    const BattleState& state = battleModel.BattleState();
    const int tick = state.coreState.globalBattleState.globalTick - 1;
    for (int player = 0; player < 2; player++)
        if (const int input = _inputs->GetInput(tick, player); input != static_cast<int>(GameInputActions::Idle))
            _played[static_cast<std::size_t>(player)].emplace(tick, input);

    if (state.coreState.globalBattleState.tickType == TickType::OutroIdle && !IsOver())
        _finalState = state;
}

bool HeadlessBattle::NeedsForecasts() const
{
    return std::ranges::any_of(_players, [](const auto& player) { return player->NeedsForecasts(); });
}

void PreloadNow(
    IAssetsDatabaseLoader& assetsDatabase, const BattleDefinition& battleDefinition, Platform::FrameLoop& frameLoop)
{
    const auto preload = assetsDatabase.PreloadFromBattleDefinition(battleDefinition);
    while (!preload.HasEnded())
        frameLoop.Step(1.0 / 60);
    if (preload.IsFailed())
        std::rethrow_exception(preload.Exception());
}

} // namespace ZUB
