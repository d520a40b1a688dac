#include "views/elements/RewardItem.h"

#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioSource.h"
#include "platform/container/Scope.h"
#include "platform/scene/Place.h"
#include "platform/tween/Motion.h"
#include "platform/tween/Tween.h"
#include "propagator/ValueConverter.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"

namespace ZUB
{

using namespace Platform;
using Propagator::NodeGroupComposer;

void RewardItemPresenter::Present(
    NodeGroupComposer& composer, const RewardItemInput& input, const std::shared_ptr<Scope>& resolver,
    bool playTransition)
{
    Object().SetParent(input.parent.Get(), Keep::Values);
    Fill().Apply(Object());

    const auto id = Propagator::Convert(input.reward, [](const Reward& reward) { return reward.rewardItemId; });
    const auto amount = Propagator::Convert(input.reward, [](const Reward& reward) { return reward.amount; });
    const auto loader = resolver->Resolve<IAssetLoaderCreator<RewardViewData>>();
    const auto viewData = loader->LoadAsset(composer, id);
    const auto status = loader->GetLoadingStatus(composer, id);
    composer.SingleFactoryNode(
        viewData, status,
        [content = content, resolver, input = RewardInput{input.model, id, amount, input.shouldShow}](
            NodeGroupComposer& child, const std::shared_ptr<const RewardViewData>& loaded, AssetLoadStatus ended) {
            if (!content || ended == AssetLoadStatus::None)
                return;
            RewardPresenter& reward = Instantiate(RewardTemplate(OrEmpty(loaded).rewardPresenter), *content);
            child.RegisterOnDispose([reward = Ref(reward)] { Destroy(reward); });
            reward.Present(child, input, *resolver);
        });

    if (!playTransition)
        return;
    const auto sound = resolver->Resolve<IAssetLoaderCreator<AudioClip>>()->LoadAsset(
        composer, Propagator::ConstantValue::Create<std::string>("Reward"));
    composer.FunctionNode(
        [source = rewardAudioSource, sound] {
            if (source)
                source->SetClip(sound->GetSilently());
        },
        sound);
    composer.Parallel().FunctionNode(
        [view = Ref(*this), shouldShow = input.shouldShow] {
            if (view)
                view->Appear(shouldShow->GetSilently());
        },
        input.shouldShow);
}

void RewardItemPresenter::Appear(bool shouldShow)
{
    StopTweens(animationRoot);
    animationRoot->SetLocalScale(0);
    if (!shouldShow)
        return;
    Tween(animationRoot, k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutBack, 0.5F);
    rewardAudioSource->Play();
}

RewardItemPresenter& BuildRewardItem(SceneObject& root)
{
    Fill().Apply(root);
    auto& presenter = root.Add<RewardItemPresenter>();
    presenter.animationRoot = root.AddChild("Animation", Fill());
    presenter.content = presenter.animationRoot->AddChild("Content", Fill());
    presenter.rewardAudioSource = root.Add<AudioSource>();
    return presenter;
}

} // namespace ZUB
