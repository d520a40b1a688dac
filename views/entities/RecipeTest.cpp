#include "battle/content/BattleContent.h"
#include "battle/content/HitDefParts.h"
#include "battle/content/HitStates.h"
#include "battle/content/ProjectileState.h"
#include "battle/content/State.h"
#include "platform/assets/AssetFolder.h"
#include "platform/figure/TestFigure.h"
#include "views/entities/EntityContent.h"
#include "views/entities/PoseBuilderData.h"
#include "views/entities/PoseBuilderSteps.h"
#include "views/entities/TestEntity.h"
#include "views/entities/WeaponBuilderData.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using Platform::Vector3;
using enum BattlerElementTransform;

struct BattlerTest : TestEntity
{
    BattlerTest() { battler.Figure().SetModel(model); }

    // Runs one tick's inverse kinematics on the upright body, without a clip.
    void Pose(const std::function<void()>& work)
    {
        battler.Figure().posture = model->skeleton.Upright();
        constexpr BattlerElementTransform k_feet[] = {LeftFoot, RightFoot};
        battler.ResetFullBodyBipedIK(k_feet);
        work();
        battler.SolveFullBodyBipedIK();
    }
    Vector3 Place(BattlerElementTransform transform) { return battler.GetTransformPose(transform).position; }

    std::shared_ptr<const Platform::FigureModel> model =
        Platform::FigureModel::FromGlb(Platform::WriteGlb(Platform::MakeBody()), "body");
    BattlerEntityViewElement& battler = [this]() -> BattlerEntityViewElement& {
        const Platform::Building building;
        return Object("Battler").Add<BattlerEntityViewElement>();
    }();
};

TEST_F(BattlerTest, APlantedFoot_StaysAsTheBodySways_AndIsDraggedAlongBehind)
{
    const auto stand = [&](float x, float weight) {
        battler.Object().SetLocalPosition({x, 0, 0});
        Pose([&] { battler.GroundTransform(LeftFoot, weight); });
        return Place(LeftFoot).x;
    };
    const float planted = stand(0, 1);
    EXPECT_NEAR(Place(LeftFoot).y, 0, 1e-3);
    EXPECT_NEAR(stand(0.09F, 1), planted, 1e-3);
    EXPECT_NEAR(stand(0.15F, 1), planted + 0.015F, 1e-3);
    EXPECT_NEAR(stand(0.05F, 0.5F), 0.5F * (planted + 0.015F) + 0.5F * (planted + 0.05F), 2e-3); // half released
    EXPECT_NEAR(stand(0.05F, 1), planted + 0.05F, 1e-3);                                         // planted again
}

TEST_F(BattlerTest, AHandReachesItsTarget_WhereverTheBodyStands)
{
    battler.Object().SetLocalPosition({3, 0, 1});
    battler.Object().SetLocalRotation(Platform::Quaternion::FromDegrees({0, 90, 0}));
    const Vector3 target{3.4F, 1.3F, 1.1F};
    Pose([&] { battler.SetTransformTarget(RightHand, {target, {}}, 1, 0); });
    EXPECT_LT(Length(Place(RightHand) - target), 0.01F);
}

TEST_F(BattlerTest, ALunge_EndsBeforeTheOpponent_AndStaysThereWhenHeFliesOff)
{
    constexpr float k_room = 0.7F;
    battler.Object().SetLocalPosition({3, 0, 1});
    battler.Object().SetLocalRotation(Platform::Quaternion::FromDegrees({0, 90, 0}));
    const auto lunge = [&](float distance, float weight) {
        Pose([&] { battler.KeepDistance({{3 + distance, 0, 1}, {}}, k_room, weight); });
        return Place(Root).x - 3;
    };
    const float usual = lunge(5, 0);
    EXPECT_NEAR(lunge(0.5F, 0.5F), (usual + 0.5F - k_room) / 2, 1e-3);
    EXPECT_NEAR(lunge(0.5F, 1), 0.5F - k_room, 1e-3);
    EXPECT_NEAR(lunge(5, 1), 0.5F - k_room, 1e-3);
    EXPECT_NEAR(lunge(5, 0.5F), (usual + 0.5F - k_room) / 2, 1e-3);
    EXPECT_NEAR(lunge(5, 0), usual, 1e-3);
    EXPECT_GT(lunge(-2, 1), -1); // an opponent behind him doesn't push him back far
}

