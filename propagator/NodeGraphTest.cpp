#include "propagator/NodeGraph.h"

#include "platform/base/Bin.h"
#include "platform/base/LogCapture.h"

#include <gtest/gtest.h>

#include <functional>
#include <random>

namespace Propagator
{
namespace
{

class TestNode final : public Node
{
public:
    TestNode(Propagator::NodeGraph& graph, std::function<void()> action, bool isDelayed = false)
        : Node(graph, isDelayed), _action(std::move(action))
    {}

    void Update() override { _action(); }

private:
    std::function<void()> _action;
};

class NodeGraphTest : public testing::Test
{
protected:
    // Adds a node that logs its name and then runs the action.
    std::shared_ptr<TestNode>
    Add(const std::string& name, PriorityInterval interval, std::function<void()> action = {}, bool isDelayed = false)
    {
        auto node = std::make_shared<TestNode>(
            _graph,
            [this, name, action = std::move(action)] {
                _said += name;
                if (action)
                    action();
            },
            isDelayed);
        node->ChangePriority(interval);
        return node;
    }

    std::string Pass()
    {
        _said.clear();
        _graph.Propagate(true);
        return _said;
    }

    NodeGraph _graph;
    std::string _said;
};

TEST_F(NodeGraphTest, RunsSmallerStartsFirstThenOlderNodes)
{
    const auto a = Add("a", {100, 200});
    const auto b = Add("b", {100, 150});
    const auto c = Add("c", {50, 60});
    EXPECT_EQ(Pass(), "cab");
    EXPECT_EQ(Pass(), "");
    b->SetDirty();
    b->SetDirty();
    a->SetDirty();
    EXPECT_EQ(Pass(), "ab");
}

TEST_F(NodeGraphTest, RunsWhatIsDirtiedInThePassInItsTurnWhereverItStands)
{
    std::shared_ptr<TestNode> early;
    std::shared_ptr<TestNode> self;
    int left = 2;
    early = Add("e", {10, 20});
    Pass();
    const auto first = Add("f", {100, 200}, [&] { early->SetDirty(); });
    self = Add("s", {200, 300}, [&] {
        if (--left > 0)
            self->SetDirty();
    });
    const auto last = Add("l", {300, 400});
    EXPECT_EQ(Pass(), "fessl");
}

TEST_F(NodeGraphTest, MovesAndSuspendsDirtyNodes)
{
    const auto a = Add("a", {100, 200});
    const auto b = Add("b", {300, 400});
    const auto unplaced = Add("u", {});
    b->ChangePriority({10, 20});
    unplaced->SetDirty();
    EXPECT_EQ(Pass(), "ba");

    a->SetDirty();
    a->Suspend();
    EXPECT_EQ(Pass(), "");
    a->ChangePriority({100, 200});
    EXPECT_EQ(Pass(), "a");
    a->ChangePriority({200, 300});
    EXPECT_EQ(Pass(), "") << "a clean node only moves";
}

TEST_F(NodeGraphTest, DelayedNodesRunAtThePassesStart)
{
    std::shared_ptr<TestNode> delayed;
    std::shared_ptr<TestNode> otherDelayed;
    const auto normal = Add("n", {10, 20}, [&] { delayed->SetDirty(); });
    otherDelayed = Add("o", {500, 600}, {}, true);
    delayed = Add("d", {400, 500}, [&] { otherDelayed->SetDirty(); }, true);
    EXPECT_EQ(Pass(), "don");
    EXPECT_EQ(Pass(), "do");
    delayed->SetDirty();
    _said.clear();
    _graph.Propagate(false);
    EXPECT_EQ(_said, "");
}

TEST_F(NodeGraphTest, DisposedNodesAreSilent)
{
    std::shared_ptr<TestNode> victim;
    std::shared_ptr<TestNode> suicide;
    const auto killer = Add("k", {10, 20}, [&] { victim->Dispose(); });
    suicide = Add("s", {20, 30}, [&] {
        suicide->Dispose();
        suicide->SetDirty();
    });
    victim = Add("v", {30, 40});
    EXPECT_EQ(Pass(), "ks");
    victim->Dispose();
    victim->ChangePriority({50, 60});
    victim->SetDirty();
    EXPECT_EQ(Pass(), "");
}

TEST_F(NodeGraphTest, AFailureHoldsUpNobody)
{
    const auto a = Add("a", {10, 20});
    const auto bad = Add("b", {20, 30}, [] { throw std::runtime_error("broken"); });
    const auto worse = Add("w", {30, 40}, [] { throw std::logic_error("worse"); });
    const auto c = Add("c", {40, 50});
    const Platform::Log::Capture log;
    EXPECT_THROW(Pass(), std::runtime_error);
    EXPECT_EQ(_said, "abwc");
    EXPECT_EQ(log.entries.size(), 1);
    EXPECT_EQ(Pass(), "");
}

// Fuzz test: random operations on nodes, during and between passes, compared with a plain sorted set.
class RandomWalk
{
public:
    explicit RandomWalk(unsigned seed) : _random(seed) {}

