#include "views/battle/hud/Announcer.h"

#include "platform/audio/AudioClip.h"
#include "platform/container/Scope.h"
#include "platform/scene/Template.h"
#include "platform/text/Text.h"
#include "propagator/ValueExtensions.h"
#include "views/content/AssetLoaderDatabase.h"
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

// A band with a word on it, which shoots across the screen and rests for a moment.
Sequence AddWord(SceneObject& parent, const Color& color, const Color& ink, std::string_view entry)
{
    constexpr float k_beyond = 1700;
    constexpr float k_in = 0.18F;
    constexpr float k_rest = 0.62F;
    SceneObject& root = parent.AddChild(std::string(entry), {{0, 0.56F}, {1, 0.56F}, {0.5F, 0.5F}, {}, {300, 300}});
    root.SetLocalRotation(Quaternion::FromDegrees({0, 0, 5}));
    root.SetAnchoredPosition({-k_beyond, 0});
    Plate& band =
        AddPanel(root, Fill(), {.fill = color, .line = Palette::ink, .ink = ink, .lineWidth = 16, .lean = k_lean});
    band.SetTakesTouches(false);
    Text& word = AddText(band, Fill().Inset(190, 0), Type::shout, entry);
    word.SetWraps(false);
    word.SetSmallestSize(Type::title.size);
    word.Object().SetLocalScale(1.7F);
    root.SetActive(false);

    Sequence sequence(root);
    sequence.Append([root = Ref(root)] { root->SetActive(true); })
        .Insert(0, Tween(root, k_anchoredX, 0, k_in).Easing(Ease::OutCubic))
        .Insert(k_in / 2, Tween(word.Object(), k_scale, {1, 1, 1}, 0.25F).Easing(Ease::OutBack))
        .Insert(k_in + k_rest, Tween(root, k_anchoredX, k_beyond, k_in).Easing(Ease::InCubic))
        .Append([root = Ref(root)] { root->SetActive(false); });
    return sequence;
}

} // namespace

void MessagePresenter::Present(NodeGroupComposer& composer, const MessageInput& input, Scope& resolver)
{
    if (const auto sounds = resolver.TryResolve<IAssetLoaderCreator<AudioClip>>())
    {
        const auto gong = sounds->LoadAsset(composer, ConstantValue::Create(std::string("Gong")));
        composer.FunctionNode(
            [=, view = Ref(*this)] {
                if (view)
                    for (const auto& source : {view->fightAudioSource, view->koAudioSource})
                        source->SetClip(gong->GetSilently());
            },
            gong);
    }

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