TEST_F(BattlerTest, ANewPose_IsTakenOnByItsWeight)
{
    TickConfirmed();
    const auto& posture = battler.Figure().posture;
    const auto turn = [&](float degrees) {
        battler.Figure().posture[0].rotation = Platform::Quaternion::FromDegrees({0, degrees, 0});
        battler.IRollbackView::Tick(TickInfo());
        return posture[0].rotation.ToDegrees().y;
    };
    EXPECT_NEAR(turn(0), 0, 0.1);
    battler.SetBlendingWeight(0.25F);
    EXPECT_NEAR(turn(40), 10, 0.2);
    EXPECT_NEAR(turn(40), 17.5, 0.3);
    battler.SetBlendingWeight(1);
    EXPECT_NEAR(turn(40), 40, 0.1);
}

TEST_F(BattlerTest, ThingsAreHeldInItsHands)
{
    EXPECT_EQ(&battler.GetTransform("Nowhere"), &battler.Object());
    Platform::SceneObject& hand = battler.GetTransform("LeftHand");
    EXPECT_EQ(&battler.GetTransform(LeftHand), &hand);
    Pose([&] { battler.SetTransformTarget(LeftHand, {{-0.2F, 1, 0.3F}, {}}, 1, 0); });
    battler.IRollbackView::Tick(TickInfo());
    EXPECT_LT(Length(hand.WorldPosition() - Place(LeftHand)), 1e-3F);
}

TEST_F(TestEntity, ARecipeRepeats_AndHoldsOnToWhatItsVariantDecides)
{
    PoseBuilderData base;
    base.duration = 60;
    base.isLooping = true;
    base.blendingTicks = 10;
    PoseBuilderData variant;
    variant.variantOf = &base;
    variant.duration = 7;
    parameters->partialFrame = 0.5F;
    parameters->frame = 65;
    EXPECT_EQ(variant.GetWrappedFrame(*parameters), 5);
    EXPECT_EQ(variant.GetAnimationTime(*parameters, 2), 3.5F * k_frameDuration);
    EXPECT_EQ(variant.GetBlendingWeight(*parameters), 1);
    parameters->frame = 5;
    EXPECT_EQ(variant.GetBlendingWeight(*parameters), 0.5F);
}

TEST(TickIntervalsTest, KnowTheirEnds)
{
    const TickIntervals intervals{{{5, 3}, {20, 0}}};
    std::string inside;
    for (int frame = 0; frame < 24; ++frame)
        inside += !intervals.IsInInterval(frame)         ? '.'
                  : intervals.IsAtStartOfInterval(frame) ? '<'
                  : intervals.IsAtEndOfInterval(frame)   ? '>'
                                                         : '-';
    EXPECT_EQ(inside, ".....<->............<---");
}

// A recipe has the same name as the state, projectile or hit that it shows.
TEST(EntityContentTest, EveryStateProjectileAndHit_HasARecipe)
{
    const auto battle = OpenBattleContent();
    const auto folder = OpenEntityContent();
    std::vector<std::string> missing;
    for (const auto& [id, path] : battle->Files())
    {
        const auto record = LoadBattleContent<ContentData>(*battle, id);
        const bool isShown = dynamic_cast<const State*>(record.get()) ||
                             dynamic_cast<const ProjectileState*>(record.get()) ||
                             dynamic_cast<const HitSimulationData*>(record.get());
        if (isShown && !folder->Find(id))
            missing.push_back(id);
    }
    EXPECT_THAT(missing, testing::IsEmpty());
}

