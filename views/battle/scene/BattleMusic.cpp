#include "views/battle/scene/BattleMusic.h"

#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "battle/runtime/ScoreModel.h"
#include "framework/screens/Screens.h"
#include "platform/tween/Tween.h"
#include "simulation/BattleConstants.h"
#include "simulation/BattleModel.h"
#include "views/battle/hud/Bars.h"
#include "views/framework/Music.h"
#include "views/framework/TopModel.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

// True from a fight's result screen until the next fight's loading screen.
SharedValue<bool> IsOver(NodeGroupComposer& composer, const SharedValue<Screens>& screens)
{
    const auto isOver = composer.ReactiveProperty(false);
    composer.FunctionNode(
        [=] {
            const Screens current = screens->GetSilently();
            const TypeId top = current && !current->empty() ? current->back()->ControllerType() : TypeId();
            if (top == TypeId::Of<BattleResultScreen>() || top == TypeId::Of<BattleTutorialCompleteScreen>())
                isOver->SetValue(true);
            else if (top == TypeId::Of<BattleLoadingController>())
                isOver->SetValue(false);
        },
        screens);
    return composer.Convert(isOver);
}

} // namespace

std::string ClosingTheme(const BattleResult& result)
{
    constexpr const char* k_themes[] = {"Victory", "Defeat", ""};
    return k_themes[static_cast<std::size_t>(result.resultType)];
}

void PresentBattleMusic(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, const Ref<AudioSource>& music, Scope& scope)
{
    const auto isHurried = composer.ReactiveProperty(false);
    const auto simulation = TopModel<IObservableBattleSimulationModel>(composer, screens);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto current = GetValue(subscriptions, simulation);
        const auto battle = current ? GetValue(subscriptions, current->BattleModel()) : nullptr;
        if (!battle)
            return;
        const int ticks = battle->BattleState().coreState.globalBattleState.timeLimitRemainingTicks;
        // Hysteresis: a rollback may give some time back, which mustn't restart the normal theme.
        const int seconds = k_lastSeconds + (isHurried->Value() ? 2 : 1);
        isHurried->SetValue(ticks >= 0 && ticks < seconds * BattleConstants::TicksPerSecond);
    });

    const auto name = composer.ReactiveProperty(std::string("FightTheme"));
    const auto score = TopModel<IObservableScoreModel>(composer, screens);
    const auto isOver = IsOver(composer, screens);
    composer.SmartFunctionNode([=, hurried = composer.Convert(isHurried)](auto& subscriptions) {
        const auto scores = GetValue(subscriptions, score);
        const auto result = scores ? GetValue(subscriptions, scores->BattleResult()) : nullptr;
        const std::string closingTheme = result ? ClosingTheme(*result) : "";
        const bool hasWinner = !closingTheme.empty();
        if (!music)
            return;
        music->SetLoops(!hasWinner);
        // There is no closing theme for a draw or a lesson, and the screen after them has music of its own.
        constexpr float k_fadeOut = 2; // seconds
        if (!hasWinner && GetValue(subscriptions, isOver))
            Tween(music, k_volume, 0, k_fadeOut);
        else
        {
            StopTweens(music);
            music->SetVolume(1);
        }
        if (!hasWinner)
            name->SetValue(GetValue(subscriptions, hurried) ? "LastSeconds" : "FightTheme");
        else
            name->SetValue(closingTheme);
    });
    PlayMusic(composer, composer.Convert(name), music, scope);
}

} // namespace ZUB
