#include "platform/drawing/Image.h"
#include "platform/reactive/ReactiveProperty.h"
#include "platform/scene/TestScene.h"
#include "platform/text/Text.h"
#include "platform/tween/Tweens.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/CameraConfig.h"
#include "views/main/common/Currencies.h"
#include "views/main/common/FlyingDrops.h"
#include "views/main/common/NavigationBar.h"
#include "views/variables/VariableGroups.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using testing::ElementsAre;

TEST(CameraAngles, ShowTheFighterFromTheSameSideWhereverHeStands)
{
    struct Case
    {
        float basePitch;
        float baseYaw;
        Vector2 target;
        float pitch;
        float yaw;
        Vector2 angles;
    };
    for (const auto& [basePitch, baseYaw, target, pitch, yaw, angles] : std::initializer_list<Case>{
             {0, 350, {}, 0, 20, {0, 10}},
             {0, 0, {}, 0, -10, {0, 350}},
             {20, 0, {}, 50, 0, {60, 0}},
             {0, 0, {0, -0.0625F}, 0, 0, {2.0666F, 0}},
             {0, 90, {0.25F, 0}, 0, 0, {0, 90 - 4.6417F}},
         })
    {
        const Vector2 found =
            CameraAngles({.basePitch = basePitch, .baseYaw = baseYaw}, target, pitch, yaw, 1080.0F / 1920);
        EXPECT_NEAR(found.x, angles.x, 0.001F);
        EXPECT_NEAR(found.y, angles.y, 0.001F);
    }
}

struct SharedWidgetsTest : TestScene
{
    SharedWidgetsTest() { RegisterVariableGroups(); }

    void Pass(double seconds)
    {
        for (double passed = 0; passed < seconds; passed += 0.05)
            Frame(0.05);
    }

    Tweens tweens{frames};
};

TEST_F(SharedWidgetsTest, TabsMakeRoomForTheChosenOne)
{
    const auto& bar = Instantiate(k_navigationBar);
    const auto places = [&](NavigationBarButtonType selected) {
        std::vector<float> found;
        for (const auto& button : bar.buttons)
        {
            button->SetSelectedButton(selected);
            found.push_back(button->Object().AnchoredPosition().x);
        }
        return found;
    };
    EXPECT_THAT(places(NavigationBarButtonType::Fight), ElementsAre(-450, -250, 0, 250, 450));
    EXPECT_THAT(places(NavigationBarButtonType::Store), ElementsAre(-400, -150, 50, 250, 450));
    EXPECT_EQ(bar.buttons[0]->Object().Size().x, 300);
    EXPECT_EQ(bar.buttons[2]->Object().Size().x, 200);
}

TEST_F(SharedWidgetsTest, DropsCarryTheWholeSum)
{
    FlyingDrops& drops = AddFlyingDrops(Object("Parent"), "Drop", 10);
    std::vector<int> shares(FlyingDrops::k_amount);
    const auto fly = [&](int sum) {
        drops.Fly(sum, {}, {100, 0, 0}, [&](int drop, int share) { shares[static_cast<std::size_t>(drop)] += share; });
    };
    fly(70);
    Pass(1);
    EXPECT_TRUE(drops.IsFlying());
    fly(25); // cancels the first flight, whose drops never land
    Pass(1);
    EXPECT_THAT(shares, testing::Each(0));
    Pass(0.7);
    EXPECT_THAT(shares, ElementsAre(3, 3, 3, 3, 3, 2, 2, 2, 2, 2));
    EXPECT_FALSE(drops.IsFlying());
    EXPECT_FALSE(drops.drops[0]->IsActive());
}

TEST_F(SharedWidgetsTest, WonXPIsHeldBackUntilItHasLanded)
{
    CurrenciesView& view = *Instantiate(k_currencies).view;
    const auto pending = [&] { return view.PendingXP()->Value(); };
    view.AnimatePlayerXP(7, false, {});
    Pass(2);
    EXPECT_EQ(pending(), 7);
    view.AnimatePlayerXP(7, true, {});
    view.ReleasePlayerXP();
    EXPECT_EQ(pending(), 7) << "it is on its way";
    Pass(1.7);
    EXPECT_EQ(pending(), 0);

    view.AnimatePlayerXP(5, false, {});
    view.ReleasePlayerXP();
    EXPECT_EQ(pending(), 0) << "nobody flies it in any more";
}

TEST_F(SharedWidgetsTest, ANewLevelIsCheered)
{
    CurrenciesView& view = *Instantiate(k_currencies).view;
    const auto isCheered = [&](int level) {
        view.ShowAutoHideLevelUp(level);
        Pass(0.5);
        const bool isShown = view.levelUpText->Object().IsActive();
        EXPECT_EQ(view.xpText->Object().IsActive(), !isShown);
        Pass(1.5);
        EXPECT_FALSE(view.levelUpText->Object().IsActive());
        return isShown;
    };
    EXPECT_FALSE(isCheered(0));
    EXPECT_FALSE(isCheered(5)) << "that is where the player stands";
    EXPECT_FALSE(isCheered(5));
    EXPECT_TRUE(isCheered(6));
    EXPECT_TRUE(isCheered(5));
}

} // namespace
} // namespace ZUB
