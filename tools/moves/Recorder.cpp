#include "tools/moves/Recorder.h"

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

#include <algorithm>
#include <cmath>

using namespace ZUB;

namespace
{

constexpr int k_mostBattles = 150;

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

// Cuts a battle into takes, and keeps the better ones.
void Cut(const std::vector<Frame>& film, const std::vector<std::string>& states, std::map<std::string, Take>& takes)
{
    for (const int fighter : {0, 1})
    {
        const auto of = [&](std::size_t i) -> const Frame::Fighter& {
            return film[i].fighters[static_cast<std::size_t>(fighter)];
        };
        for (std::size_t i = 1; i < film.size(); i++)
        {
            if (of(i).state == of(i - 1).state && of(i).tick >= of(i - 1).tick)
                continue;
            const std::string& state = of(i).state;
            if (std::ranges::find(states, state) == states.end())
                continue;
            Take take{fighter};
            for (std::size_t k = i; k < film.size() && of(k).state == state && (k == i || of(k).tick >= of(k - 1).tick);
                 k++)
            {
                take.hits = take.hits || of(k).isHeld;
                take.frames.push_back(film[k]);
            }
            const auto known = takes.find(state);
            if (known == takes.end() || (take.hits && !known->second.hits) ||
                (take.hits == known->second.hits && take.frames.size() > known->second.frames.size()))
                takes[state] = std::move(take);
        }
    }
}

std::vector<Frame> Film(const Platform::AssetFolder& content, const std::vector<std::string>& states, int seed)
{
    Platform::FrameLoop frames;
    Platform::Jobs jobs;
    Platform::Assets assets(frames, jobs);
    RegisterBattleContent(assets, OpenBattleContent());
    Platform::Random random(static_cast<std::uint64_t>(seed));
    const auto opponents = LoadBattleContent<OpponentDataDefinition>(content, "OpponentData");
    BattleDefinition definition;
    for (int i = 0; i < 2; i++)
    {
        BattlerDefinition battler = opponents->CreateBattler(3000, "Anyone", "", random).first;
        // Decks of the cards that are asked for; the others by chance.
        std::size_t slot = 0;
        std::vector<std::string> cards = opponents->cards;
        std::ranges::rotate(cards, cards.begin() + random.Range(0, static_cast<int>(cards.size())));
        for (const std::string& card : cards)
            if (slot < battler.deck.size() &&
                std::ranges::any_of(
                    states, [&](const std::string& state) { return state.starts_with(card); }) &&
                random.Range(0, 3) > 0)
                battler.deck[slot++].cardId = card;
        const auto count = static_cast<int>(opponents->basicStateSets.size());
        battler.basicStateSet = opponents->basicStateSets[static_cast<std::size_t>((seed + i) % count)];
        definition.battlers.push_back(std::move(battler));
    }
    AssetsDatabase database(assets);
    PreloadNow(database, definition, frames);
    HeadlessBattle battle(jobs, 0);
    for (const int player : {0, 1})
        battle.AddPlayer(std::make_unique<Rowdy>(battle.Inputs(), player, random));
    battle.Model().CreateBattleModel(
        definition,
        BattleInitialSettings(false, true, 9000, BattleConstants::InitialStamina, 90 * BattleConstants::TicksPerSecond),
        battle.BattleInputs(), database, BattleSimulationDatabasesCreator());
    std::vector<Frame> film;
    const auto watching = battle.Model().TickConfirmed().Subscribe(
        [&](const auto& tick) { film.push_back(FrameOf(tick.battleModel.BattleState(), database)); });
    battle.Run();
    return film;
}

} // namespace

std::map<std::string, Take> Record(const std::vector<std::string>& states)
{
    const auto content = OpenBattleContent();
    std::map<std::string, Take> takes;
    for (int seed = 0; seed < k_mostBattles; seed++)
    {
        Cut(Film(*content, states, seed), states, takes);
        if (takes.size() == states.size() && seed >= 3)
            break;
    }
    return takes;
}
