#include "platform/stage/Figure.h"
#include "platform/stage/SkinRenderer.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "views/battle/TestBattleView.h"
#include "views/entities/BattlerEntityViewElement.h"
#include "views/entities/EffectsRenderer.h"
#include "views/entities/ParticleSystemEntityViewElement.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <tuple>

namespace ZUB
{
namespace
{

std::size_t CountBelow(const Platform::SceneObject& object)
{
    std::size_t count = 1;
    for (const auto& child : object.Children())
        count += CountBelow(*child);
    return count;
}

// The fighters' poses on every seventh tick, without the smoothing that follows a rollback.
std::vector<Platform::Posture> Watch(int mispredictedTicks, int ticks)
{
    TestBattleView shown(mispredictedTicks);
    std::vector<Platform::Posture> postures;
    for (int tick = 1; tick <= ticks; ++tick)
    {
        // Frames whose poses are recorded don't predict.
        const bool isWatched = tick % 7 == 0;
        shown.Frame(!isWatched);
        shown.view.RollbackToSnapshot();
        for (std::size_t i = 0; isWatched && i < 2; ++i)
        {
            Platform::Posture posture;
            for (const auto& object : shown.scenes.Active().Objects())
                if (object->Name() == (i == 0 ? "Battler_0" : "Battler_1"))
                    posture = object->FindBelow<Platform::Figure>()->posture;
            EXPECT_FALSE(posture.empty());
            postures.push_back(posture);
        }
    }
    return postures;
}

TEST(BattleViewTest, WrongPredictions_LeaveNoTraceInThePicture)
{
    const auto straight = Watch(0, 1500);
    const auto detour = Watch(8, 1500);
    ASSERT_EQ(straight.size(), detour.size());
    for (std::size_t i = 0; i < straight.size(); ++i)
        ASSERT_EQ(straight[i], detour[i]) << "fighter " << i % 2 << ", tick " << (i / 2 + 1) * 7;
}

// The random seed of dust and splinters depends on the tick, not on how often the tick was predicted.
TEST(BattleViewTest, WrongPredictions_LeaveEffectsAsTheyAre)
{
    const auto watch = [](int mispredictedTicks) {
        TestBattleView shown(mispredictedTicks);
        std::vector<Platform::ParticleState> states;
        for (int tick = 1; tick <= 1500; ++tick)
        {
            shown.Frame(tick % 7 != 0);
            if (tick % 7 == 0)
                for (const auto* element : VisibleEffects::Current().particles)
                    for (const Platform::ParticleSystem& system : element->ParticleSystems())
                        if (system.HasParticles())
                            states.push_back(system.State());
        }
        std::ranges::sort(states, {}, [](const auto& state) {
            return std::tuple(state.time, state.particles[0].position.x, state.particles[0].size);
        });
        return states;
    };
    const auto straight = watch(0);
    EXPECT_GT(straight.size(), 100U);
    EXPECT_EQ(straight, watch(8));
}

// The simulation keeps the fighters' positions apart, but lunges carry their bodies far ahead of these positions.
TEST(BattleViewTest, TwoWhoLungeAtEachOther_StayTwoBodies)
{
    constexpr float k_thickness = 0.32F; // metres between the centres of two touching bodies or heads
    TestBattleView shown(0);
    int clinches = 0;
    for (int tick = 1; tick <= 5000; ++tick)
    {
        shown.Frame();
        const auto trunk = shown.view.BodyOf(0)->GetTrunk();
        const auto other = shown.view.BodyOf(1)->GetTrunk();
        float nearest = 1000;
        for (const Platform::Vector3 from : trunk)
            for (const Platform::Vector3 to : other)
                nearest = std::min(nearest, Length(to - from));
        EXPECT_GT(nearest, k_thickness) << "tick " << tick;
        clinches += nearest < 2 * k_thickness ? 1 : 0;
    }
    EXPECT_GT(clinches, 50) << "they hardly met";
}

// The attacker's lunge is shortened, so that the other fighter isn't pushed back abruptly.
TEST(BattleViewTest, WhoIsLungedAt_GivesWayGently)
{
    constexpr float k_leap = 0.2F; // metres per tick, in addition to the movement of the fighter's own animation
    TestBattleView shown(0, 180, "UppercutSlash");
    std::array<Platform::Vector3, 2> shownBefore;
    std::array<Platform::Vector3, 2> posedBefore;
    float mostGiven = 0;
    for (int tick = 1; tick <= 2500; ++tick)
    {
        shown.Frame(false);
        for (std::size_t i = 0; i < 2; ++i)
        {
            BattlerEntityViewElement& body = *shown.view.BodyOf(static_cast<int>(i));
            const Platform::Vector3 hips = body.GetTrunk()[0];
            const Platform::Vector3 posed = body.FormerTrunk()[0];
            const float leap = Length(hips - shownBefore.at(i)) - Length(posed - posedBefore.at(i));
            EXPECT_LT(leap, k_leap) << "fighter " << i << ", tick " << tick;
            shownBefore.at(i) = hips;
            posedBefore.at(i) = posed;
            mostGiven = std::max(mostGiven, body.PushBackDistance());
        }
    }
    EXPECT_GT(mostGiven, k_leap) << "nobody had to give way";
}

// Neither attackers nor guarding fighters light up. The victim of the blow that opens a super does, although that blow
// does no damage of its own.
TEST(BattleViewTest, OnlyWhoIsHurt_LightsUp)
{
    TestBattleView shown(0);
    std::array<int, 2> health{};
    std::array<bool, 2> wasLit{};
    int flashes = 0;
    for (int tick = 0; tick < 3000; ++tick)
    {
        shown.Frame(false);
        for (std::size_t i = 0; i < 2; ++i)
        {
            const CoreState& state = shown.battle.Model().GetBattleModel()->BattleState().coreState;
            const GlobalBattleState& phase = state.globalBattleState;
            const bool isSuperOpen =
                phase.tickType == TickType::SuperHitPause && phase.superTimeSourceId != static_cast<int>(i);
            const int left = state.battlers.at(i).health.value;
            BattlerEntityViewElement* body = shown.view.BodyOf(static_cast<int>(i));
            const bool isLit = body && body->Figure().Renderer().Flash().a > 0;
            if (isLit && !wasLit.at(i))
            {
                ++flashes;
                EXPECT_TRUE(isSuperOpen || left < health.at(i)) << "fighter " << i << ", tick " << tick;
            }
            wasLit.at(i) = isLit;
            health.at(i) = left;
        }
    }
    EXPECT_GT(flashes, 10);
}

// If armour looked like a hit, players would believe that their blow has landed, and run into the counter-attack.
TEST(BattleViewTest, ArmourIsSeen_AndABlowThatItTakesLooksLikeNone)
{
    TestBattleView shown(0, 180, "GroundPound");
    const auto isThere = [&](const char* effect) {
        return std::ranges::any_of(VisibleEffects::Current().particles, [&](const auto* element) {
            return element->Object().Name() == effect;
        });
    };
    int swallowed = 0;
    for (int tick = 0; tick < 9000 && !shown.battle.IsOver(); ++tick)
    {
        shown.Frame(false);
        const BattleModel& model = *shown.battle.Model().GetBattleModel();
        for (const Hit& hit : model.TempState().hits)
        {
            const auto& target = model.BattleState().coreState.battlers.at(static_cast<std::size_t>(hit.targetId));
            const auto& keyframes = model.Databases().stateDatabase.Item(target.state.stateId).keyframes;
            const HitImmunity& immunity =
                keyframes.at(static_cast<std::size_t>(target.state.keyframeIndex)).hitImmunity;
            if (!immunity.isSuperArmor || immunity.isGuarding)
                continue;
            ++swallowed;
            EXPECT_GT(shown.view.BodyOf(hit.targetId)->Figure().Renderer().Aura().a, 0);
            EXPECT_TRUE(isThere("SwallowedBurst")) << "tick " << tick;
        }
    }
    EXPECT_GT(swallowed, 0);
}

TEST(BattleViewTest, ARematch_ShowsTheNewOpponent)
{
    TestBattleView shown(0);
    const auto modelOf = [&](const char* fighter) {
        shown.Frame();
        for (const auto& object : shown.scenes.Active().Objects())
            if (object->Name() == fighter)
                return object->FindBelow<Platform::Figure>()->GetModel();
        return std::shared_ptr<const Platform::FigureModel>();
    };
    const auto former = modelOf("Battler_1");
    ASSERT_TRUE(former);
    shown.SetFighters("Ember", "Thorn");
    EXPECT_NE(modelOf("Battler_1"), former);
    EXPECT_TRUE(modelOf("Battler_1"));
}

TEST(BattleViewTest, TwoOfTheSameFighter_AreToldApartByTheirClothes)
{
    TestBattleView shown(0);
    shown.SetFighters("Lantern", "Lantern");
    shown.Frame();
    std::map<std::string, std::map<std::string, Platform::Color>> colors; // by fighter and material
    for (const auto& object : shown.scenes.Active().Objects())
        if (object->Name().starts_with("Battler_"))
        {
            auto& figure = *object->FindBelow<Platform::Figure>();
            const auto& materials = figure.GetModel()->materials;
            for (std::size_t i = 0; i < materials.size(); ++i)
                colors[object->Name()][materials[i].name] = figure.Renderer().Colors()[i].color;
        }
    ASSERT_EQ(colors.size(), 2U);
    EXPECT_EQ(colors["Battler_0"]["Skin"], colors["Battler_1"]["Skin"]);
    EXPECT_NE(colors["Battler_0"]["Cloth"], colors["Battler_1"]["Cloth"]);
}

TEST(BattleViewTest, ABodyStaysWhileItsAvatarIsLoadedAgain)
{
    struct FickleDatabase final : BlockingDatabase<IBattlerViewData>
    {
        using BlockingDatabase::BlockingDatabase;
        std::shared_ptr<const IBattlerViewData> GetAsset(const std::string& id) const override
        {
            return isLoading ? nullptr : BlockingDatabase::GetAsset(id);
        }
        bool isLoading = false;
    };
    TestBattleView shown(0);
    const auto database = std::make_shared<FickleDatabase>(shown.assets, shown.frames);
    const BattlerViewDataProvider twins(
        std::make_shared<BattleViewDefinition>(BattleViewDefinition{{{"Ada", "Ember"}, {"Bo", "Ember"}}, ""}), 0,
        database);
    ASSERT_TRUE(twins.GetBattlerViewData(0) && twins.GetBattlerViewData(1));
    database->isLoading = true;
    for (const int battler : {0, 1})
        EXPECT_TRUE(twins.GetBattlerViewData(battler)->CreateTypedInstance({"Battler0", ""})) << battler;
}

TEST(BattleViewTest, MinutesOfWrongPredictions_LeaveNothingInTheScene)
{
    TestBattleView shown(8);
    // The number of effects varies, so the minimum object counts are compared.
    const auto leastObjects = [&](int ticks) {
        std::size_t least = SIZE_MAX;
        for (int tick = 0; tick < ticks; ++tick)
        {
            shown.Frame();
            std::size_t count = 0;
            for (const auto& object : shown.scenes.Active().Objects())
                count += CountBelow(*object);
            least = std::min(least, count);
        }
        return least;
    };
    constexpr std::size_t k_places = 8; // attachment points, which get their objects on first use
    leastObjects(4000);
    const std::size_t before = leastObjects(600);
    leastObjects(5000);
    EXPECT_LE(leastObjects(600), before + k_places) << "what each wrong prediction leaves would be hundreds";
}

} // namespace
} // namespace ZUB
