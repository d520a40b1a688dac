#include "views/main/home/Home.h"

#include "framework/messaging/MenuMessages.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/PendingAnimationModel.h"
#include "platform/audio/AudioClip.h"
#include "platform/audio/DestroyAfterPlay.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Image.h"
#include "platform/reactive/ReactiveProperty.h"
#include "propagator/ValueMapAccessor.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/IElementData.h"
#include "views/entities/MetagameBattler.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/CameraDragger.h"
#include "views/main/common/FlyingDrops.h"
#include "views/main/common/MenuBars.h"
#include "views/main/common/Portrait.h"
#include "views/main/common/TrainingInstance.h"
#include "views/main/home/TrainingSlots.h"
#include "views/variables/ViewContexts.h"
#include "views/widgets/Area.h"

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
    PresentTrainings(composer, screen);
    PresentTokens(composer, screen);
    PresentSounds(composer, screen);

    RequestMenuBars(composer, screen, NavigationBarButtonType::Fight);
}

void HomePresenter::PresentFighter(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto avatar = GetPlayersAvatar(composer, screen);
    const auto battler = screen.scope->Resolve<IAssetLoaderCreator<IBattlerViewData>>()->LoadAsset(composer, avatar);
    const auto isLoading = SelectToValue(battler, composer, [](const auto& current) { return current == nullptr; });
    PresentPortrait(composer, *screen.scope, avatar, avatarRenderImage, _fallbackAvatarTexture);

    const auto camera = screen.Model<IObservableBattlerCameraModel>(composer);
    const auto yaw =
        ExtractToValue(camera, composer, [](const auto& current) { return current ? current->Yaw() : nullptr; });
    const auto pitch =
        ExtractToValue(camera, composer, [](const auto& current) { return current ? current->Pitch() : nullptr; });

    screen.Request(composer, MetagameBattlerInput{avatar, ConstantValue::Create(std::string("HomeBattler"))});
    screen.Request(
        composer, BattlerCameraInput{
                      ConstantValue::Create(std::string("HomeCamera")), ConstantValue::Create(Vector2{0, -0.0625F}),
                      yaw, pitch, ConstantValue::Create(&Area::home)});
    screen.Request(
        composer, CameraDraggerInput{
                      ConstantValue::Create(Slot(cameraDraggerRoot)), isLoading, ConstantValue::True(),
                      screen.Model<IMessageBusPublisher>(composer)});
}

void HomePresenter::PresentTrainings(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto inventory = screen.Model<IObservablePlayerInventory>(composer);
    const auto chosen = composer.ReactiveDictionary<int, OwnedTraining>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto owned = GetValue(subscriptions, inventory);
        if (!owned)
            return;
        std::vector<OwnedTraining> trainings;
        for (const std::string& id : GetValue(subscriptions, owned->Trainings()))
            if (auto training = GetValue(subscriptions, owned->Trainings(), id))
                trainings.push_back(std::move(*training));
        const auto slots = ChooseTrainings(trainings);
        for (const int slot : chosen->Keys())
            if (!slots.contains(slot))
                chosen->Remove(slot);
        for (const auto& [slot, training] : slots)
            if (const OwnedTraining* shown = chosen->Find(slot); !shown || *shown != training)
                chosen->Set(slot, training);
    });
    const auto bySlot = composer.Convert(chosen);
    for (std::size_t i = 0; i < trainingSlots.size(); ++i)
        composer.SingleFactoryNode(
            SharedValue<OwnedTraining>(CreateAccessor(bySlot, static_cast<int>(i))),
            [=, slot = trainingSlots[i]](NodeGroupComposer& child, const OwnedTraining& training) {
                const std::string& id = training.itemInstanceId;
                if (slot.noTrainingRoot)
                    slot.noTrainingRoot->SetActive(id.empty());
                if (!id.empty())
                    screen.Request(child, TrainingInstanceInput::FromModel(child, screen, slot.place, id), id);
            });
}

void HomePresenter::PresentTokens(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    constexpr float k_delay = 0.5F; // seconds, so that players see the tokens leave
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
    // When the screen leaves, show the tokens that haven't landed yet.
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
