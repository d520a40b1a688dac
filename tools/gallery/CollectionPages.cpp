#include "framework/screens/CardInfoModel.h"
#include "framework/screens/CardUpgradeModel.h"
#include "framework/screens/ScreenStackModel.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "platform/text/Text.h"
#include "propagator/ConstantValue.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Showcase.h"
#include "views/main/cardinfo/CardInfo.h"
#include "views/main/common/Currencies.h"
#include "views/main/loadout/LoadoutBasicStateSet.h"
#include "views/main/loadout/LoadoutCard.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;
using Propagator::NodeGroupComposer;
using Propagator::ConstantValue::Create;

namespace
{

void AddListedCard(SceneObject& page, const Place& place, const char* id, bool hasMenu = false, bool isInUse = false)
{
    SceneObject& slot = page.AddChild("Slot", place);
    auto& card = Instantiate(k_loadoutCard, slot);
    Showcase& showcase = ShowcaseOf(page);
    showcase.Show(slot, [&](NodeGroupComposer& composer) {
        card.Present(
            composer, id,
            {showcase.Screen(), Create(Slot(slot)), Propagator::ConstantValue::False(), Create(hasMenu),
             Create(isInUse)},
            *showcase.Views());
    });
}

// Upgrades a card again and again.
class UpgradeLoop : public Component
{
public:
    std::shared_ptr<CardUpgradeModel> upgrade;

protected:
    void OnUpdate() override
    {
        constexpr double k_period = 4.5;
        if (Frames().GameTime() < _next)
            return;
        _next = Frames().GameTime() + k_period;
        upgrade->StartUpgradingCard("SpinKick", 0);
        upgrade->StartUpgradingAnimation(0);
    }

private:
    double _next = 0;
};

} // namespace

void BuildCollection(SceneObject& page)
{
    constexpr Vector2 k_step{k_cardSize.x + 22, k_cardSize.y + 20};
    const auto at = [](int column, int row) {
        return At({0, 1}, k_cardSize.x, k_cardSize.y)
            .Right(Space::wide + k_step.x * static_cast<float>(column))
            .Down(k_step.y * static_cast<float>(row));
    };
    // A row for each rarity: a card that isn't owned, one with too few copies for an upgrade, one with enough, and one
    // at its highest level.
    constexpr const char* k_cards[3][4] = {
        {"BackstepShot", "AxeKick", "Flurry", "Thrust"},
        {"SpreadShot", "EnergyBall", "LungePunch", "JumpSlash"},
        {"VolleyShot", "PowerSmash", "GroundPound", "SpinKick"}};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 4; ++column)
            AddListedCard(page, at(column, row), k_cards[row][column], row == 2 && column >= 2, column == 3);
    // Three of these cards as thumbnails.
    constexpr Vector2 k_thumb{140, 227};
    for (int i = 0; i < 3; ++i)
        AddListedCard(
            page, At({0, 1}, k_thumb.x, k_thumb.y).Right(Space::wide + 155 * static_cast<float>(i)).Down(3 * k_step.y),
            k_cards[i][2]);
}

void BuildMoveSets(SceneObject& page)
{
    float down = 0;
    for (const char* id : {"KickAndArrowSet", "MixedStarterSet", "SwordAndPunchSet"})
    {
        const bool isLocked = id != std::string_view("MixedStarterSet");
        using MoveSet = LoadoutBasicStateSetPresenter;
        const float height = isLocked ? MoveSet::k_lockedHeight : MoveSet::k_unlockedHeight;
        SceneObject& slot = page.AddChild("Slot", Top(height).Inset(Space::wide, 0).Down(down));
        down += height + Space::usual;
        auto& moveSet = Instantiate(k_loadoutBasicStateSet, slot);
        Showcase& showcase = ShowcaseOf(page);
        showcase.Show(slot, [&](NodeGroupComposer& composer) {
            moveSet.Present(
                composer, id, {showcase.Screen(), Create(Slot(slot)), Propagator::ConstantValue::False()},
                *showcase.Views());
        });
    }
}

void BuildReveal(SceneObject& page)
{
    Showcase& showcase = ShowcaseOf(page);
    const auto models =
        showcase.Screen()->GetSilently()->Container()->CreateChild("Reveal", [](Scope&, ScopeBuilder& builder) {
            builder.Register<CardInfoModel>().As<CardInfoModel, IObservableCardInfoModel>();
            builder.Register<CardUpgradeModel>().As<CardUpgradeModel, IObservableCardUpgradeModel>();
        });
    models->Resolve<CardInfoModel>()->SetCardItemId("SpinKick");
    page.Add<UpgradeLoop>().upgrade = models->Resolve<CardUpgradeModel>();
    showcase.Show(page, [&](NodeGroupComposer& composer) {
        const auto scope = showcase.Views()->CreateChild("Reveal", [&](Scope&, ScopeBuilder& builder) {
            builder.RegisterInstance(WidgetChannel<CurrenciesInput>(composer));
        });
        const auto screens = Create(
            MakeSharedList(std::vector<ScreenInstance>{std::make_shared<ScreenInstanceData>(0, TypeId(), models)}));
        Instantiate(k_cardInfo, page)
            .Present(
                composer, {screens, Propagator::ConstantValue::False(), Create(ViewTransition::None), scope, page});
    });
}

} // namespace Gallery