// Players have to see and hear how hard they are struck.
TEST(EntityContentTest, EveryHitIsToldApartByItsWeight)
{
    const auto battle = OpenBattleContent();
    const auto folder = OpenEntityContent();
    for (const auto& [id, path] : battle->Files())
    {
        if (!dynamic_cast<const HitSimulationData*>(LoadBattleContent<ContentData>(*battle, id).get()))
            continue;
        std::map<BlowWeight, std::set<std::string>> shown;
        const auto hit = LoadContent<PoseBuilderData>(*folder, EntityContentClasses(), id);
        for (const PoseBuilderData* recipe = hit.get(); recipe; recipe = recipe->variantOf)
            for (const auto& step : recipe->steps)
                if (const auto* element = dynamic_cast<const StaticElementStep*>(step.get()); element->weight)
                    shown[*element->weight].insert(element->elementData->Id());
        EXPECT_EQ(shown.size(), 3U) << id;
        EXPECT_TRUE(shown[BlowWeight::Light] != shown[BlowWeight::Solid]) << id;
        EXPECT_GT(shown[BlowWeight::Heavy].size(), shown[BlowWeight::Light].size()) << id;
    }
}

TEST_F(TestEntity, TheHarderABlow_TheFartherAndLongerTheBodyIsThrown)
{
    const auto battle = OpenBattleContent();
    const auto folder = OpenEntityContent();
    int reactions = 0;
    for (const auto& [id, path] : battle->Files())
    {
        if (!id.starts_with("Stagger") ||
            !dynamic_cast<const State*>(LoadBattleContent<ContentData>(*battle, id).get()))
            continue;
        ++reactions;
        entity.SetPoseBuilderData(LoadContent<PoseBuilderData>(*folder, EntityContentClasses(), id));
        const auto thrown = [&](BlowWeight weight) {
            constexpr int k_stun = 28; // ticks
            constexpr Platform::Vector3 k_standing{0, 0.8F, 0};
            parameters->weight = weight;
            float way = 0;
            for (parameters->frame = 0; parameters->frame < k_stun; ++parameters->frame)
            {
                TickConfirmed();
                auto* body = entity.TryGetChildView<BattlerEntityViewElement>({"Battler0", ""});
                way += Length(body->GetTransformPose(BattlerElementTransform::Root).position - k_standing);
            }
            return way;
        };
        const float solid = thrown(BlowWeight::Solid);
        EXPECT_LT(thrown(BlowWeight::Light), 0.8F * solid) << id;
        EXPECT_GT(thrown(BlowWeight::Heavy), 1.1F * solid) << id;
    }
    EXPECT_GT(reactions, 0);
}

// A fighter's weapon is always either in his hand or on his back.
TEST_F(TestEntity, WhoeverCarriesAWeapon_HasItInEveryState)
{
    const auto battle = OpenBattleContent();
    const auto folder = OpenEntityContent();
    for (const char* const name : {"Greatsword", "Bow"})
    {
        const auto weapon = LoadContent<WeaponBuilderData>(*folder, EntityContentClasses(), name);
        parameters->ownWeapon = weapon.get();
        for (const auto& [id, path] : battle->Files())
        {
            if (!dynamic_cast<const State*>(LoadBattleContent<ContentData>(*battle, id).get()))
                continue;
            entity.SetPoseBuilderData(LoadContent<PoseBuilderData>(*folder, EntityContentClasses(), id));
            parameters->frame = 1;
            TickConfirmed();
            EXPECT_TRUE(
                entity.TryGetChildView<EntityViewElementBase>(weapon->HeldTag()) ||
                entity.TryGetChildView<EntityViewElementBase>(weapon->HungUpTag()))
                << name << " in " << id;
        }
    }
}

// A hit pause holds the first tick of a reaction for up to a second, so that tick already has to show the blow.
TEST(EntityContentTest, ReactionsAreSeenAtOnce)
{
    const auto battle = OpenBattleContent();
    const auto folder = OpenEntityContent();
    int reactions = 0;
    for (const auto& [id, path] : battle->Files())
    {
        const auto record = LoadBattleContent<ContentData>(*battle, id);
        if (!dynamic_cast<const BaseHitState*>(record.get()) || dynamic_cast<const GetUpState*>(record.get()))
            continue;
        ++reactions;
        EXPECT_EQ(LoadContent<PoseBuilderData>(*folder, EntityContentClasses(), id)->blendingTicks, 0) << id;
    }
    EXPECT_GT(reactions, 0);
}

TEST(EntityContentTest, EveryRecordCanBeRead)
{
    const auto folder = OpenEntityContent();
    for (const auto& [id, path] : folder->Files())
        EXPECT_NO_THROW(LoadContent<ContentData>(*folder, EntityContentClasses(), id)) << path;
}

} // namespace
} // namespace ZUB
