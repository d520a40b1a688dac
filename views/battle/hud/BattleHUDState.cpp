#include "views/battle/hud/BattleHUDState.h"

#include "battle/content/BattleDefinition.h"
#include "battle/content/SimulationIds.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleInputModel.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/CardHand.h"
#include "simulation/InputBuffer.h"

namespace ZUB
{

using namespace Propagator;

namespace
{

template <typename T>
using Property = std::shared_ptr<Platform::ReactiveProperty<T>>;

// A value that the HUD shows. Its observers are only notified if it changes.
template <typename T>
struct Shown
{
    Property<T> property;

    explicit Shown(NodeGroupComposer& composer, T initial = T()) : property(composer.ReactiveProperty(initial)) {}
    void Set(const T& value) const
    {
        if (property->Value() != value) // so that equal texts aren't copied
            property->SetValue(value);
    }
    SharedValue<T> In(NodeGroupComposer& composer) const { return composer.Convert(property); }
};

struct ShownBattler
{
    Shown<int> id;
    Shown<std::string> name;
    Shown<int> maxHealth;
    Shown<int> currentHealth;

    explicit ShownBattler(NodeGroupComposer& composer)
        : id(composer), name(composer), maxHealth(composer), currentHealth(composer)
    {}
    void Set(int index, const BattleViewDefinition& definition, const BattlerCoreState& battler) const
    {
        id.Set(index);
        name.Set(definition.battlerViews.at(static_cast<std::size_t>(index)).name);
        maxHealth.Set(battler.health.maxValue);
        currentHealth.Set(battler.health.value);
    }
    BattlerHUDInput In(NodeGroupComposer& composer) const
    {
        return {id.In(composer), name.In(composer), maxHealth.In(composer), currentHealth.In(composer)};
    }
};

struct ShownSlot
{
    Shown<int> card;
    Shown<std::string> cardId;
    Shown<bool> disabled;
    Shown<bool> isWaiting;

    explicit ShownSlot(NodeGroupComposer& composer)
        : card(composer, -1), cardId(composer), disabled(composer), isWaiting(composer)
    {}
};

template <typename T, std::size_t... index>
std::array<T, sizeof...(index)> MakeEach(NodeGroupComposer& composer, std::index_sequence<index...>)
{
    return {(static_cast<void>(index), T(composer))...};
}

// The simulation id of a card, -1 for an empty slot.
int CardAt(const BattleModel& battle, int player, int position)
{
    const BattlerInputState& input = battle.BattleState().inputState.battlers.at(static_cast<std::size_t>(player));
    if (player >= battle.Databases().BattlerCount())
        return -1;
    return GetCardInstance(battle.Databases().battlerDatabase->Item(player), input, position).cardId;
}

const std::string&
CardIdAt(const BattleModel& battle, const ISimulationIdToAssetIdMapper& mapper, int player, int position)
{
    static const std::string s_none;
    const int card = CardAt(battle, player, position);
    const std::string* id = card < 0 ? nullptr : mapper.GetCardId(card);
    return id ? *id : s_none;
}

GameInputActions FindFittingSuper(const BattleModel& battle, int player)
{
    const auto cardAt = [&](int slot) -> const CardData* {
        const int card = CardAt(battle, player, slot);
        return card < 0 ? nullptr : &battle.Databases().cardDatabase.Item(card);
    };
    for (int first = 0; first < BattleConstants::HandSize; ++first)
        for (int second = 0; second < BattleConstants::HandSize; ++second)
        {
            const CardData* from = cardAt(first);
            const CardData* to = cardAt(second);
            if (first != second && from && to && from->finalStanceId == to->initialStanceId)
                return GetSuperInputFromCardIndexes(first, second);
        }
    return GameInputActions::Invalid;
}

// The slots of the hand whose cards are buffered until the battler is free.
std::array<bool, BattleConstants::HandSize>
FindWaitingCards(const BattlerInputState& input, int nextTick, GameInputActions waitingCard)
{
    std::array<bool, BattleConstants::HandSize> isWaiting{};
    const auto add = [&](GameInputActions code) {
        if (IsCard(code))
            isWaiting[static_cast<std::size_t>(GetCardIndexFromInput(code))] = true;
        if (!IsSuper(code))
            return;
        const auto [first, second] = GetCardIndexesFromSuperInput(code);
        isWaiting[static_cast<std::size_t>(first)] = isWaiting[static_cast<std::size_t>(second)] = true;
    };
    add(waitingCard);
    if (nextTick > 0)
        InputBuffer::ForEachPress(input, nextTick - 1, [&](int, int, GameInputActions code) { add(code); });
    return isWaiting;
}

// The simulation counts the hits on a battler until he recovers. But a combo also ends when the attacker is hit, so the
// hits of ended combos have to be subtracted.
struct EndedCombos
{
    using Counter = decltype(BattlerCoreState::hitCounter);

    std::array<Counter, 2> hits{}; // for each victim: the hits of ended combos that the simulation still counts

