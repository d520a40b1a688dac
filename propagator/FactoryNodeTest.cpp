#include "propagator/DelayedDisposalFactoryNodeFromKeys.h"
#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

namespace Propagator
{
namespace
{

// Child groups log "+name" when they are built, "name" when their node runs and "-name" when they are disposed.
class FactoryNodeTest : public testing::Test, public TestGraph
{
protected:
    using Keys = Platform::SharedList<std::string>;

    void Child(NodeGroupComposer& composer, const std::string& name)
    {
        Say("+" + name);
        composer.FunctionNode([this, name] { Say(name); });
        composer.RegisterOnDispose([this, name] { Say("-" + name); });
    }

    // Builds a source, the factory node that reads it, and a sibling node in the next slot. Returns the source.
    template <typename T, typename Make>
    std::shared_ptr<Platform::ReactiveProperty<T>> Over(T initial, Make make)
    {
        std::shared_ptr<Platform::ReactiveProperty<T>> source;
        Build([&](NodeGroupComposer& composer) {
            source = composer.ReactiveProperty(initial);
            factory = make(composer, composer.Convert(source));
            neighbour = composer.FunctionNode([this] { Say("neighbour"); });
        });
        return source;
    }

    std::string PassAfter(const std::function<void()>& change)
    {
        change();
        neighbour->SetDirty();
        return Pass();
    }

