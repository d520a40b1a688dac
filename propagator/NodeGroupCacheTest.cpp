#include "propagator/NodeGroupCache.h"

#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

namespace Propagator
{
namespace
{

class NodeGroupCacheTest : public testing::Test, public TestGraph
{
protected:
    // A group that requests the shared group in its first slot, and has a node of its own in its second.
    struct Requester
    {
        NodeGroup group;
        std::shared_ptr<Node> shared;
    };

    std::unique_ptr<Requester> Request(const std::string& name, int input = 0)
    {
        auto requester = std::make_unique<Requester>();
        NodeGroupComposer composer(graph, requester->group.PriorityProvider(), requester->group.DisposableObjects());
        requester->shared = cache->Execute(composer, input);
        composer.FunctionNode([this, name] { Say(name); });
        return requester;
    }

    std::unique_ptr<NodeGroupCache<int, std::shared_ptr<Node>>> cache =
        std::make_unique<NodeGroupCache<int, std::shared_ptr<Node>>>([this](NodeGroupComposer& composer, int input) {
            Say("built" + std::to_string(input));
            composer.RegisterOnDispose([this] { Say("ended"); });
            return composer.FunctionNode([this] { Say("shared"); });
        });
};

TEST_F(NodeGroupCacheTest, StandsBeforeAllWhoAskAndEndsWithTheLast)
{
    auto a = Request("a");
    auto b = Request("b");
    EXPECT_EQ(said, "built0");
    EXPECT_EQ(a->shared, b->shared);
    EXPECT_EQ(Pass(), "") << "nobody is placed";

    // A request has the middle third of its requester's interval. The shared group's interval goes from the lowest
    // start to the lowest end of all requests, and its only node has the upper half of that.
    a->group.SetPriorityInterval({0, 300});
    EXPECT_EQ(a->shared->PriorityInterval(), PriorityInterval(150, 200));
    b->group.SetPriorityInterval({60, 90});
    EXPECT_EQ(a->shared->PriorityInterval(), PriorityInterval(75, 80));
    EXPECT_EQ(Pass(), "shared b a");
    a->group.SetPriorityInterval({3000, 6000});
    EXPECT_EQ(a->shared->PriorityInterval(), PriorityInterval(75, 80));
    b->group.SetPriorityInterval({});
    EXPECT_EQ(a->shared->PriorityInterval(), PriorityInterval(4500, 5000));
    a->group.SetPriorityInterval({});
    EXPECT_FALSE(a->shared->PriorityInterval().IsValid());

    said.clear();
    a->group.Dispose();
    EXPECT_EQ(said, "");
    b->group.Dispose();
    EXPECT_EQ(said, "ended");
    const auto c = Request("c");
    EXPECT_EQ(said, "ended built0");
    EXPECT_NE(c->shared, a->shared);
}

TEST_F(NodeGroupCacheTest, OneGroupForEachInput)
{
    const auto a = Request("a", 1);
    const auto b = Request("b", 2);
    const auto c = Request("c", 1);
    EXPECT_EQ(said, "built1 built2");
    EXPECT_EQ(a->shared, c->shared);
    EXPECT_NE(a->shared, b->shared);
}

TEST_F(NodeGroupCacheTest, RequestersMayOutliveTheCache)
{
    auto a = Request("a");
    cache.reset();
    a.reset();
    EXPECT_EQ(said, "built0 ended");
}

TEST_F(NodeGroupCacheTest, AFailedBuildIsTriedAgain)
{
    int tries = 0;
    NodeGroupCache<int> failing([&](NodeGroupComposer&) {
        if (++tries == 1)
            throw std::runtime_error("broken");
        return 5;
    });
    Build([&](NodeGroupComposer& composer) {
        EXPECT_THROW(failing.Execute(composer), std::runtime_error);
        EXPECT_EQ(failing.Execute(composer), 5);
        EXPECT_EQ(failing.Execute(composer), 5);
    });
    EXPECT_EQ(tries, 2);
}

} // namespace
} // namespace Propagator