    // Call after each tick.
    void Advance(const CoreState& core)
    {
        for (std::size_t victim = 0; victim < 2; ++victim)
        {
            const Counter& counted = core.battlers[victim].hitCounter;
            const bool isAttackerHit = core.battlers[1 - victim].state.hitStun > 0;
            auto& [count, damage] = hits[victim];
            count = isAttackerHit ? counted.value : std::min(count, counted.value);
            damage = isAttackerHit ? counted.totalDamage : std::min(damage, counted.totalDamage);
        }
    }
};

class BattleReader
{
public:
    EndedCombos endedCombos;
    bool isEndConfirmed = false;

    explicit BattleReader(NodeGroupComposer& composer)
        : _gameState(composer), _gameStateTick(composer), _gameWinner(composer), _isEndConfirmed(composer),
          _time(composer), _localBattler(composer), _targetBattler(composer), _stamina(composer),
          _lacksStamina(composer), _cardCount(composer), _continuable(composer),
          _sequence(MakeEach<Shown<std::string>>(composer, std::make_index_sequence<BattleConstants::QueueSize>())),
          _hitCount(composer), _totalDamage(composer),
          _hand(MakeEach<ShownSlot>(composer, std::make_index_sequence<BattleConstants::HandSize>())),
          _fittingSuper(composer, GameInputActions::Invalid), _canPlaySuper(composer)
    {}

    void ReadNothing() const { _gameState.Set(TickType::Invalid); }

    void Read(
        const BattleModel& battle, const ISimulationIdToAssetIdMapper& mapper, const BattleViewDefinition& definition,
        int player, int draggedSlot, GameInputActions waitingCard)
    {
        const CoreState& core = battle.BattleState().coreState;
        const GlobalBattleState& global = core.globalBattleState;
        _gameState.Set(global.tickType);
        _gameStateTick.Set(global.globalTick - global.globalStateStartTick);
        _gameWinner.Set(core.gameResult);
        _isEndConfirmed.Set(isEndConfirmed);
        _time.Set(global.timeLimitRemainingTicks);

        const BattlerCoreState& local = core.battlers.at(static_cast<std::size_t>(player));
        const int targetId = local.targeter.target;
        const BattlerCoreState& target = core.battlers.at(static_cast<std::size_t>(targetId));
        _localBattler.Set(player, definition, local);
        _targetBattler.Set(targetId, definition, target);
        _stamina.Set(static_cast<float>(local.stamina.value) / BattleConstants::TicksPerStamina);
        const auto& [endedHits, endedDamage] = endedCombos.hits.at(static_cast<std::size_t>(targetId));
        // The hit counter and the super's cards would distract from the winner.
        const bool isOver = global.tickType >= TickType::KOFinish;
        _hitCount.Set(isOver ? 0 : target.hitCounter.value - endedHits);
        _totalDamage.Set(target.hitCounter.totalDamage - endedDamage);

        ReadSequence(battle, mapper, player, isOver);
        if (core.gameResult.gameEndReason == GameEndReason::None) // after the end, the hand no longer changes
            ReadHand(battle, mapper, player, draggedSlot, waitingCard);
        const GameInputActions super = FindFittingSuper(battle, player);
        _fittingSuper.Set(super);
        const BattlerInputState& input = battle.BattleState().inputState.battlers[static_cast<std::size_t>(player)];
        _canPlaySuper.Set(super != GameInputActions::Invalid && input.playableInput.Has(static_cast<int>(super)));
    }

    BattleHUDState In(NodeGroupComposer& composer) const
    {
        BattleHUDState state;
        state.localBattler = _localBattler.In(composer);
        state.targetBattler = _targetBattler.In(composer);
        state.message = {
            _gameState.In(composer), _gameStateTick.In(composer), _gameWinner.In(composer),
            _isEndConfirmed.In(composer), state.localBattler.battlerId};
        state.time = _time.In(composer);
        state.stamina = _stamina.In(composer);
        state.lacksStamina = _lacksStamina.In(composer);
        state.sequence = {_cardCount.In(composer), _continuable.In(composer), {}};
        for (std::size_t i = 0; i < _sequence.size(); ++i)
            state.sequence.cards[i] = _sequence[i].In(composer);
        state.hitCounter = {_hitCount.In(composer), _totalDamage.In(composer)};
        for (std::size_t i = 0; i < _hand.size(); ++i)
            state.hand[i] = {
                _hand[i].card.In(composer), _hand[i].cardId.In(composer), _hand[i].disabled.In(composer),
                _hand[i].isWaiting.In(composer)};
        state.fittingSuper = _fittingSuper.In(composer);
        state.canPlaySuper = _canPlaySuper.In(composer);
        return state;
    }

private:
    // The running super's cards are the last ones in the battler's list, in reverse order.
    void
    ReadSequence(const BattleModel& battle, const ISimulationIdToAssetIdMapper& mapper, int player, bool isOver) const
    {
        const BattlerInputState& input = battle.BattleState().inputState.battlers[static_cast<std::size_t>(player)];
        const int count = isOver ? 0 : input.superLength;
        for (int i = 0; i < BattleConstants::QueueSize; ++i)
        {
            const int position = i < count ? input.cards.length - 1 - i : -1;
            _sequence[static_cast<std::size_t>(i)].Set(CardIdAt(battle, mapper, player, position));
        }
        _cardCount.Set(count);
        _continuable.Set(
            count > 0 && count < BattleConstants::QueueSize &&
            battle.BattleState().inputState.superExecution.nextPreActionIndex < count);
    }

