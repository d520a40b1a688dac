#include "views/main/cardinfo/CardInfo.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/screens/CardInfoModel.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "platform/audio/AudioClip.h"
#include "platform/audio/DestroyAfterPlay.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "propagator/DelayedDisposalFactoryNodeFromKeys.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/OrEmpty.h"
#include "views/elements/Card.h"
#include "views/elements/RarityBorder.h"
#include "views/main/cardinfo/InfoList.h"
#include "views/main/cardinfo/RevealEffects.h"
#include "views/main/cardinfo/SuperPartners.h"
#include "views/main/common/Currencies.h"
#include "views/main/common/TabButtons.h"
#include "views/widgets/Style.h"
#include "views/widgets/UIFilledBar.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

// The colour of the card's stance, darkened so that text on it is readable.
Color TintOf(const StanceViewData& stance)
{
    constexpr float k_light = 0.62F;
    const Color& color = stance.colorGradient;
    return {color.r * k_light, color.g * k_light, color.b * k_light, 0.8F};
}

} // namespace

struct CardInfoPresenter::Values
{
    SharedValue<std::string> cardItemId;
    SharedValue<Rarity> rarity;
    SharedValue<CardUpgradeStatus> standing;
    SharedValue<CardInfoFrame> frame;
    SharedValue<int> gainedXP; // from the upgrade whose animation is playing
};

SharedValue<ViewTransition> CardInfoPresenter::ChooseTransition(NodeGroupComposer& composer, const ShownScreens& shown)
{
    return SelectToValue(
        shown.shouldDispose, composer, [](bool leaves) { return leaves ? ViewTransition::Up : ViewTransition::Down; });
}

void CardInfoPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto infoModel = screen.Model<IObservableCardInfoModel>(composer);
    const auto upgradeModel = screen.Model<IObservableCardUpgradeModel>(composer);
    const auto titleModel = screen.Model<IObservableTitleData>(composer);
    const auto catalogModel = screen.Model<IObservableTitleCatalog>(composer);
    const auto inventoryModel = screen.Model<IObservablePlayerInventory>(composer);
    const auto playerModel = screen.Model<IObservablePlayerData>(composer);
    const auto clockModel = screen.Model<IObservableTimeProvider>(composer);

    const auto id = composer.ReactiveProperty<std::string>();
    const auto rarity = composer.ReactiveProperty(Rarity::Common);
    const auto standing = composer.ReactiveProperty<CardUpgradeStatus>();
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto info = GetValue(subscriptions, infoModel);
        const auto title = GetValue(subscriptions, titleModel);
        const auto catalog = GetValue(subscriptions, catalogModel);
        const auto inventory = GetValue(subscriptions, inventoryModel);
        if (!info || !title || !catalog || !inventory || !view)
            return;
        const std::string card = GetValue(subscriptions, info->CardItemId()).value_or("");
        const auto owned = GetValue(subscriptions, inventory->Cards(), card).value_or(OwnedCard());
        const CatalogCard* const listed = catalog->Cards().Find(card);
        CardUpgradeStatus current{.level = owned.level, .availableAmount = owned.AvailableAmount()};
        if (const auto& progression = title->ProgressionData(); listed && progression)
        {
            if (const auto found = progression->cardProgression.find(listed->rarity);
                found != progression->cardProgression.end())
                current.levelOffset = found->second.levelOffset;
            if (const auto next = progression->GetLevelUpRequirement(listed->rarity, owned.level))
            {
                current.isUpgradable = true;
                current.amountNeeded = next->amount;
                current.cost = next->cost;
            }
        }
        view->_cardItemId = card;
        view->_level = owned.level;
        id->SetValue(card);
        rarity->SetValue(listed ? listed->rarity : Rarity::Common);
        standing->SetValue(current);
    });
    Values values;
    values.cardItemId = composer.Convert(id);
    values.rarity = composer.Parallel().Convert(rarity);
    values.standing = composer.Parallel().Convert(standing);

    const auto frame = composer.ReactiveProperty<CardInfoFrame>();
    const auto gainedXP = composer.ReactiveProperty(0);
    const auto isOver = composer.ReactiveProperty(false);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const CardUpgradeStatus card = GetValue(subscriptions, values.standing);
        const auto upgrade = GetValue(subscriptions, upgradeModel);
        const auto title = GetValue(subscriptions, titleModel);
        const auto clock = GetValue(subscriptions, clockModel);
        if (!upgrade || !title || !clock)
        {
            frame->SetValue(FrameAtRest(card));
            gainedXP->SetValue(0);
            isOver->SetValue(false);
            return;
        }
        const auto state = GetValue(subscriptions, upgrade->CurrentState());
        const bool plays = state == IObservableCardUpgradeModel::State::Upgrading;
        const float seconds = plays ? GetValue(subscriptions, clock->CurrentTime()) -
                                          GetValue(subscriptions, upgrade->UpgradeAnimationInitialTime())
                                    : 0;
        frame->SetValue(FrameOfReveal(
            RevealTime(state, seconds), GetValue(subscriptions, upgrade->UpgradeAnimationInitialLevel()),
            card.levelOffset, title->ProgressionData().get(), GetValue(subscriptions, values.rarity)));
        const auto player = GetValue(subscriptions, playerModel);
        gainedXP->SetValue(
            plays && player ? GetValue(subscriptions, player->XP()) -
                                  GetValue(subscriptions, upgrade->UpgradeAnimationInitialPlayerXP())
                            : 0);
        isOver->SetValue(plays && seconds >= k_revealEnd);
    });
    values.frame = composer.Convert(frame);
    values.gainedXP = composer.Parallel().Convert(gainedXP);
    const auto ends = composer.Parallel().Convert(isOver);
    composer.FunctionNode(
        [ends, view = Ref(*this)] {
            if (view && ends->GetSilently())
                view->Publish(BackgroundClickedMessage());
        },
        ends);

    PresentCard(composer, screen, values);
    PresentFrame(composer, values);
    partners->Present(composer, values.cardItemId, catalogModel, screen.scope);
    PresentTabs(composer, screen, values);
    PresentCurrencies(composer, screen, values);
}

