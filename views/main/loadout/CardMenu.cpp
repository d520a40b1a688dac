#include "views/main/loadout/CardMenu.h"

#include "framework/messaging/LoadoutMessages.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

void CardMenuPresenter::SetUpgradeCost(int cost, bool hasCopies)
{
    SetLook(*upgradeButton->Find<Button>(), hasCopies ? Look::reward : Look::quiet);
    infoButton->SetActive(cost == 0);
    upgradeButton->SetActive(cost != 0);
    upgradeCost->Set("upgradeCost", cost);
    upgradeCost->Refresh();
}

void CardMenuPresenter::SetIsInUse(bool isInUse)
{
    useButton->SetActive(!isInUse);
    removeButton->SetActive(isInUse);
}

void CardMenuPresenter::InfoButtonClicked()
{
    Click();
    Publish(OpenCardInfoMessage{cardItemId});
}

void CardMenuPresenter::UseButtonClicked()
{
    Click();
    Publish(UseCardMessage{cardItemId});
}

void CardMenuPresenter::RemoveButtonClicked()
{
    Click();
    Publish(RemoveCardMessage{cardItemId});
}

CardMenuPresenter& BuildCardMenu(SceneObject& root)
{
    Fill().Apply(root);
    auto& menu = root.Add<CardMenuPresenter>();
    constexpr float k_key = 130;
    const auto add = [&](int row, const Look& look, const char* entry, Click click) -> Button& {
        constexpr Place k_first{{0, 0}, {1, 0}, {0.5F, 1}, {0, 16}, {24, k_key}};
        Button& button = AddButton(root, k_first.Down((k_key + 6) * static_cast<float>(row)), look, entry, click);
        LabelOf(button).SetFontSize(54);
        return button;
    };
    menu.infoButton = add(0, Look::quiet, "card.info", Call<&CardMenuPresenter::InfoButtonClicked>(menu));
    Button& upgrade = add(0, Look::reward, "card.upgrade", Call<&CardMenuPresenter::UpgradeButtonClicked>(menu));
    menu.upgradeButton = upgrade;
    Top(60).Inset(Space::usual, 0).Down(8).Apply(LabelOf(upgrade).Object());
    LabelOf(upgrade).SetFontSize(42);
    Plate& face = FaceOf(upgrade);
    AddPicture(face, At({0.5F, 0}, 46, 46).Left(40).Up(8), "Coin");
    Text& cost = AddText(
        face, {{0.5F, 0}, {1, 0}, {0, 0}, {-8, 8}, {0, 46}}, Type{Type::Face::Display, 48}.Left(), "card.upgrade-cost");
    cost.SetWraps(false);
    menu.upgradeCost = Localized(cost);
    menu.useButton = add(1, Look::quiet, "card.use", Call<&CardMenuPresenter::UseButtonClicked>(menu));
    menu.removeButton = add(1, Look::quiet, "card.remove", Call<&CardMenuPresenter::RemoveButtonClicked>(menu));
    return menu;
}

} // namespace ZUB
