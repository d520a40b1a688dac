#include "views/battle/hud/Announcer.h"

#include "platform/localization/LocalizedText.h"
#include "platform/scene/Template.h"
#include "propagator/ValueExtensions.h"
#include "views/battle/hud/Banner.h"
#include "views/battle/hud/HUDSound.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr int k_fightTick = 120;   // of the intro
constexpr float k_endDelay = 0.1F; // after the last blow

void Play(const Ref<AudioSource>& source)
{
    if (source && !source->IsPlaying())
        source->Play();
}

Sequence AddWord(SceneObject& parent, const Color& color, const Color& ink, std::string_view entry)
{
    Banner banner = AddBanner(parent, {color, ink, 300, 0.62F});
    Localized(*banner.words).SetReference("Core", std::string(entry));
    return std::move(banner.timeline);
}

} // namespace

void MessagePresenter::Present(NodeGroupComposer& composer, const MessageInput& input, Scope& resolver)
{
    LoadSound(composer, "Gong", fightAudioSource, resolver);
    LoadSound(composer, "KnockOut", koAudioSource, resolver);

    const auto isFightStart = composer.ReactiveProperty(false);
    composer.FunctionNode(
        [=] {
            isFightStart->SetValue(
                input.gameState->GetSilently() == TickType::Intro && input.gameStateTick->GetSilently() >= k_fightTick);
        },
        input.gameState, input.gameStateTick);
    const auto begins = composer.Convert(isFightStart);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (!view || !begins->GetSilently())
                return;
            view->simpleMessageView->ShowMessage("FIGHT");
            Play(view->fightAudioSource);
        },
        begins);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        if (GetValue(subscriptions, input.gameState) == TickType::KOPause && view)
            view->ShowEnd(GetValue(subscriptions, input.gameWinner), GetValue(subscriptions, input.localPlayerId));
    });
}

void MessagePresenter::ShowEnd(const GameResult& result, int localPlayerId)
{
    if (result.gameEndReason == GameEndReason::TimeOut)
        simpleMessageView->ShowMessage("Timeout", k_endDelay);
    if (result.gameEndReason != GameEndReason::KO)
        return;
    simpleMessageView->ShowMessage(result.winnerId == localPlayerId ? "KO" : "BadKO", k_endDelay);
    Play(koAudioSource);
}

MessagePresenter& AddAnnouncer(SceneObject& parent)
{
    const Building building;
    SceneObject& root = parent.AddChild("Announcer", Fill());
    auto& presenter = root.Add<MessagePresenter>();
    auto& words = root.Add<SimpleMessageUIView>();
    words.animations["FIGHT"] = AddWord(root, Palette::chili, Palette::bone, "battle.fight");
    words.animations["KO"] = AddWord(root, Palette::gold, Palette::ink, "battle.ko");
    words.animations["BadKO"] = AddWord(root, Palette::night, Palette::haze, "battle.bad-ko");
    words.animations["Timeout"] = AddWord(root, Palette::bone, Palette::ink, "battle.timeout");
    presenter.simpleMessageView = words;
    presenter.fightAudioSource = root.AddChild("Fight sound").Add<AudioSource>();
    presenter.koAudioSource = root.AddChild("KO sound").Add<AudioSource>();
    return presenter;
}

} // namespace ZUB
