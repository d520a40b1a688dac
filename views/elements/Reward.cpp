#include "views/elements/Reward.h"

#include "metagame/ITitleCatalog.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/elements/CardReward.h"
#include "views/elements/Duration.h"
#include "views/elements/ScaleToFit.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using Propagator::NodeGroupComposer;

namespace
{

// Without a picture, shows a grey rectangle with the alpha `alphaWithout`.
void ShowPicture(Image& image, const std::shared_ptr<const Sprite>& texture, float alphaWithout)
{
    image.SetSprite(texture);
    image.SetColor(texture ? Color{1, 1, 1, 1} : Color{0.5F, 0.5F, 0.5F, alphaWithout});
}

template <typename T>
T& BuildReward(SceneObject& root)
{
    Fill().Apply(root);
    SceneObject& content = AddScaled(root, k_rewardSize);
    auto& presenter = root.Add<T>();
    presenter.rewardImage = AddPicture(content, Centre(288, 288).Up(70));
    presenter.rewardImage->SetKeepsAspect(true);

    const auto addText = [&](const Place& place, const Type& type) -> LocalizedText& {
        Text& text = AddText(content, place, type);
        text.SetWraps(false);
        text.SetSmallestSize(Type::small.size);
        text.SetOutline(6, Palette::ink);
        return Localized(text);
    };
    presenter.nameLocalizer = addText(Bottom(74).Up(92), {Type::Face::Display, 68});
    presenter.amountLocalizer = addText(Bottom(90), Type::title);
    presenter.amountLocalizer->SetReference("Core", "amount.times");
    return presenter;
}

RewardPresenter& BuildSimpleReward(SceneObject& root) { return BuildReward<SimpleRewardPresenter>(root); }
RewardPresenter& BuildTrainerReward(SceneObject& root) { return BuildReward<TrainerRewardPresenter>(root); }
RewardPresenter& BuildTrainingReward(SceneObject& root)
{
    auto& presenter = BuildReward<TrainingRewardPresenter>(root);
    SceneObject& content = *presenter.rewardImage->Object().Parent();
    constexpr Plate::Style k_tag{.fill = Palette::bone, .line = Palette::ink, .ink = Palette::ink, .lean = k_lean};
    Plate& tag = AddPanel(content, Top(64).Inset(60, 0).Down(4), k_tag);
    presenter.trainingDurationLocalizer = Localized(AddText(tag, Fill(), {Type::Face::Display, 46}));
    presenter.trainingDurationLocalizer->SetReference("Core", "duration");
    return presenter;
}

} // namespace

const Template<RewardPresenter>& RewardTemplate(std::string_view name)
{
    static constexpr Template<RewardPresenter> k_templates[] = {
        {"SimpleReward", BuildSimpleReward},
        {"TrainerReward", BuildTrainerReward},
        {"TrainingReward", BuildTrainingReward},
        {"CardReward", BuildCardReward},
    };
    for (const auto& known : k_templates)
        if (known.Name() == name)
            return known;
    return k_templates[0];
}

void SimpleRewardPresenter::Present(NodeGroupComposer& composer, const RewardInput& input, Scope& resolver)
{
    const auto reward = resolver.Resolve<IAssetLoaderCreator<RewardViewData>>()->LoadAsset(composer, input.rewardId);
    composer.SmartFunctionNode([view = Ref(*this), reward, amount = input.amount](auto& subscriptions) {
        const auto loaded = GetValue(subscriptions, reward);
        const int count = GetValue(subscriptions, amount);
        if (!view)
            return;
        view->amountLocalizer->Set("amount", count);
        view->amountLocalizer->Refresh();
        view->nameLocalizer->SetString(OrEmpty(loaded).displayName);
        ShowPicture(*view->rewardImage, OrEmpty(loaded).texture, 1);
    });
}

void TrainerRewardPresenter::Present(NodeGroupComposer& composer, const RewardInput& input, Scope& resolver)
{
    SimpleRewardPresenter::Present(composer, input, resolver);
    const auto trainer = resolver.Resolve<IAssetLoaderCreator<TrainerViewData>>()->LoadAsset(composer, input.rewardId);
    composer.FunctionNode(
        [view = Ref(*this), trainer] {
            const auto loaded = trainer->GetSilently();
            if (!view)
                return;
            view->nameLocalizer->SetString(OrEmpty(loaded).displayName);
            ShowPicture(*view->rewardImage, OrEmpty(loaded).texture, 0.5F);
        },
        trainer);
}

void TrainingRewardPresenter::Present(NodeGroupComposer& composer, const RewardInput& input, Scope& resolver)
{
    SimpleRewardPresenter::Present(composer, input, resolver);
    const auto catalog = ModelOf<IObservableTitleCatalog>(input.model, composer);
    const auto training =
        resolver.Resolve<IAssetLoaderCreator<TrainingViewData>>()->LoadAsset(composer, input.rewardId);
    composer.FunctionNode(
        [view = Ref(*this), training] {
            const auto loaded = training->GetSilently();
            if (!view)
                return;
            view->nameLocalizer->SetString(OrEmpty(loaded).shortName);
            ShowPicture(*view->rewardImage, OrEmpty(loaded).texture, 0.5F);
        },
        training);
    composer.Parallel().SmartFunctionNode([view = Ref(*this), catalog, id = input.rewardId](auto& subscriptions) {
        const auto items = GetValue(subscriptions, catalog);
        const CatalogTraining* entry = items ? items->Trainings().Find(GetValue(subscriptions, id)) : nullptr;
        if (view && entry)
            ShowDuration(*view->trainingDurationLocalizer, std::chrono::seconds(entry->durationInSeconds));
    });
}

} // namespace ZUB
