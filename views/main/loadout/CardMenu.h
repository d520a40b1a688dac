#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ViewBase.h"

#include <string>

namespace Platform
{
class LocalizedText;
}

namespace ZUB
{

// The menu of actions for the selected card, which is shown below the card.
class CardMenuPresenter : public ViewBase
{
public:
    static constexpr float k_height = 240; // space that the menu needs below the card

    Platform::Ref<Platform::LocalizedText> upgradeCost;
    Platform::Ref<Platform::SceneObject> infoButton;
    Platform::Ref<Platform::SceneObject> upgradeButton;
    Platform::Ref<Platform::SceneObject> useButton;
    Platform::Ref<Platform::SceneObject> removeButton;
    std::string cardItemId;

    void SetUpgradeCost(int cost, bool hasCopies); // `cost` is 0 if there is no upgrade
    void SetIsInUse(bool isInUse);

    void InfoButtonClicked();
    void UpgradeButtonClicked() { InfoButtonClicked(); } // cards are upgraded on the info screen
    void UseButtonClicked();
    void RemoveButtonClicked();
};

CardMenuPresenter& BuildCardMenu(Platform::SceneObject& root);
inline constexpr Platform::Template<CardMenuPresenter> k_cardMenu{"Card menu", BuildCardMenu};

} // namespace ZUB
