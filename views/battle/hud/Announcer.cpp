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

constexpr int k_fightTicks = 120; // ticks of the intro before "FIGHT"
constexpr int k_endTicks = 6;     // ticks after the last blow, because a rollback may still undo it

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

    // Whether the battle has been in this phase for at least this many ticks.
    const auto reaches = [&](TickType phase, int ticks) {
        const auto hasReached = composer.ReactiveProperty(false);
        composer.FunctionNode(
            [=] {
                hasReached->SetValue(
                    input.gameState->GetSilently() == phase && input.gameStateTick->GetSilently() >= ticks);
            },
            input.gameState, input.gameStateTick);
        return composer.Convert(hasReached);
    };
    const auto begins = reaches(TickType::Intro, k_fightTicks);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (!view || !begins->GetSilently())
                return;
            view->simpleMessageView->ShowMessage("FIGHT");
            Play(view->fightAudioSource);
        },
        begins);
    const auto ends = reaches(TickType::KOPause, k_endTicks);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view && ends->GetSilently())
                view->ShowEnd(input.gameWinner->GetSilently(), input.localPlayerId->GetSilently());
        },
        ends);
    composer.FunctionNode(
        [=, sound = koAudioSource] { // played together with the last blow
            if (input.gameState->GetSilently() == TickType::KOPause &&
                input.gameWinner->GetSilently().gameEndReason == GameEndReason::KO)
                Play(sound);
        },
        input.gameState, input.gameWinner);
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