    void Run(int steps)
    {
        for (int i = 0; i < steps; ++i)
        {
            if (Pick(40) == 0)
                Pass();
            else
                Change();
            if (Pick(100) == 0)
                Platform::Bin::Empty();
        }
        _actionsInPass = 0;
        Pass();
        EXPECT_TRUE(_waiting[0].empty());
        EXPECT_GT(_runs, steps / 5);
        for (const Entry& entry : _entries)
            entry.node->Dispose();
    }

private:
    using Place = std::pair<int, int>; // start, id
    struct Entry
    {
        std::shared_ptr<TestNode> node;
        PriorityInterval interval;
        bool isDelayed;
        bool isDirty;
    };

    int Pick(int count) { return std::uniform_int_distribution(0, count - 1)(_random); }

    // Some intervals are close together, some are spread out, and some are invalid.
    PriorityInterval PickInterval()
    {
        if (Pick(6) == 0)
            return {};
        const int start = Pick(2) == 0 ? Pick(10) : Pick(2000) - 1000;
        return {start, start + 1 + Pick(10)};
    }

    void Enter(const Entry& entry)
    {
        if (entry.isDirty && entry.interval.IsValid())
            _waiting[entry.isDelayed].emplace(entry.interval.Start().Value(), entry.node->Id());
    }
    void Leave(const Entry& entry)
    {
        _waiting[entry.isDelayed].erase(Place(entry.interval.Start().Value(), entry.node->Id()));
    }

    void Change()
    {
        const int action = _entries.size() < 20 ? 0 : Pick(10);
        if (action < 2)
            return Create();
        Entry& entry = _entries[Pick(static_cast<int>(_entries.size()))];
        if (action < 6)
        {
            entry.node->SetDirty();
            entry.isDirty = true;
            Enter(entry);
        }
        else if (action < 8)
        {
            Leave(entry);
            entry.interval = PickInterval();
            entry.node->ChangePriority(entry.interval);
            Enter(entry);
        }
        else if (_entries.size() > 150 || action == 8)
        {
            Leave(entry);
            entry.node->Dispose();
            Platform::Bin::Add(std::move(entry.node));
            entry = std::move(_entries.back());
            _entries.pop_back();
        }
    }

    void Create()
    {
        const bool isDelayed = Pick(4) == 0;
        auto id = std::make_shared<int>();
        auto node = std::make_shared<TestNode>(_graph, [this, id] { OnRun(*id); }, isDelayed);
        *id = node->Id();
        const PriorityInterval interval = PickInterval();
        node->ChangePriority(interval);
        _entries.push_back({std::move(node), interval, isDelayed, true});
        Enter(_entries.back());
    }

    void Pass()
    {
        _isDelayedPhase = true;
        _actionsInPass = 30;
        _graph.Propagate(true);
        EXPECT_TRUE(_waiting[0].empty());
    }

    void OnRun(int id)
    {
        ++_runs;
        _isDelayedPhase = _isDelayedPhase && !_waiting[1].empty();
        auto& waiting = _waiting[_isDelayedPhase];
        ASSERT_FALSE(waiting.empty());
        ASSERT_EQ(waiting.begin()->second, id);
        waiting.erase(waiting.begin());
        std::find_if(_entries.begin(), _entries.end(), [&](const Entry& entry) {
            return entry.node->Id() == id;
        })->isDirty = false;
        for (int i = Pick(3); i > 0 && _actionsInPass > 0; --i, --_actionsInPass)
            Change();
    }

    std::mt19937 _random;
    NodeGraph _graph;
    std::vector<Entry> _entries;
    std::set<Place> _waiting[2]; // the normal queue and the delayed one
    bool _isDelayedPhase = false;
    int _actionsInPass = 0;
    int _runs = 0;
};

TEST(NodeGraphRandomTest, AgreesWithASortedList)
{
    for (unsigned seed = 1; seed <= 10; ++seed)
    {
        SCOPED_TRACE(seed);
        RandomWalk(seed).Run(3000);
        Platform::Bin::Empty();
    }
}

} // namespace
} // namespace Propagator
