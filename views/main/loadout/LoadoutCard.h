#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/framework/WidgetTransition.h"

#include <string>

namespace Platform
{
class Button;
class LocalizedText;
} // namespace Platform

namespace ZUB
{

class CardPresenter;
class Plate;
class RarityBorder;
class UIFilledBar;

// A card in a slot of a screen. In its WidgetChannel, the key is the item id.
struct LoadoutCardInput
{
    SharedValue<ScreenInstance> model; // the screen whose models provide the player's progress
    SharedValue<Slot> parent;
    SharedValue<bool> shouldFadeOut;
    SharedValue<bool> showMenu;
    SharedValue<bool> isInUse; // whether the card is in the deck
};

// The player's progress with a card.
struct CardProgress
{
    int level = -1; // -1 if the player doesn't own the card
    int availableAmount = 0;
    int requiredAmount = 0; // copies that the next level requires; 0 at the last level
    int costToUpgrade = 0;

    bool IsUpgradable() const { return requiredAmount > 0 && availableAmount >= requiredAmount; }
    float CopiesProportion() const;
    friend bool operator==(const CardProgress&, const CardProgress&) = default;
};
SharedValue<CardProgress> ProgressOf(
    Propagator::NodeGroupComposer& composer, const SharedValue<ScreenInstance>& screen, const std::string& cardItemId);

class LoadoutCardPresenter : public ViewBase
{
public:
    Platform::Ref<Platform::SceneObject> menuRoot;
    Platform::Ref<Platform::Button> button;
    Platform::Ref<RarityBorder> rarityBorder;
    Platform::Ref<Platform::CanvasGroup> all;
    Platform::Ref<CardPresenter> cardPresenter;
    Platform::Ref<Platform::LocalizedText> level;
    Platform::Ref<UIFilledBar> amountScrollbar;
    Platform::Ref<Platform::SceneObject> amountScrollbarRoot;
    Platform::Ref<Plate> amountFill;
    std::string cardItemId;

    void Present(
        Propagator::NodeGroupComposer& composer, const std::string& itemId, const LoadoutCardInput& input,
        Platform::Scope& resolver);

    void CardClicked();

private:
    void PresentLook(
        Propagator::NodeGroupComposer& composer, const SharedValue<CardProgress>& progress, Platform::Scope& resolver);
    void PresentMenu(
        Propagator::NodeGroupComposer& composer, const SharedValue<CardProgress>& progress,
        const LoadoutCardInput& input);
    void ShowMenu(bool isShown);
};

LoadoutCardPresenter& BuildLoadoutCard(Platform::SceneObject& root);
inline constexpr Platform::Template<LoadoutCardPresenter> k_loadoutCard{"Loadout card", BuildLoadoutCard};

// The size of a card in all lists.
inline constexpr Platform::Vector2 k_cardSize{222, 360};

} // namespace ZUB