    // While a card is dragged, the others show whether they can form a super with it.
    void ReadHand(
        const BattleModel& battle, const ISimulationIdToAssetIdMapper& mapper, int player, int draggedSlot,
        GameInputActions waitingCard) const
    {
        const BattlerInputState& input = battle.BattleState().inputState.battlers[static_cast<std::size_t>(player)];
        const auto isWaiting =
            FindWaitingCards(input, battle.BattleState().coreState.globalBattleState.globalTick, waitingCard);
        int cost = 0;
        for (int i = 0; i < BattleConstants::HandSize; ++i)
        {
            const ShownSlot& slot = _hand[static_cast<std::size_t>(i)];
            const int code = draggedSlot < 0 ? static_cast<int>(GameInputActions::Card0) + i
                                             : static_cast<int>(GetSuperInputFromCardIndexes(draggedSlot, i));
            slot.disabled.Set(draggedSlot != i && !input.playableInput.Has(code));
            slot.isWaiting.Set(isWaiting[static_cast<std::size_t>(i)]);
            slot.cardId.Set(CardIdAt(battle, mapper, player, i));
            slot.card.Set(i < input.cards.length ? input.cards[i] : -1);
            if (const int card = CardAt(battle, player, i); card >= 0 && isWaiting[static_cast<std::size_t>(i)])
                cost += battle.Databases().cardDatabase.Item(card).cost;
        }
        _lacksStamina.Set(static_cast<float>(cost) > _stamina.property->Value());
    }

    Shown<TickType> _gameState;
    Shown<int> _gameStateTick;
    Shown<GameResult> _gameWinner;
    Shown<bool> _isEndConfirmed;
    Shown<int> _time;
    ShownBattler _localBattler;
    ShownBattler _targetBattler;
    Shown<float> _stamina;
    Shown<bool> _lacksStamina;
    Shown<int> _cardCount;
    Shown<bool> _continuable;
    std::array<Shown<std::string>, BattleConstants::QueueSize> _sequence;
    Shown<int> _hitCount;
    Shown<int> _totalDamage;
    std::array<ShownSlot, BattleConstants::HandSize> _hand;
    Shown<GameInputActions> _fittingSuper;
    Shown<bool> _canPlaySuper;
};

} // namespace

BattleHUDState ReadBattle(NodeGroupComposer& composer, const BattleHUDModels& models)
{
    const auto reader = std::make_shared<BattleReader>(composer);
    composer.SingleFactoryNode(models.simulation, [reader](NodeGroupComposer& battle, const auto& simulation) {
        reader->endedCombos = {};
        reader->isEndConfirmed = false;
        if (!simulation)
            return;
        const auto listen = [&](Platform::DisposableHandle subscription) {
            battle.DisposableObjects().Add(std::move(subscription));
        };
        const auto advance = [reader](const auto& tick) {
            reader->endedCombos.Advance(tick.battleModel.BattleState().coreState);
        };
        listen(simulation->TickConfirmed().Subscribe(advance));
        listen(simulation->TickConfirmed().Subscribe([reader](const ConfirmedTick& tick) {
            reader->isEndConfirmed =
                tick.battleModel.BattleState().coreState.globalBattleState.tickType >= TickType::KOPause;
        }));
        listen(simulation->TickPredicted().Subscribe(advance));
        const auto snapshot = std::make_shared<EndedCombos>();
        listen(simulation->CreateSnapshot().Subscribe([=] { *snapshot = reader->endedCombos; }));
        listen(simulation->RollbackToSnapshot().Subscribe([=] { reader->endedCombos = *snapshot; }));
    });
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto definition = GetValue(subscriptions, models.definition);
        const auto simulation = GetValue(subscriptions, models.simulation);
        const auto input = GetValue(subscriptions, models.input);
        const auto view = definition ? GetValue(subscriptions, definition->BattleViewDefinition()) : nullptr;
        const auto battle = simulation ? GetValue(subscriptions, simulation->BattleModel()) : nullptr;
        const auto mapper = simulation ? GetValue(subscriptions, simulation->SimulationIdToAssetIdMapper()) : nullptr;
        if (!view || !battle || !mapper)
            return reader->ReadNothing();
        reader->Read(
            *battle, *mapper, *view, GetValue(subscriptions, definition->LocalPlayerIndex()),
            input ? GetValue(subscriptions, input->DraggingCardIndex()) : -1,
            input ? GetValue(subscriptions, input->WaitingCard()) : GameInputActions::Invalid);
    });
    return reader->In(composer);
}

} // namespace ZUB
