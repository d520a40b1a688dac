#include "views/main/training/TrainingComplete.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/screens/TimeProvider.h"
#include "platform/audio/AudioClip.h"
#include "platform/audio/DestroyAfterPlay.h"
#include "platform/base/Text.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Particles.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/elements/Reward.h"
#include "views/elements/RewardItem.h"
#include "views/widgets/Area.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Disc.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_openingTime = 1;
constexpr float k_showRewardsStartTime = 2;
constexpr float k_rewardsInterval = 0.5F;

constexpr Vector2 k_slotDistance{356, -610};
constexpr Vector2 k_room{1020, 1640};

float TotalTime(int rewardCount)
{
    return k_showRewardsStartTime + k_rewardsInterval * static_cast<float>(rewardCount);
}

constexpr int k_maxColumnsCount = 3;
int ColumnsOf(int rewardCount) { return std::min(rewardCount, k_maxColumnsCount); }
int RowsOf(int rewardCount) { return (rewardCount + k_maxColumnsCount - 1) / k_maxColumnsCount; }

// Few rewards are enlarged, so that they look valuable. Many are scaled down, so that they fit.
float ScaleOfRewards(int count)
{
    constexpr float k_largest = 1.2F;
    const float width = k_slotDistance.x * static_cast<float>(ColumnsOf(count));
    const float height = -k_slotDistance.y * static_cast<float>(RowsOf(count));
    return std::min({k_largest, k_room.x / width, k_room.y / height});
}

std::shared_ptr<const ParticleRecipe> Shreds()
{
    auto recipe = std::make_shared<ParticleRecipe>();
    recipe->bursts = {{0, 70}};
    recipe->isFlat = true;
    recipe->radius = 160;
    recipe->fillsBall = true;
    recipe->speed = {300, 2400};
    recipe->acceleration = {0, -1500, 0};
    recipe->drag = 1.2F;
    recipe->lifetime = {0.7F, 1.3F};
    recipe->size = {24, 84};
    recipe->angle = {0, 360};
    recipe->spin = {-540, 540};
    recipe->color = ColorRamp(Palette::gold);
    return recipe;
}

} // namespace

float RevealTime(TrainingCompletePresenter::State state, float timeSinceStart, int rewardCount)
{
    using State = TrainingCompletePresenter::State;
    if (state == State::WaitingForResponse)
        return 0;
    return state == State::Done ? TotalTime(rewardCount) : std::clamp(timeSinceStart, 0.0F, TotalTime(rewardCount));
}

bool IsRewardShown(int index, float revealTime)
{
    return revealTime >= k_showRewardsStartTime + k_rewardsInterval * static_cast<float>(index);
}

Vector2 RevealSlotPosition(int index, int count)
{
    const int columns = ColumnsOf(count);
    return {
        k_slotDistance.x * (static_cast<float>(index % columns) - 0.5F * static_cast<float>(columns - 1)),
        k_slotDistance.y * (static_cast<float>(index / columns) - 0.5F * static_cast<float>(RowsOf(count) - 1))};
}

void TrainingCompletePresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    PresentCard(composer, screen);

    const auto model = screen.Model<IObservableTrainingCompleteModel>(composer);
    const auto clock = screen.scope->Resolve<IObservableTimeProvider>()->CurrentTime();
    const auto time = composer.ReactiveProperty(0.0F);
    composer.SmartFunctionNode([=, view = Ref(*this), wasOver = std::make_shared<bool>()](auto& subscriptions) {
        const auto current = GetValue(subscriptions, model);
        if (!view || !current)
            return;
        const State state = GetValue(subscriptions, current->CurrentState());
        const auto list = GetValue(subscriptions, current->Rewards());
        const int count = list ? static_cast<int>(list->size()) : 0;
        const float passed =
            state == State::Animating
                ? GetValue(subscriptions, clock) - GetValue(subscriptions, current->UpgradeAnimationInitialTime())
                : 0;
        time->SetValue(RevealTime(state, passed, count));
        view->hint->SetActive(state == State::Done);
        const bool isOver = state == State::Animating && passed >= TotalTime(count);
        if (isOver && !std::exchange(*wasOver, isOver))
            view->Publish(BackgroundClickedMessage());
    });
    PresentRewards(composer, screen, composer.Convert(time));
}

void TrainingCompletePresenter::PresentCard(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto model = screen.Model<IObservableTrainingCompleteModel>(composer);
    const auto id =
        ExtractToValue(model, composer, [](const auto& current) { return current ? current->TrainingId() : nullptr; });
    const auto training = screen.scope->Resolve<IAssetLoaderCreator<TrainingViewData>>()->LoadAsset(
        composer, SelectToValue(id, composer, [](const auto& current) { return current.value_or(""); }));
    composer.FunctionNode(
        [=, image = cardImage] {
            if (const auto data = training->GetSilently(); image && data && data->texture)
                image->SetSprite(data->texture);
        },
        training);
}