void CardInfoPresenter::PresentCard(NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values)
{
    cardPresenter->Present(composer, {values.cardItemId, ConstantValue::False()}, *screen.scope);
    const auto card =
        screen.scope->Resolve<IAssetLoaderCreator<CardDetailedViewData>>()->LoadAsset(composer, values.cardItemId);
    composer.FunctionNode(
        [card, view = Ref(*this)] {
            const auto loaded = card->GetSilently();
            const CardDetailedViewData& data = OrEmpty(loaded);
            if (!view)
                return;
            view->cardImage->SetSprite(data.largeImage);
            view->cardImage->Object().SetActive(data.largeImage != nullptr);
            view->name->SetString(data.displayName);
            if (data.initialStance)
                view->backgroundTint->SetColor(TintOf(*data.initialStance));
        },
        card);

    const auto rarityName = SelectToValue(values.rarity, composer, [](Rarity of) {
        const auto found = std::ranges::find(k_rarities, of, [](const auto& name) { return name.value; });
        return std::string(found->name);
    });
    const auto rarityData =
        screen.scope->Resolve<IAssetLoaderCreator<RarityViewData>>()->LoadAsset(composer, rarityName);
    composer.FunctionNode(
        [rarityData, view = Ref(*this)] {
            const auto loaded = rarityData->GetSilently();
            if (view)
                view->SetRarity(OrEmpty(loaded));
        },
        rarityData);

    const auto sound = screen.scope->Resolve<IAssetLoaderCreator<AudioClip>>()->LoadAsset(
        composer, ConstantValue::Create(std::string("Gong")));
    composer.FunctionNode(
        [sound, view = Ref(*this)] {
            if (view)
                view->_sound = sound->GetSilently();
        },
        sound);
}

