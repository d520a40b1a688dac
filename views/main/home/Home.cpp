#include "views/main/home/Home.h"

#include "framework/messaging/MenuMessages.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/PendingAnimationModel.h"
#include "metagame/IPlayerData.h"
#include "platform/audio/AudioClip.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Image.h"
#include "platform/reactive/ReactiveProperty.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/entities/IElementData.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/CameraDragger.h"
#include "views/main/common/Currencies.h"
#include "views/main/common/FlyingDrops.h"
#include "views/main/common/MetagameBattler.h"
#include "views/main/common/NavigationBar.h"
#include "views/main/common/OneShotSound.h"
#include "views/variables/ViewContexts.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void HomePresenter::OnCreate()
{
    _fallbackAvatarTexture = avatarRenderImage->GetSprite();
    _pendingTokens = std::make_shared<ReactiveProperty<int>>(0);
}

void HomePresenter::OnDestroy()
{
    _pendingTokens->Dispose();
    ScreenPresenter::OnDestroy();
}

void HomePresenter::ConfigureData(NodeGroupComposer& composer, ScopeBuilder& builder)
{
    builder.RegisterInstance(TokensAnimationData{composer.Convert(_pendingTokens)});
}

void HomePresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    PresentFighter(composer, screen);
    PresentTokens(composer, screen);
    PresentSounds(composer, screen);

    const auto publisher = screen.Model<IMessageBusPublisher>(composer);
    screen.Request(
        composer,
        NavigationBarInput{
            screen.instance, ConstantValue::Create(NavigationBarButtonType::Fight), screen.shouldDispose, publisher});
    screen.Request(
        composer,
        CurrenciesInput{
            screen.shouldDispose, screen.instance, ConstantValue::Create(CurrenciesView::State::Normal), publisher});
}

void HomePresenter::PresentFighter(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto player = screen.Model<IObservablePlayerData>(composer);
    const auto avatar = OrNoId(ExtractToValue(
        player, composer, [](const auto& current) { return current ? current->ReadyPlayerMeUrl() : nullptr; }));
    const auto battler = screen.scope->Resolve<IAssetLoaderCreator<IBattlerViewData>>()->LoadAsset(composer, avatar);
    const auto isLoading = SelectToValue(battler, composer, [](const auto& current) { return current == nullptr; });
    const auto portrait = screen.scope->Resolve<IAssetLoaderCreator<AvatarRenderData>>()->LoadAsset(composer, avatar);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            const auto loaded = portrait->GetSilently();
            if (view)
                view->avatarRenderImage->SetSprite(
                    loaded && loaded->texture ? loaded->texture : view->_fallbackAvatarTexture);
        },
        portrait);

    const auto camera = screen.Model<IObservableBattlerCameraModel>(composer);
    const auto yaw =
        ExtractToValue(camera, composer, [](const auto& current) { return current ? current->Yaw() : nullptr; });
    const auto pitch =
        ExtractToValue(camera, composer, [](const auto& current) { return current ? current->Pitch() : nullptr; });

    screen.Request(composer, MetagameBattlerInput{avatar, ConstantValue::Create(std::string("HomeBattler"))});
    screen.Request(
        composer,
        BattlerCameraInput{
            ConstantValue::Create(std::string("HomeCamera")), ConstantValue::Create(Vector2{0, -0.0625F}), yaw, pitch});
    screen.Request(
        composer, CameraDraggerInput{
                      ConstantValue::Create(Slot(cameraDraggerRoot)), isLoading, ConstantValue::True(),
                      screen.Model<IMessageBusPublisher>(composer)});
}

void HomePresenter::PresentTokens(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    constexpr float k_delay = 0.5F; // until the eye has arrived
    composer.SingleFactoryNode(screen.instance, [view = Ref(*this)](NodeGroupComposer&, const ScreenInstance& current) {
        const auto model = current ? current->Container()->TryResolve<IObservablePendingAnimationModel>() : nullptr;
        const int won = model ? model->GetPendingTokensAndReset() : 0;
        if (!view || won <= 0)
            return;
        view->AnimateTokens(won, false);
        view->_tokenDelay = Sequence(view->Object());
        view->_tokenDelay.Wait(k_delay).Append([view, won] { view->AnimateTokens(won, true); });
        view->_tokenDelay.Play();
    });
    // What hasn't landed yet must not stay missing.
    composer.FunctionNode(
        [view = Ref(*this), leaves = screen.shouldDispose] {
            if (!view || !leaves->GetSilently())
                return;
            view->_tokenDelay.Stop();
            view->tokenDrops->Stop();
            view->_pendingTokens->SetValue(0);
        },
        screen.shouldDispose);
}

void HomePresenter::AnimateTokens(int amount, bool isAnimated)
{
    _pendingTokens->SetValue(amount);
    if (!isAnimated)
        return;
    tokenDrops->Fly(
        amount, tokenSourceTarget->WorldPosition(), tokenDropTarget->WorldPosition(),
        [pending = _pendingTokens, sound = _tokenSound](int drop, int share) {
            if (drop % 3 == 0)
                PlayOnce(sound);
            pending->SetValue(pending->Value() - share);
        });
}

void HomePresenter::PresentSounds(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto sounds = screen.scope->Resolve<IAssetLoaderCreator<AudioClip>>();
    const auto load = [&](const char* id, std::shared_ptr<const AudioClip> HomePresenter::* sound) {
        const auto clip = sounds->LoadAsset(composer, ConstantValue::Create(std::string(id)));
        composer.FunctionNode(
            [=, view = Ref(*this)] {
                if (view)
                    (*view).*sound = clip->GetSilently();
            },
            clip);
    };
    load("Gong", &HomePresenter::_fightSound);
    load("Reward", &HomePresenter::_tokenSound);
}

void HomePresenter::FightButtonClicked()
{
    PlayOnce(_fightSound);
    Publish(StartFightMessage{});
}

} // namespace ZUB
