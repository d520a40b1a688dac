#include "views/battle/hud/Announcer.h"

#include "platform/localization/LocalizedText.h"
#include "platform/scene/Template.h"
#include "platform/tween/Tween.h"
#include "views/battle/hud/Banner.h"
#include "views/battle/hud/HUDSound.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr int k_fightTicks = 120; // ticks of the intro before "FIGHT"
constexpr int k_endTicks = 6;     // minimum number of ticks between the last blow and the banner
constexpr float k_fadeOut = 0.1F; // seconds, as for the sounds of other blows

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

    const auto hasBegun = composer.ReactiveProperty(false);
    const auto hasEnded = composer.ReactiveProperty(false);
    const auto isKnockedOut = composer.ReactiveProperty(false);
    composer.FunctionNode(
        [=] {
            const TickType phase = input.gameState->GetSilently();
            const int tick = input.gameStateTick->GetSilently();
            hasBegun->SetValue(phase == TickType::Intro && tick >= k_fightTicks);
            hasEnded->SetValue(
                input.isEndConfirmed->GetSilently() && (phase > TickType::KOPause || tick >= k_endTicks));
            isKnockedOut->SetValue(
                phase >= TickType::KOPause && input.gameWinner->GetSilently().gameEndReason == GameEndReason::KO);
        },
        input.gameState, input.gameStateTick, input.gameWinner, input.isEndConfirmed);

    const auto begins = composer.Convert(hasBegun);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (!view || !begins->GetSilently())
                return;
            view->simpleMessageView->ShowMessage("FIGHT");
            Play(view->fightAudioSource);
        },
        begins);
    const auto ends = composer.Convert(hasEnded);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view && ends->GetSilently())
                view->ShowEnd(input.gameWinner->GetSilently(), input.localPlayerId->GetSilently());
        },
        ends);
    // The sound of a predicted blow starts at once, and fades out if a rollback undoes the blow.
    const auto knocksOut = composer.Convert(isKnockedOut);
    composer.FunctionNode(
        [=, sound = koAudioSource] {
            if (!knocksOut->GetSilently())
                Tween(sound, k_volume, 0, k_fadeOut).Then([=] { sound->Stop(); });
            else if (sound)
            {
                StopTweens(sound);
                sound->SetVolume(1);
                Play(sound);
            }
        },
        knocksOut);
}

void MessagePresenter::ShowEnd(const GameResult& result, int localPlayerId)
{
    if (result.gameEndReason == GameEndReason::TimeOut)
        simpleMessageView->ShowMessage("Timeout");
    if (result.gameEndReason == GameEndReason::KO)
        simpleMessageView->ShowMessage(result.winnerId == localPlayerId ? "KO" : "BadKO");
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
