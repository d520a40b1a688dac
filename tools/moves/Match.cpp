#include "tools/moves/Match.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/OpponentDataDefinition.h"
#include "battle/runtime/CircularPlayerInputs.h"
#include "battle/runtime/HeadlessBattle.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Random.h"
#include "platform/frame/FrameLoop.h"
#include "simulation/BattleConstants.h"
#include "simulation/BattleModel.h"
#include "simulation/GameInputActions.h"
#include "tools/battle/BattlePicture.h"

#include <algorithm>
#include <cmath>

using namespace ZUB;

namespace
{

// Presses whatever comes to mind, supers above all, so that everything happens sooner or later.
class Rowdy final : public IBattleAIUpdater
{
public:
    Rowdy(CircularBattleInputs& inputs, int player, Platform::Random& random)
        : _inputs(*inputs.GetPlayerInputs(player)), _random(random)
    {
        _inputs.SetInput(0, 0);
    }

    void Update(const BattleModel& model) override
    {
        const CoreState& state = model.BattleState().coreState;
        if (_ticks-- <= 0)
        {
            const Float2 a = state.battlers[0].position.value;
            const Float2 b = state.battlers[1].position.value;
            _input = Choose(std::hypot(a.x - b.x, a.y - b.y));
            _ticks = _input == GameInputActions::Guard ? 30 : 4;
        }
        _inputs.SetInput(state.globalBattleState.globalTick, static_cast<int>(_input));
    }
    bool NeedsForecasts() const override { return false; }

private:
    GameInputActions Choose(float distance)
    {
        using enum GameInputActions;
        const auto oneOf = [this](GameInputActions first, GameInputActions last) {
            return static_cast<GameInputActions>(_random.Range(static_cast<int>(first), static_cast<int>(last) + 1));
        };
        const int mood = _random.Range(0, 100);
        if (distance > 2.6F && mood < 55)
            return HomingDash;
        if (mood < 25)
            return oneOf(Super01, Super32);
        if (mood < 50)
            return oneOf(Card0, Card3);
        if (mood < 75)
            return Normal;
        if (mood < 92)
            return oneOf(DodgeLeft, Backdash);
        return mood < 96 ? Guard : Idle;
    }

    IPlayerInputs& _inputs;
    Platform::Random& _random;
    GameInputActions _input = GameInputActions::Idle;
    int _ticks = 0;
};

Frame FrameOf(const BattleState& state, const AssetsDatabase& names)
{
    Frame frame;
    for (std::size_t i = 0; i < 2; i++)
    {
        const BattlerCoreState& battler = state.coreState.battlers[i];
        const std::string* id = names.GetStateId(battler.state.stateId);
        frame.fighters[i] = {
            id ? *id : "",
            battler.state.currentTick,
            battler.paused.ticks > 0 || battler.state.partialTick > 0,
            {battler.position.value.x, battler.position.value.y},
            {battler.direction.value.x, battler.direction.value.y}};
    }
    return frame;
}

class Match
{
public:
    Match(int seed, const std::vector<std::string>& states) : _random(static_cast<std::uint64_t>(seed))
    {
        const auto content = OpenBattleContent();
        RegisterBattleContent(assets, content);
        const auto opponents = LoadBattleContent<OpponentDataDefinition>(*content, "OpponentData");
        BattleDefinition definition;
        for (int i = 0; i < 2; i++)
        {
            BattlerDefinition battler = opponents->CreateBattler(3000, "Anyone", "", _random).first;
            std::vector<std::string> cards = opponents->cards;
            std::ranges::rotate(cards, cards.begin() + _random.Range(0, static_cast<int>(cards.size())));
            std::size_t slot = 0;
            for (const std::string& card : cards)
                if (slot < battler.deck.size() &&
                    std::ranges::any_of(states, [&](const std::string& state) { return state.starts_with(card); }))
                    battler.deck[slot++].cardId = card;
            const auto count = static_cast<int>(opponents->basicStateSets.size());
            battler.basicStateSet = opponents->basicStateSets[static_cast<std::size_t>((seed + i) % count)];
            definition.battlers.push_back(std::move(battler));
        }
        PreloadNow(database, definition, frames);
        for (const int player : {0, 1})
            battle.AddPlayer(std::make_unique<Rowdy>(battle.Inputs(), player, _random));
        battle.Model().CreateBattleModel(
            definition,
            BattleInitialSettings(
                false, true, 9000, BattleConstants::InitialStamina, 90 * BattleConstants::TicksPerSecond),
            battle.BattleInputs(), database, BattleSimulationDatabasesCreator());
        battle.Model().SetSimulationIdToAssetIdMapper({std::shared_ptr<void>(), &database});
    }

    Platform::FrameLoop frames;
    Platform::Jobs jobs;
    Platform::Assets assets{frames, jobs};
    AssetsDatabase database{assets};
    HeadlessBattle battle{jobs, 0};

private:
    Platform::Random _random;
};

} // namespace

std::vector<Frame> PlayMatch(int seed, const std::vector<std::string>& states)
{
    Match match(seed, states);
    std::vector<Frame> film;
    const auto watching = match.battle.Model().TickConfirmed().Subscribe(
        [&](const auto& tick) { film.push_back(FrameOf(tick.battleModel.BattleState(), match.database)); });
    match.battle.Run();
    return film;
}

void ShowMatch(
    int seed, const std::vector<std::string>& states, const std::array<std::string, 2>& fighters,
    const std::vector<std::size_t>& ticks, const std::function<void(std::size_t tick, BattlePicture& picture)>& show)
{
    Match match(seed, states);
    BattlePicture picture(match.frames, match.assets, match.battle.Model(), {fighters[0], fighters[1]}, {});
    std::size_t count = 0;
    const auto counting = match.battle.Model().TickConfirmed().Subscribe([&](const auto&) { count++; });
    for (const std::size_t tick : ticks)
    {
        while (count <= tick && !match.battle.IsOver())
            match.battle.Step();
        show(tick, picture);
    }
}
