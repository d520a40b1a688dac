#pragma once

#include "framework/messaging/CardInfoTabs.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/main/cardinfo/CardReveal.h"
#include "views/widgets/Plate.h"

#include <array>
#include <optional>
#include <string>

namespace Platform
{
class Button;
class Image;
class LocalizedText;
class Text;
struct AudioClip;
} // namespace Platform

namespace ZUB
{

class BlastStar;
class CardPresenter;
class PaperShreds;
class PrintDots;
class RarityBorder;
class SuperPartnersPresenter;
class UIFilledBar;
struct RarityViewData;

// The details of a card: a large picture and its values. Also plays the animation of a level-up.
class CardInfoPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::Image> backgroundTint;

    // The card and its level-up effects.
    Platform::Ref<Platform::SceneObject> cardImageRoot;
    Platform::Ref<Platform::SceneObject> landing; // jumps when the new level appears
    Platform::Ref<CardPresenter> cardPresenter;
    Platform::Ref<Platform::Image> cardImage;
    Platform::Ref<PrintDots> whiteDots;
    Platform::Ref<BlastStar> star;
    Platform::Ref<PaperShreds> shreds;

    Platform::Ref<Platform::LocalizedText> name;
    Platform::Ref<Plate> rarityBackground;
    Platform::Ref<RarityBorder> rarityBorder;
    Platform::Ref<Platform::LocalizedText> rarity;
    Platform::Ref<Platform::LocalizedText> level;
    Platform::Ref<UIFilledBar> amountScrollbar;
    Platform::Ref<Plate> amountFill;
    Platform::Ref<Platform::Text> amountLabel;

    std::array<Platform::Ref<Plate>, 4> buttons; // the tabs' buttons
    Platform::Ref<Platform::SceneObject> infoTabsRoot;
    Platform::Ref<Platform::LocalizedText> tabHint;
    Platform::Ref<SuperPartnersPresenter> partners;

    Platform::Ref<Platform::SceneObject> leftButtonsRoot;
    Platform::Ref<Platform::SceneObject> rightButtonsRoot;
    Platform::Ref<Platform::Button> upgradeButton;
    Platform::Ref<Platform::LocalizedText> upgradeCost;

    void UpgradeCard();
    void SetSelectedButton(CardInfoTabs selected);
    void SetButtonsVisible(bool isVisible);

protected:
    SharedValue<ViewTransition>
    ChooseTransition(Propagator::NodeGroupComposer& composer, const ShownScreens& shown) override;
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    struct Values;

    void PresentCard(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
    void PresentFrame(Propagator::NodeGroupComposer& composer, const Values& values);
    void PresentTabs(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
    void
    PresentCurrencies(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values);
    void SetRarity(const RarityViewData& data);
    void SetLevel(int displayLevel);
    void SetAmount(const CardInfoFrame& frame);
    void ShakeCard(float strength);
    void Burst(bool isActive);

    std::string _cardItemId;
    int _level = 0;
    std::optional<int> _shownLevel;
    std::shared_ptr<const Platform::AudioClip> _sound;
};

CardInfoPresenter& BuildCardInfo(Platform::SceneObject& root);
inline constexpr Platform::Template<CardInfoPresenter> k_cardInfo{"Card info", BuildCardInfo};

} // namespace ZUB