void CardInfoPresenter::PresentFrame(NodeGroupComposer& composer, const Values& values)
{
    composer.FunctionNode(
        [standing = values.standing, view = Ref(*this)] {
            if (!view)
                return;
            const CardUpgradeStatus card = standing->GetSilently();
            view->upgradeButton->SetInteractive(card.isUpgradable);
            // Without enough copies, the button isn't highlighted but stays clickable: a click tells the player what
            // is missing.
            SetLook(*view->upgradeButton, card.availableAmount >= card.amountNeeded ? Look::reward : Look::quiet);
            view->upgradeCost->Set("upgradeCost", card.cost);
            view->upgradeCost->Refresh();
        },
        values.standing);
    composer.FunctionNode(
        [frame = values.frame, view = Ref(*this), former = std::optional<CardInfoFrame>()]() mutable {
            if (!view)
                return;
            const CardInfoFrame current = frame->GetSilently();
            view->whiteDots->SetAmount(current.brightness);
            view->ShakeCard(current.brightness);
            view->SetLevel(current.displayLevel);
            view->SetAmount(current);
            if (!former || former->activateParticles != current.activateParticles)
                view->Burst(current.activateParticles);
            if (!former || former->showButtons != current.showButtons)
                view->SetButtonsVisible(current.showButtons);
            former = current;
        },
        values.frame);
}

void CardInfoPresenter::PresentTabs(NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values)
{
    const auto tab = ExtractFromNotNullToValue(
        screen.Model<IObservableCardInfoModel>(composer), composer,
        [](const auto& model) -> const auto& { return model->CurrentInfoEntriesTab(); });
    const auto direction = composer.ReactiveProperty(ViewTransition::None);
    const auto shown = composer.ReactiveProperty<SharedList<CardInfoTabs>>();
    composer.FunctionNode(
        [=, view = Ref(*this), former = CardInfoTabs::Special]() mutable {
            const CardInfoTabs current = tab->GetSilently();
            direction->SetValue(
                current == former  ? ViewTransition::None
                : current > former ? ViewTransition::Right
                                   : ViewTransition::Left);
            former = current;
            shown->SetValue(MakeSharedList(std::vector{current}));
            if (view)
                view->SetSelectedButton(current);
        },
        tab);
    const auto transition = composer.Convert(direction);
    const auto tabs = composer.Parallel().Convert(shown);
    const auto canRise = composer.ReactiveProperty(false);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        // After the last upgrade, keep showing the increase until the values have counted up.
        const bool isRising = GetValue(subscriptions, values.frame).progress < 1;
        canRise->SetValue(GetValue(subscriptions, values.standing).isUpgradable || isRising);
    });
    const InfoInput input{
        .canRise = composer.Convert(canRise),
        .level =
            SelectToValue(values.standing, composer, [](const CardUpgradeStatus& card) { return card.InfoLevel(); }),
        .startingLevel =
            SelectToValue(values.frame, composer, [](const CardInfoFrame& frame) { return frame.startingLevel; }),
        .progress = SelectToValue(values.frame, composer, [](const CardInfoFrame& frame) { return frame.progress; })};
    const auto card =
        screen.scope->Resolve<IAssetLoaderCreator<CardDetailedViewData>>()->LoadAsset(composer, values.cardItemId);
    composer.SingleFactoryNode(card, [=, root = infoTabsRoot](NodeGroupComposer& child, const auto& data) {
        if (!data || !root)
            return;
        child.DelayedDisposalFactoryNode(
            tabs, [=](NodeGroupComposer& list, const SharedValue<bool>& shouldDispose, CardInfoTabs current) {
                const auto type = static_cast<CardDetailedViewData::InfoEntryType>(current);
                return Instantiate(list, k_info, *root)
                    .Present(list, data->GetInfoEntriesList(type), input, shouldDispose, transition);
            });
    });
}

void CardInfoPresenter::PresentCurrencies(
    NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values)
{
    const auto gain = composer.ReactiveProperty<XPGain>();
    composer.SmartFunctionNode([=, card = cardImageRoot](auto& subscriptions) {
        const int xp = GetValue(subscriptions, values.gainedXP);
        const bool hasLanded = GetValue(subscriptions, values.frame).activateParticles;
        if (card)
            gain->SetValue(xp == 0 ? XPGain() : XPGain{xp, hasLanded, card->WorldPosition().XY()});
    });
    screen.Request(
        composer, CurrenciesInput{
                      screen.shouldDispose, screen.instance, ConstantValue::Create(CurrenciesView::State::Normal),
                      screen.Model<IMessageBusPublisher>(composer), composer.Convert(gain)});
}

void CardInfoPresenter::UpgradeCard()
{
    Click();
    Publish(UpgradeCardMessage{_cardItemId, _level});
}

