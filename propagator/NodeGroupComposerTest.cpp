#include "propagator/NodeGroupComposer.h"

#include "propagator/NodeGroup.h"
#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

namespace Propagator
{
namespace
{

class NodeGroupComposerTest : public testing::Test, public TestGraph
{};

TEST_F(NodeGroupComposerTest, EachCallOpensASlotAndParallelOnesShareIt)
{
    std::shared_ptr<Node> nodes[4];
    Build(
        [&](NodeGroupComposer& composer) {
            nodes[0] = composer.FunctionNode([&] { Say("a"); });
            nodes[1] = composer.Parallel().FunctionNode([&] { Say("b"); });
            nodes[2] = composer.Parallel().FunctionNode([&] { Say("c"); });
            nodes[3] = composer.FunctionNode([&] { Say("d"); });
        },
        {1000, 9000});
    for (const int i : {0, 1, 2})
        EXPECT_EQ(nodes[i]->PriorityInterval(), PriorityInterval(3666, 6332));
    EXPECT_EQ(nodes[3]->PriorityInterval(), PriorityInterval(6332, 8998));
    EXPECT_EQ(Pass(), "a b c d");
    EXPECT_EQ(Pass(), "");
    nodes[1]->SetDirty();
    EXPECT_EQ(Pass(), "b");
}

TEST_F(NodeGroupComposerTest, AFunctionRunsOnceForAllItsDependencies)
{
    std::shared_ptr<Platform::ReactiveProperty<int>> a;
    std::shared_ptr<Platform::ReactiveProperty<int>> b;
    Build([&](NodeGroupComposer& composer) {
        a = composer.ReactiveProperty(1);
        b = composer.ReactiveProperty(10);
        const auto aValue = composer.Convert(a);
        const auto bValue = composer.Parallel().Convert(b);
        composer.FunctionNode(
            [=, this] { Say(std::to_string(aValue->GetSilently() + bValue->GetSilently())); }, aValue, bValue, aValue);
    });
    EXPECT_EQ(Pass(), "11");
    a->SetValue(2);
    b->SetValue(20);
    a->SetValue(3);
    EXPECT_EQ(Pass(), "23");
}

TEST_F(NodeGroupComposerTest, ANodeMadeLateWaitsForItsPlace)
{
    AutoPriorityProvider provider({0, 100});
    NodeGroupComposer composer(graph, provider, disposables);
    const auto early = composer.FunctionNode([&] { Say("early"); });
    provider.Dispose();
    composer.FunctionNode([&] { Say("late"); });
    EXPECT_EQ(Pass(), "early");
    EXPECT_EQ(early->PriorityInterval(), PriorityInterval(50, 100));
    provider.Dispose();
    EXPECT_EQ(early->PriorityInterval(), PriorityInterval(33, 66));
    EXPECT_EQ(Pass(), "late");
}

TEST_F(NodeGroupComposerTest, AGroupEndsInTheOrderInWhichItWasMade)
{
    struct Observer final : IProxyNodeObserver
    {
        explicit Observer(TestGraph& test) : test(test) {}
        void OnChangePriority(PriorityInterval interval) override { test.Say(interval.IsValid() ? "placed" : "none"); }
        void OnDispose() override { test.Say("disposed"); }
        TestGraph& test;
    };
    std::shared_ptr<ProxyNode> proxy;
    std::shared_ptr<Platform::ReactiveProperty<int>> source;
    Build([&](NodeGroupComposer& composer) {
        source = composer.ReactiveProperty(1);
        const auto value = composer.Convert(source);
        composer.RegisterOnDispose([&] { Say("first"); });
        proxy = composer.ProxyNode(std::make_shared<Observer>(*this));
        composer.RegisterOnDispose([&] { Say("last"); });
        composer.FunctionNode([&] { Say("run"); }, value);
    });
    proxy->ChangePriority(proxy->PriorityInterval());
    EXPECT_EQ(said, "placed placed");
    said.clear();
    source->SetValue(2);
    disposables.Dispose();
    disposables.Dispose();
    EXPECT_EQ(said, "first disposed last");
    EXPECT_EQ(Pass(), "");
}

TEST_F(NodeGroupComposerTest, ADisposedGroupLetsGoOfWhatItsFunctionsHold)
{
    const auto held = std::make_shared<int>();
    Build([&](NodeGroupComposer& composer) {
        const auto source = composer.ReactiveProperty(0);
        const auto value = composer.Convert(source);
        composer.SmartFunctionNode([held, source, value](auto& subscriptions) {
            source->SetValue(GetValue(subscriptions, value)); // a reference cycle
        });
    });
    Pass();
    disposables.Dispose();
    Platform::Bin::Empty();
    EXPECT_EQ(held.use_count(), 1);

    NodeGroup group;
    NodeGroupComposer composer(graph, group.PriorityProvider(), group.DisposableObjects());
    composer.FunctionNode([held] {});
    group.Dispose();
    Platform::Bin::Empty();
    EXPECT_EQ(held.use_count(), 1) << "also while somebody still holds the group";
}

} // namespace
} // namespace Propagator
