#include "views/entities/MetagameBattler.h"

#include "framework/screens/TimeProvider.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/EntityView.h"
#include "views/framework/TestScreens.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;

// Records the frames that are shown.
struct Recipe final : EntityView::IPoseBuilderData
{
    int Duration() const override { return 90; }
    bool IsLooping() const override { return false; }
    float GetBlendingWeight(const EntityView::IPoseBuilderParameters&) const override { return 1; }
    void
    TickSteps(EntityView& view, TickInfo, TickCallbackRegister&, std::vector<EntityViewElementBase*>&) const override
    {
        frames.push_back(view.GetPoseBuilderParameters().Frame());
    }
    void GetPreloadAssets(PreloadTemplates&) const override {}

    mutable std::vector<int> frames;
};

struct Body final : IBattlerViewData
{
    const std::string& Id() const override { return id; }
    EntityViewElementBase* CreateInstance(const InstanceId<std::string>&) const override { return nullptr; }
    BattlerEntityViewElement* CreateTypedInstance(const InstanceId<std::string>&) const override { return nullptr; }
    std::string id = "Body";
};

// Returns the same asset for every id except the empty one.
template <typename T>
struct One final : IAssetLoaderCreator<T>
{
    using Base = IAssetLoaderCreator<T>;
    explicit One(typename Base::Asset asset) : asset(std::move(asset)) {}

    std::shared_ptr<IValue<typename Base::Asset>>
    LoadAsset(NodeGroupComposer&, const typename Base::AssetId& id) override
    {
        return Propagator::Convert(
            id, [this](const std::string& current) { return current.empty() || isLoading ? nullptr : asset; });
    }
    std::shared_ptr<IValue<AssetLoadStatus>>
    GetLoadingStatus(NodeGroupComposer&, const typename Base::AssetId&) override
    {
        return ConstantValue::Create(AssetLoadStatus::Succeeded);
    }
    typename Base::Asset asset;
    bool isLoading = false;
};

struct MetagameBattlerTest : TestScreens
{
    MetagameBattlerTest()
    {
        scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(clock)).As<IObservableTimeProvider>();
            builder.RegisterInstance(std::ref(recipes)).As<IAssetLoaderCreator<EntityView::IPoseBuilderData>>();
            builder.RegisterInstance(std::ref(bodies)).As<IAssetLoaderCreator<IBattlerViewData>>();
        });
        Build([&](NodeGroupComposer& composer) {
            url = composer.ReactiveProperty<std::string>("Somebody");
            Instantiate(k_metagameBattler)
                .Present(composer, {composer.Convert(url), ConstantValue::Create(std::string("Stand"))}, *scope);
        });
        Step(0);
    }
    ~MetagameBattlerTest() override
    {
        views.Dispose();
        clock.Dispose();
    }

    // Lets this much time pass, and returns the number of ticks that were shown.
    std::size_t Step(double seconds)
    {
        recipe->frames.clear();
        frames.Step(seconds);
        clock.Tick();
        graph.Propagate(true);
        return recipe->frames.size();
    }

    std::shared_ptr<Recipe> recipe = std::make_shared<Recipe>();
    One<EntityView::IPoseBuilderData> recipes{recipe};
    One<IBattlerViewData> bodies{std::make_shared<Body>()};
    TimeProvider clock{graph, PriorityBands::rootModels, frames};
    std::shared_ptr<Scope> scope;
    std::shared_ptr<ReactiveProperty<std::string>> url;
};

TEST_F(MetagameBattlerTest, TicksSixtyTimesASecondWhateverTheFrames)
{
    EXPECT_EQ(Step(0.01), 0);
    EXPECT_EQ(Step(0.01), 1) << "the rest is kept";
    EXPECT_EQ(Step(0.05), 3);
    EXPECT_LE(Step(0.29), 12) << "a long frame isn't made up for";
    EXPECT_LE(Step(0.0166), 1);
}

TEST_F(MetagameBattlerTest, RepeatsItsRecipe)
{
    std::vector<int> shown;
    while (shown.size() < 91)
    {
        Step(0.1);
        shown.insert(shown.end(), recipe->frames.begin(), recipe->frames.end());
    }
    EXPECT_EQ(shown[0], 1);
    EXPECT_EQ(shown[88], 89);
    EXPECT_EQ(shown[89], 0);
}

TEST_F(MetagameBattlerTest, InNewClothesHeGoesOnWhereHeWas)
{
    Step(0.1);
    const int frame = recipe->frames.back();
    bodies.isLoading = true;
    url->SetValue("Somebody in a hat");
    EXPECT_EQ(Step(0.0167), 1) << "he wears the old ones until the new ones are there";
    bodies.isLoading = false;
    bodies.asset = std::make_shared<Body>();
    url->SetValue("Somebody in a cap");
    Step(0);
    EXPECT_THAT(recipe->frames, testing::ElementsAre(frame + 1)) << "there is no frame without him";
}

TEST_F(MetagameBattlerTest, ANewFighterBeginsAnew)
{
    Step(0.1);
    url->SetValue("");
    EXPECT_EQ(Step(0.1), 0);
    url->SetValue("Somebody else");
    Step(0);
    Step(0.02);
    EXPECT_THAT(recipe->frames, testing::ElementsAre(1));
}

} // namespace
} // namespace ZUB