void CardInfoPresenter::SetRarity(const RarityViewData& data)
{
    Plate::Style style = rarityBackground->GetStyle();
    style.fill = data.backgroundColor;
    rarityBackground->SetStyle(style);
    rarityBorder->SetRarity(data);
    rarity->SetString(data.displayName);
    star->SetColor(data.backgroundColor);
    shreds->SetColor(data.backgroundColor);
}

void CardInfoPresenter::SetLevel(int displayLevel)
{
    if (_shownLevel == displayLevel)
        return;
    level->Set("level", displayLevel);
    level->Refresh();
    SceneObject& label = level->Object();
    if (std::exchange(_shownLevel, displayLevel))
    {
        StopTweens(label);
        label.SetLocalScale(0.7F);
        Tween(label, k_scale, {1, 1, 1}, 0.3F).Easing(Ease::OutBack, 4);
    }
}

void CardInfoPresenter::SetAmount(const CardInfoFrame& frame)
{
    amountLabel->SetText(std::to_string(frame.availableAmount) + "/" + std::to_string(frame.amountNeededForUpgrade));
    amountScrollbar->SetNormalizedValue(std::clamp(frame.amountBarFillProportion, 0.0F, 1.0F));
    const bool isSufficient =
        frame.overrideAmountBarColorToFull || frame.availableAmount >= frame.amountNeededForUpgrade;
    Plate::Style style = amountFill->GetStyle();
    style.fill = isSufficient ? Palette::mint : Palette::sky;
    amountFill->SetStyle(style);
}

// Builds up tension before the new level: the card shakes and shrinks as its picture turns white. `strength` is the
// share of the picture that is white.
void CardInfoPresenter::ShakeCard(float strength)
{
    constexpr float k_degrees = 3.5F;
    constexpr float k_phase = 110; // phase of the shaking in radians, when the card is fully white
    landing->SetLocalRotation(
        Quaternion::FromDegrees({0, 0, k_degrees * strength * strength * std::sin(k_phase * strength)}));
    if (strength > 0)
        landing->SetLocalScale(1 - 0.1F * strength * strength);
}

// The effects with which the new level appears: a sound, a star, shreds of paper and a flash.
void CardInfoPresenter::Burst(bool isActive)
{
    StopTweens(star->Object());
    StopTweens(shreds->Object());
    star->SetTime(BlastStar::k_seconds);
    shreds->SetTime(PaperShreds::k_seconds);
    if (!isActive)
        return;
    PlayOnce(_sound);
    const auto run = [](auto& effect, float seconds) {
        constexpr float k_start = 0.05F; // seconds; the effect is invisible until then
        TweenNumber(effect->Object(), k_start, seconds, seconds - k_start, [effect](float time) {
            effect->SetTime(time);
        }).Easing(Ease::Linear);
    };
    run(star, BlastStar::k_seconds);
    run(shreds, PaperShreds::k_seconds);
    landing->SetLocalScale(1.3F);
    Tween(landing, k_scale, {1, 1, 1}, 0.3F).Easing(Ease::OutBack, 3);
    backgroundTint->SetMixColor({1, 1, 1, 0.8F});
    Tween(backgroundTint, k_mixColor, {1, 1, 1, 0}, 0.3F);
}

void CardInfoPresenter::SetButtonsVisible(bool isVisible)
{
    constexpr float k_seconds = 0.3F;
    const auto slide = [=](const Ref<SceneObject>& root, Vector2 hidden) {
        Tween(root, k_anchoredPosition, isVisible ? Vector2() : hidden, k_seconds);
    };
    slide(leftButtonsRoot, {-500, 0});
    slide(rightButtonsRoot, {500, 0});
    slide(*upgradeButton->Object().Parent(), {0, -500});
}

void CardInfoPresenter::SetSelectedButton(CardInfoTabs selected)
{
    constexpr Plate::Style k_normal{
        .fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::panel, .lean = k_lean};
    constexpr const char* k_hints[] = {
        "card.special-hint", "card.starter-hint", "card.linker-hint", "card.finisher-hint"};
    tabHint->SetReference("Core", k_hints[static_cast<std::size_t>(selected)]);
    ShowChosenTab(buttons, static_cast<std::size_t>(selected), k_normal);
}

} // namespace ZUB
