#include "battle/content/BattleTutorialData.h"
#include "battle/runtime/BattleInputMessages.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBus.h"
#include "platform/scene/Canvas.h"
#include "platform/tween/Tween.h"
#include "propagator/ValueConverter.h"
#include "propagator/ValueExtensions.h"
#include "simulation/GameInputActions.h"
#include "tools/gallery/Booklet.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Showcase.h"
#include "views/battle/hud/BattleHUD.h"
#include "views/battle/hud/BattleTutorial.h"
#include "views/battle/hud/GuardButtonControl.h"
#include "views/widgets/Style.h"

#include <algorithm>

namespace Gallery
{

using namespace Platform;
using namespace Propagator;
using namespace ZUB;

namespace
{

constexpr const char* k_deck[] = {"AxeKick", "EnergyBall", "GroundPound", "DynamicEntry",
                                  "Flurry",  "SpinKick",   "ShieldBash",  "BackstepShot"};
constexpr int k_health = 3000;
constexpr int k_deckSize = std::size(k_deck);

template <typename T>
using Property = std::shared_ptr<ReactiveProperty<T>>;

// A fight without an opponent, in which everything on the HUD works: each blow lands, each card is played.
class MockFight : public Component
{
public:
    std::shared_ptr<MessageBus> bus = std::make_shared<MessageBus>();

    BattleHUDState Begin(NodeGroupComposer& composer)
    {
        const auto constant = [](auto value) { return ConstantValue::Create(value); };
        _time = composer.ReactiveProperty(60 * 60);
        _health = composer.ReactiveProperty(k_health);
        _stamina = composer.ReactiveProperty(5.0F);
        _hits = composer.ReactiveProperty(0);
        _damage = composer.ReactiveProperty(0);
        _cardCount = composer.ReactiveProperty(0);
        BattleHUDState state;
        state.localBattler = {constant(0), constant(std::string("Ada")), constant(k_health), constant(2240)};
        state.targetBattler = {
            constant(1), constant(std::string("Grum")), constant(k_health), composer.Convert(_health)};
        _phase = composer.ReactiveProperty(TickType::Intro);
        _phaseTick = composer.ReactiveProperty(0);
        state.message = {
            composer.Convert(_phase), composer.Convert(_phaseTick),
            constant(GameResult{.gameEndReason = GameEndReason::KO, .winnerId = 0}), ConstantValue::True(),
            state.localBattler.battlerId};
        state.time = composer.Convert(_time);
        state.stamina = composer.Convert(_stamina);
        state.lacksStamina = ConstantValue::False();
        state.sequence = {composer.Convert(_cardCount), constant(true), {}};
        for (std::size_t i = 0; i < _sequence.size(); ++i)
        {
            _sequence[i] = composer.ReactiveProperty<std::string>();
            state.sequence.cards[i] = composer.Convert(_sequence[i]);
        }
        state.hitCounter = {composer.Convert(_hits), composer.Convert(_damage)};
        for (std::size_t i = 0; i < _hand.size(); ++i)
        {
            _hand[i] = composer.ReactiveProperty(static_cast<int>(i));
            const auto card = composer.Convert(_hand[i]);
            _disabled[i] = composer.ReactiveProperty(false);
            state.hand[i] = {
                card, Convert(card, [](int index) { return std::string(k_deck[index % k_deckSize]); }),
                composer.Convert(_disabled[i])};
        }
        Listen();
        return state;
    }

protected:
    void OnUpdate() override
    {
        constexpr int k_phaseTicks = 150;
        _phaseTick->SetValue(_phaseTick->Value() + 1);
        if (_phase->Value() != TickType::Normal && _phaseTick->Value() > k_phaseTicks)
        {
            _phase->SetValue(TickType::Normal);
            _health->SetValue(k_health);
        }
        _time->SetValue(std::max(_time->Value() - 1, 0));
        _stamina->SetValue(std::min(_stamina->Value() + 1.0F / BattleConstants::TicksPerStamina, 20.0F));
    }

private:
    void Listen()
    {
        const auto listen = [this](DisposableHandle subscription) {
            _subscriptions.push_back(std::move(subscription));
        };
        listen(bus->Subscribe<BattleSimpleInputMessage>([this](const auto& message) {
            if (message.input >= static_cast<int>(GameInputActions::Normal))
                Strike(90);
        }));
        listen(bus->Subscribe<BattleCardInputMessage>([this](const auto& message) { Play(message.handIndex); }));
        listen(bus->Subscribe<BattleCardBeginDragInputMessage>([this](const auto& message) {
            for (int i = 0; i < BattleConstants::HandSize; ++i) // only neighbouring cards can be combined
                _disabled[static_cast<std::size_t>(i)]->SetValue(
                    message.handIndex >= 0 && std::abs(message.handIndex - i) > 1);
        }));
        listen(bus->Subscribe<BattleCardDragInputMessage>([this](const auto& message) {
            Play(message.initialHandIndex);
            Play(message.finalHandIndex);
        }));
        listen(bus->Subscribe<QuitMessage>([this](const auto&) { Object().FindAbove<Booklet>()->Leaf(1); }));
    }