void TrainingCompletePresenter::PresentRewards(
    NodeGroupComposer& composer, const PresentedScreen& screen, const SharedValue<float>& time)
{
    const auto sounds = screen.scope->Resolve<IAssetLoaderCreator<AudioClip>>();
    const auto spin = sounds->LoadAsset(composer, ConstantValue::Create(std::string("Whoosh")));
    const auto burst = sounds->LoadAsset(composer, ConstantValue::Create(std::string("Blast")));

    const auto isSpinning =
        SelectToValue(time, composer, [](float current) { return current > 0 && current <= k_openingTime; });
    composer.FunctionNode(
        [=, image = cardImage] {
            if (!image || !isSpinning->GetSilently())
                return;
            StopTweens(Ref<SceneObject>(image));
            image->Object().SetLocalRotation(Quaternion());
            Tween(Ref<SceneObject>(image), k_rotation, {0, 0, 1080}, k_openingTime).Easing(Ease::InCubic);
            PlayOnce(spin->GetSilently());
        },
        isSpinning);
    const auto isOpen = SelectToValue(time, composer, [](float current) { return current > k_openingTime; });
    composer.FunctionNode(
        [=, image = cardImage, particles = cardImageParticleSystem, light = light] {
            if (!image)
                return;
            StopTweens(light);
            light->SetLocalScale(0);
            if (isOpen->GetSilently())
                Tween(light, k_scale, {1, 1, 1}, 0.35F).Easing(Ease::OutBack);
            image->Object().SetActive(!isOpen->GetSilently());
            if (isOpen->GetSilently() && time->GetSilently() < k_showRewardsStartTime)
            {
                particles->Play();
                PlayOnce(burst->GetSilently());
            }
        },
        isOpen);
    composer.FunctionNode(
        [=, image = cardImage] {
            if (image)
                image->SetMixColor({1, 1, 1, std::clamp(time->GetSilently() / k_openingTime, 0.0F, 1.0F)});
        },
        time);

    const auto model = screen.Model<IObservableTrainingCompleteModel>(composer);
    const auto list =
        ExtractToValue(model, composer, [](const auto& current) { return current ? current->Rewards() : nullptr; });
    composer.SingleFactoryNode(
        list, [=, parent = rewards, instance = screen.instance,
               scope = screen.scope](NodeGroupComposer& child, const SharedList<Reward>& granted) {
            const int count = granted && parent ? static_cast<int>(granted->size()) : 0;
            if (count > 0)
                parent->SetLocalScale(ScaleOfRewards(count));
            for (int i = 0; i < count; ++i)
            {
                const Vector2 position = RevealSlotPosition(i, count);
                SceneObject& slot = parent->AddChild(
                    Format("Slot {0}", i), Centre(k_rewardSize.x, k_rewardSize.y).Right(position.x).Up(position.y));
                child.RegisterOnDispose([slot = Ref(slot)] { Destroy(slot); });
                const auto isShown =
                    SelectToValue(time, child, [i](float current) { return IsRewardShown(i, current); });
                Instantiate(child, k_rewardItem, slot)
                    .Present(
                        child,
                        {instance, slot, isShown, ConstantValue::Create((*granted)[static_cast<std::size_t>(i)])},
                        scope, true);
            }
        });
}

TrainingCompletePresenter& BuildTrainingComplete(SceneObject& root)
{
    auto& view = AddScreen<TrainingCompletePresenter>(root);
    root.Add<AreaColors>(Area::trainings);
    SceneObject& background = root.AddChild("Background", Fill());
    background.Add<Image>().SetColor(Area::trainings.wall);
    background.Add<Mask>(); // clips the rays, which would stick out while the screen slides in
    SceneObject& rays = background.AddChild("Rays", Centre(Burst::k_screen, Burst::k_screen));
    rays.Add<Burst>().SetColor(Area::trainings.rays);
    Tween(rays, k_rotation, {0, 0, -360}, 60).Easing(Ease::Linear).Times(k_forever);
    background.AddChild("Touch", Fill()).Add<Touchable>();
    // On the root, so that touches of the rewards count, too: they cover most of the screen.
    root.Add<Button>().onClick.Add(Publish<BackgroundClickedMessage>(view));

    view.light = root.AddChild("Light", Centre(1000, 1000));
    view.light->Add<Disc>().SetColor(Area::trainings.light);
    view.cardImage = AddPicture(root, Centre(520, 520), "goods/Chest");
    // Shakes until the backend has answered and the chest starts to spin.
    view.cardImage->Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, -3}));
    Tween(Ref<SceneObject>(view.cardImage), k_rotation, {0, 0, 3}, 0.07F).Times(k_forever, Loop::PingPong);
    view.cardImageParticleSystem = root.AddChild("Shreds", Centre(10, 10)).Add<Particles>(Shreds());
    view.rewards = root.AddChild("Rewards", Centre(1000, 1200));
    view.hint = AddText(root, Bottom(80).Inset(Space::wide, 0).Up(60), Type::strong, "training.tap").Object();
    view.hint->SetActive(false);
    return view;
}

} // namespace ZUB