    std::shared_ptr<Node> factory;
    std::shared_ptr<Node> neighbour;
};

TEST_F(FactoryNodeTest, ChildrenComeAndGoAtTheEnd)
{
    const auto amount = Over(3, [this](NodeGroupComposer& composer, const auto& value) {
        return composer.FactoryNode(
            value, [this](NodeGroupComposer& child, int index) { Child(child, std::to_string(index)); });
    });
    EXPECT_EQ(Pass(), "+0 +1 +2 0 1 2 neighbour");
    EXPECT_EQ(PassAfter([&] { amount->SetValue(5); }), "+3 +4 3 4 neighbour");
    EXPECT_EQ(PassAfter([&] { amount->SetValue(2); }), "-4 -3 -2 neighbour");
    EXPECT_EQ(PassAfter([&] { amount->SetValueAndForceNotify(2); }), "neighbour");
    EXPECT_EQ(PassAfter([&] { amount->SetValue(-1); }), "-1 -0 neighbour");
    PassAfter([&] { amount->SetValue(2); });
    said.clear();
    disposables.Dispose();
    EXPECT_EQ(said, "-0 -1");
}

TEST_F(FactoryNodeTest, ChildrenMoveWithTheirNode)
{
    const auto flag = Over(true, [this](NodeGroupComposer& composer, const auto& value) {
        return composer.SingleFactoryNode(value, [this](NodeGroupComposer& child) { Child(child, "c"); });
    });
    const PriorityInterval place = factory->PriorityInterval();
    factory->Suspend();
    EXPECT_EQ(Pass(), "neighbour");
    factory->ChangePriority(place);
    graph.Propagate(true);
    factory->Suspend();
    factory->ChangePriority(place);
    EXPECT_EQ(Pass(), "") << "a clean child only moves";
    flag->SetValue(false);
    EXPECT_EQ(Pass(), "-c");
    flag->SetValue(true);
    EXPECT_EQ(Pass(), "+c c");
}

TEST_F(FactoryNodeTest, OneChildForTheCurrentKeys)
{
    std::shared_ptr<Platform::ReactiveProperty<int>> number;
    const auto text = Over(std::optional<std::string>(), [&](NodeGroupComposer& composer, const auto& value) {
        number = composer.ReactiveProperty(1);
        return composer.SingleFactoryNode(
            value, composer.Convert(number),
            [this](NodeGroupComposer& child, const std::optional<std::string>& key, int index) {
                Child(child, key.value_or("null") + std::to_string(index));
            });
    });
    EXPECT_EQ(Pass(), "+null1 null1 neighbour");
    EXPECT_EQ(PassAfter([&] { text->SetValue("a"); }), "-null1 +a1 a1 neighbour");
    EXPECT_EQ(PassAfter([&] { number->SetValue(2); }), "-a1 +a2 a2 neighbour");
    EXPECT_EQ(PassAfter([&] { text->SetValueAndForceNotify("a"); }), "neighbour");
}

TEST_F(FactoryNodeTest, AKeyMayConsistOfSeveralParts)
{
    using Key = std::pair<std::string, int>;
    const auto key = Over(Key("a", 1), [this](NodeGroupComposer& composer, const auto& value) {
        return composer.SingleFactoryNode(value, [this](NodeGroupComposer& child, const Key& current) {
            Child(child, current.first + std::to_string(current.second));
        });
    });
    EXPECT_EQ(Pass(), "+a1 a1 neighbour");
    EXPECT_EQ(PassAfter([&] { key->SetValue({"a", 2}); }), "-a1 +a2 a2 neighbour");
}

TEST_F(FactoryNodeTest, OneChildForEachListedKey)
{
    const auto keys = Over(Keys(), [this](NodeGroupComposer& composer, const auto& value) {
        return composer.FactoryNode(
            value, [this](NodeGroupComposer& child, const std::string& key) { Child(child, key); });
    });
    const auto list = [&](std::vector<std::string> items) {
        return PassAfter([&] { keys->SetValue(Platform::MakeSharedList(std::move(items))); });
    };
    EXPECT_EQ(Pass(), "neighbour");
    EXPECT_EQ(list({"a", "b", "a"}), "+a +b a b neighbour");
    EXPECT_EQ(list({"d", "b", "c"}), "-a +d +c d c neighbour");

    auto& node = dynamic_cast<FactoryNodeFromKeys<std::string>&>(*factory);
    EXPECT_EQ(PassAfter([&] { node.RecreateInstance("x"); }), "neighbour");
    EXPECT_EQ(PassAfter([&] { node.RecreateInstance("b"); }), "+b b neighbour");
    EXPECT_EQ(PassAfter([&] { keys->SetValue(nullptr); }), "-d -c -b neighbour");
}

TEST_F(FactoryNodeTest, ALeavingChildStaysUntilItIsReady)
{
    std::map<std::string, std::shared_ptr<Platform::ReactiveProperty<bool>>> ready;
    const auto keys = Over(Keys(), [&](NodeGroupComposer& composer, const auto& value) {
        return composer.DelayedDisposalFactoryNode(
            value,
            [&](NodeGroupComposer& child, const std::shared_ptr<IValue<bool>>& shouldDispose,
                const std::string& key) -> std::shared_ptr<IValue<bool>> {
                Child(child, key);
                if (key == "quick")
                    return nullptr;
                ready[key] = child.ReactiveProperty(false);
                child.FunctionNode(
                    [=, this] { Say(key + (shouldDispose->GetSilently() ? ":leave" : ":stay")); }, shouldDispose);
                return child.Convert(ready[key]);
            });
    });
    const auto list = [&](std::vector<std::string> items) {
        keys->SetValue(Platform::MakeSharedList(std::move(items)));
        return Pass();
    };
    EXPECT_EQ(list({"a", "quick"}), "+a +quick a a:stay quick neighbour");
    EXPECT_EQ(list({}), "-quick a:leave");
    EXPECT_EQ(list({"a"}), "a:stay");
    ready["a"]->SetValue(true);
    EXPECT_EQ(Pass(), "") << "being ready doesn't end who is wanted";
    ready["a"]->SetValue(false);
    Pass();

    EXPECT_EQ(list({"b"}), "+b b a:leave b:stay");
    ready["a"]->SetValue(true);
    EXPECT_EQ(Pass(), "-a");
    said.clear();
    disposables.Dispose();
    EXPECT_EQ(said, "-b") << "ready or not";
}

TEST_F(FactoryNodeTest, AFailedBuildLeavesNothingBehind)
{
    bool fails = true;
    const auto amount = Over(2, [&](NodeGroupComposer& composer, const auto& value) {
        return composer.FactoryNode(value, [&](NodeGroupComposer& child, int index) {
            Child(child, std::to_string(index));
            if (index == 1 && fails)
                throw std::runtime_error("broken");
        });
    });
    EXPECT_THROW(Pass(), std::runtime_error);
    EXPECT_EQ(said, "+0 +1 -1 0 neighbour");
    fails = false;
    factory->SetDirty();
    EXPECT_EQ(Pass(), "+1 1");
}

TEST_F(FactoryNodeTest, ANodeMayBeEndedByTheChildItBuilds)
{
    const auto keys =
        Over(Platform::MakeSharedList<std::string>({"a", "b"}), [&](NodeGroupComposer& composer, const auto& value) {
            return composer.FactoryNode(value, [&](NodeGroupComposer& child, const std::string& key) {
                Child(child, key);
                disposables.Dispose();
            });
        });
    EXPECT_EQ(Pass(), "+a -a");
}

TEST_F(FactoryNodeTest, GroupsOnRequest)
{
    struct Party final : IInjectDynamicNode<std::string>
    {
        void Inject(DynamicNode<std::string>& dynamicNode) override { node = dynamicNode.weak_from_this(); }
        std::weak_ptr<DynamicNode<std::string>> node;
    };
    const auto party = std::make_shared<Party>();
    Build([&](NodeGroupComposer& composer) {
        composer.DynamicNode(std::string("context"), std::vector<std::shared_ptr<Party>>{nullptr, party});
    });
    Pass();
    const auto node = party->node.lock();
    const auto request = [&](const std::string& name) {
        return node->RequestInstance(
            [=, this](NodeGroupComposer& child, const std::string& context) { Child(child, name + context); });
    };
    auto a = request("a-");
    auto b = request("b-");
    EXPECT_EQ(said, "+a-context +b-context");
    EXPECT_EQ(Pass(), "a-context b-context");
    a.Dispose();
    disposables.Dispose();
    EXPECT_EQ(said, "a-context b-context -a-context -b-context");
    b.Dispose();
    EXPECT_FALSE(request("late"));
}

} // namespace
} // namespace Propagator
