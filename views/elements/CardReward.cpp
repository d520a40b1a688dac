#include "views/elements/CardReward.h"

#include "framework/screens/TimeProvider.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/ProgressionData.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "propagator/ConstantValue.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/elements/RarityBorder.h"
#include "views/elements/ScaleToFit.h"
#include "views/widgets/Style.h"
#include "views/widgets/UIFilledBar.h"

#include <cmath>

namespace ZUB
{

using namespace Platform;
using Propagator::NodeGroupComposer;

namespace
{

constexpr float k_pause = 0.5F;    // seconds before the count starts
constexpr float k_duration = 1.0F; // seconds that the count takes

struct Copies
{
    int level = 0;
    int available = 0;
    int required = 0; // copies that the next level requires; 0 at the last level

    friend bool operator==(const Copies&, const Copies&) = default;
};

SharedValue<Copies> GetCopies(NodeGroupComposer& composer, const RewardInput& input)
{
    const auto titleData = ModelOf<IObservableTitleData>(input.model, composer);
    const auto catalog = ModelOf<IObservableTitleCatalog>(input.model, composer);
    const auto inventory = ModelOf<IObservablePlayerInventory>(input.model, composer);
    const auto copies = composer.ReactiveProperty<Copies>();
    composer.SmartFunctionNode([=, id = input.rewardId](auto& subscriptions) {
        const std::string cardId = GetValue(subscriptions, id);
        const auto levels = GetValue(subscriptions, titleData);
        const auto items = GetValue(subscriptions, catalog);
        const auto owned = GetValue(subscriptions, inventory);
        if (cardId.empty() || !levels || !items || !owned)
            return;
        const CatalogCard* entry = items->Cards().Find(cardId);
        const auto card = GetValue(subscriptions, owned->Cards(), cardId);
        if (!entry || !card)
            return;
        const auto requirement = levels->GetLevelUpRequirement(entry->rarity, card->level);
        copies->SetValue({card->level, card->AvailableAmount(), requirement ? requirement->amount : 0});
    });
    return composer.Convert(copies);
}

} // namespace

void CardRewardPresenter::Present(NodeGroupComposer& composer, const RewardInput& input, Scope& resolver)
{
    const auto time = resolver.Resolve<IObservableTimeProvider>()->CurrentTime();
    const auto start = composer.ReactiveProperty<float>();
    composer.SmartFunctionNode([=, shouldShow = input.shouldShow](auto& subscriptions) {
        if (GetValue(subscriptions, shouldShow))
            start->SetValue(time->GetSilently());
    });
    const auto startTime = composer.Convert(start);
    const auto copies = GetCopies(composer, input);

    cardPresenter->Present(composer, {input.rewardId, Propagator::ConstantValue::False()}, resolver);

    const auto card =
        resolver.Resolve<IAssetLoaderCreator<CardMetagameViewData>>()->LoadAsset(composer, input.rewardId);
    composer.FunctionNode(
        [card, border = rarityBorder] {
            const auto loaded = card->GetSilently();
            if (!border)
                return;
            border->Object().SetActive(loaded != nullptr);
            if (loaded)
                border->SetRarity(*loaded->rarityViewData);
        },
        card);

    composer.SmartFunctionNode([=, view = Ref(*this), amount = input.amount](auto& subscriptions) {
        const auto loaded = GetValue(subscriptions, card);
        const int level = GetValue(subscriptions, copies).level;
        const int received = GetValue(subscriptions, amount);
        if (!view)
            return;
        view->SetLevel(loaded ? loaded->GetDisplayCardLevel(level) : level);
        view->SetReceivedAmount(received);
    });
    composer.Parallel().SmartFunctionNode([=, view = Ref(*this), amount = input.amount](auto& subscriptions) {
        const Copies now = GetValue(subscriptions, copies);
        const auto received = static_cast<float>(GetValue(subscriptions, amount));
        const float begin = GetValue(subscriptions, startTime) + k_pause;
        if (time->GetSilently() - begin < k_duration)
            GetValue(subscriptions, time); // subscribes, so that this node runs again in the next frame
        if (!view)
            return;
        const float progress = std::clamp((time->GetSilently() - begin) / k_duration, 0.0F, 1.0F);
        const float shown = std::max(static_cast<float>(now.available) - received * (1 - progress), 0.0F);
        view->amountBar->SetNormalizedValue(now.required < 1 ? 1 : shown / static_cast<float>(now.required));
        view->SetAmount(static_cast<int>(std::nearbyint(shown)), now.required);
    });
}

void CardRewardPresenter::SetLevel(int level)
{
    levelLocalizer->Set("level", level);
    levelLocalizer->Refresh();
}

void CardRewardPresenter::SetReceivedAmount(int amount)
{
    receivedAmountLocalizer->Set("amount", amount);
    receivedAmountLocalizer->Refresh();
}

void CardRewardPresenter::SetAmount(int amount, int requiredAmount)
{
    amountLocalizer->Set("amount", amount);
    amountLocalizer->Set("requiredAmount", requiredAmount);
    amountLocalizer->Refresh();
    SetAmountSufficient(amount >= requiredAmount);
}

void CardRewardPresenter::SetAmountSufficient(bool isSufficient)
{
    Plate::Style style = amountFill->GetStyle();
    style.fill = isSufficient ? Palette::mint : Palette::sky;
    amountFill->SetStyle(style);
    sufficientAmountRoot->SetActive(isSufficient);
}

RewardPresenter& BuildCardReward(SceneObject& root)
{
    Fill().Apply(root);
    auto& presenter = root.Add<CardRewardPresenter>();
    SceneObject& content = AddScaled(root, k_rewardSize);

    presenter.rarityBorder = AddRarityBorder(content);
    presenter.cardPresenter = Instantiate(k_card, content.AddChild("Card", Top(420)));

    Text& level = AddText(content, Bottom(54).Up(62), {Type::Face::Display, 54}, "card.level");
    level.SetColor(Palette::ink);
    presenter.levelLocalizer = Localized(level);
    UIFilledBar& bar = AddBar(content, Bottom(56).Inset(16, 0).Up(8), Palette::sky);
    presenter.amountBar = bar;
    presenter.amountFill = bar.Object().FindAllBelow<Plate>().back();
    Text& amount = AddText(bar, Fill(), {Type::Face::Display, 54}, "card.copies");
    amount.Object().SetOffsets({12, -12}, {-56, 12}); // beside the arrow
    amount.SetWraps(false);
    amount.SetSmallestSize(Type::small.size);
    amount.SetColor(Palette::bone);
    amount.SetOutline(5, Palette::ink); // keeps it readable on every fill colour
    presenter.amountLocalizer = Localized(amount);

    constexpr Plate::Style k_received{
        .fill = Palette::chili, .line = Palette::ink, .ink = Palette::bone, .lean = k_lean};
    Plate& received = AddPanel(content, At({1, 1}, 116, 72).Right(18).Up(14), k_received);
    presenter.receivedAmountLocalizer = Localized(AddText(received, Fill(), {Type::Face::Display, 60}, "amount.plus"));

    Image& arrow = AddPicture(bar, At({1, 0.5F}, 34, 34), "Arrow");
    arrow.SetColor(Palette::ink);
    arrow.Object().SetPivot({0.5F, 0.5F});
    arrow.Object().SetAnchoredPosition({-36, 0});
    arrow.Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, 90}));
    presenter.sufficientAmountRoot = arrow;
    return presenter;
}

} // namespace ZUB