    void Strike(int damage)
    {
        _hits->SetValue(_hits->Value() + 1);
        _damage->SetValue(_damage->Value() + damage);
        _health->SetValue(std::max(_health->Value() - damage, 0));
        if (_health->Value() > 0)
            return;
        _phase->SetValue(TickType::KOPause);
        _phaseTick->SetValue(0);
    }

    void Play(int slot)
    {
        const auto index = static_cast<std::size_t>(slot);
        const int count = _cardCount->Value() % BattleConstants::QueueSize;
        _sequence[static_cast<std::size_t>(count)]->SetValue(k_deck[_hand[index]->Value() % k_deckSize]);
        _cardCount->SetValue(count + 1);
        _hand[index]->SetValue(_nextCard++);
        _stamina->SetValue(std::max(_stamina->Value() - 2, 0.0F));
        Strike(240);
    }

    std::vector<DisposableHandle> _subscriptions;
    Property<TickType> _phase;
    Property<int> _phaseTick;
    Property<int> _time;
    Property<int> _health;
    Property<float> _stamina;
    Property<int> _hits;
    Property<int> _damage;
    Property<int> _cardCount;
    std::array<Property<std::string>, BattleConstants::QueueSize> _sequence;
    std::array<Property<int>, BattleConstants::HandSize> _hand;
    std::array<Property<bool>, BattleConstants::HandSize> _disabled;
    int _nextCard = BattleConstants::HandSize;
};

} // namespace

namespace
{

// A tutorial with every gesture that its finger can show. Any blow counts as the move that is asked for.
BattleTutorialInput MakeLesson(NodeGroupComposer& composer, const BattleHUDState& state)
{
    static const auto s_lessons = [] {
        using Event = SimulationEventTypes;
        auto lessons = std::make_shared<BattleTutorialData>();
        lessons->title = "tutorial.basic.title";
        lessons->steps = {
            {"tutorial.evade.title",
             {{"tutorial.dodge.text", "tutorial.dodge.action", Event::DodgeExecuted},
              {"tutorial.backdash.text", "tutorial.backdash.action", Event::BackdashExecuted}}},
            {"tutorial.block.title", {{"tutorial.guard.text", "tutorial.guard.action", Event::BlockedHit}}},
            {"tutorial.super.title", {{"tutorial.pair.text", "tutorial.pair.action", Event::SuperExecuted}}}};
        return lessons;
    }();
    constexpr int k_blows = BattleTutorialTask::ExpectedEventCount;
    const auto step = [](int hits) {
        const auto index = static_cast<std::size_t>(hits / (2 * k_blows)) % s_lessons->steps.size();
        return std::shared_ptr<const BattleTutorialStep>(s_lessons, &s_lessons->steps[index]);
    };
    const auto counts = composer.ReactiveDictionary<int, int>();
    const SharedValue<int> hits = state.hitCounter.hitCount;
    composer.FunctionNode(
        [=] {
            const int done = hits->GetSilently() % (2 * k_blows);
            counts->Set(0, std::min(done, k_blows));
            counts->Set(1, std::max(done - k_blows, 0));
        },
        hits);
    const auto pending = [step](int done) {
        const auto current = step(done);
        const bool isFirstDone = done % (2 * k_blows) >= k_blows;
        const std::size_t task = isFirstDone ? current->tasks.size() - 1 : 0;
        return std::shared_ptr<const BattleTutorialTask>(current, &current->tasks[task]);
    };
    return {
        ConstantValue::Create<std::shared_ptr<const BattleTutorialData>>(s_lessons),
        SelectToValue(hits, composer, step),
        SelectToValue(hits, composer, pending),
        composer.Convert(counts),
        hits,
        ConstantValue::Create(GameInputActions::Super10)};
}

void AddHUD(SceneObject& page, bool isLesson)
{
    AddSpotlight(page, Area::trainings, 560);
    SceneObject& object = page.AddChild("Screen", Fill());
    BattleHUDPresenter& hud = Instantiate(k_battleHUD, object);
    auto& shadow = object.Add<MockFight>();
    hud.messageBusPublisher = shadow.bus;
    hud.SetQuitButtonActive(true);
    hud.guardButtonControl->Object().SetActive(true);

    Showcase& showcase = ShowcaseOf(page);
    showcase.Show(object, [&](NodeGroupComposer& composer) {
        const BattleHUDState state = shadow.Begin(composer);
        hud.PresentElements(
            composer, state, ConstantValue::Create<std::shared_ptr<IMessageBusPublisher>>(shadow.bus),
            *showcase.Views());
        if (isLesson)
            hud.PresentLessons(composer, MakeLesson(composer, state));
    });
}

} // namespace

void BuildFight(SceneObject& page) { AddHUD(page, false); }
void BuildLessons(SceneObject& page) { AddHUD(page, true); }

} // namespace Gallery
