#include "platform/base/Bin.h"
#include "platform/reactive/CompositeDisposable.h"
#include "propagator/NodeGraph.h"
#include "propagator/NodeGroupComposer.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <memory>
#include <vector>

using namespace Propagator;

namespace
{

using Value = std::shared_ptr<IValue<int>>;

constexpr int k_computed = 1000;

// The hand-written alternative to a graph: each cell has a list of its readers, and a queue says which run next.
class HandWrittenChain
{
public:
    HandWrittenChain()
    {
        _cells.push_back(std::make_unique<Cell>(*this));
        for (int i = 0; i < k_computed; ++i)
        {
            auto cell = std::make_unique<NextCell>(*this, *_cells.back());
            _cells.back()->readers.push_back(cell.get());
            _cells.push_back(std::move(cell));
        }
    }

    int Run(int value)
    {
        _cells.front()->Set(value);
        for (std::size_t i = 0; i < _dirty.size(); ++i)
        {
            _dirty[i]->isDirty = false;
            _dirty[i]->Update();
        }
        _dirty.clear();
        return _cells.back()->value;
    }

private:
    struct Cell
    {
        explicit Cell(HandWrittenChain& owner) : chain(owner) {}
        virtual ~Cell() = default;
        virtual void Update() {}

        void Set(int newValue)
        {
            if (value == newValue)
                return;
            value = newValue;
            for (Cell* reader : readers)
            {
                if (reader->isDirty)
                    continue;
                reader->isDirty = true;
                chain._dirty.push_back(reader);
            }
        }

        HandWrittenChain& chain;
        int value = 0;
        bool isDirty = false;
        std::vector<Cell*> readers;
    };

    struct NextCell final : Cell
    {
        NextCell(HandWrittenChain& owner, Cell& previous) : Cell(owner), source(previous) {}
        void Update() override { Set(source.value + 1); }

        Cell& source;
    };

    std::vector<std::unique_ptr<Cell>> _cells;
    std::vector<Cell*> _dirty;
};

// A node group that computes values from one source, as in the rest of the program: a function reads values and writes
// a property, which a value node publishes.
class Group
{
public:
    // compose(composer, source) returns the last computed value.
    template <typename Compose>
    Group(NodeGraph& graph, Compose compose) : _graph(graph)
    {
        AutoPriorityProvider provider({1000, 100000000});
        NodeGroupComposer composer(graph, provider, _disposables);
        _source = composer.ReactiveProperty(0);
        _last = compose(composer, composer.Convert(_source));
    }

    int Run(int value)
    {
        _source->SetValue(value);
        _graph.Propagate(true);
        return _last->GetSilently();
    }

private:
    NodeGraph& _graph;
    Platform::CompositeDisposable _disposables;
    std::shared_ptr<Platform::ReactiveProperty<int>> _source;
    Value _last;
};

int s_runs = 0;

template <typename Compute>
Value AddComputed(NodeGroupComposer& composer, Compute compute)
{
    auto output = composer.ReactiveProperty(0);
    composer.SmartFunctionNode([output, compute = std::move(compute)](SmartObservableSubscriptions& subscriptions) {
        ++s_runs;
        output->SetValue(compute(subscriptions));
    });
    return composer.Convert(output);
}

Value ComposeChain(NodeGroupComposer& composer, Value last)
{
    for (int i = 0; i < k_computed; ++i)
        last = AddComputed(composer, [last](auto& subscriptions) { return GetValue(subscriptions, last) + 1; });
    return last;
}

Value ComposeFan(NodeGroupComposer& composer, const Value& source)
{
    std::vector<Value> values;
    for (int i = 0; i < k_computed; ++i)
        values.push_back(
            AddComputed(composer, [source, i](auto& subscriptions) { return GetValue(subscriptions, source) + i; }));
    return AddComputed(composer, [values](auto& subscriptions) {
        int sum = 0;
        for (const Value& value : values)
            sum += GetValue(subscriptions, value);
        return sum;
    });
}

Value ComposeGrid(NodeGroupComposer& composer, const Value& source)
{
    constexpr int k_width = 10;
    std::vector<Value> row(k_width, source);
    for (int depth = 0; depth < k_computed / k_width; ++depth)
    {
        std::vector<Value> next;
        for (int i = 0; i < k_width; ++i)
            next.push_back(AddComputed(composer, [a = row[i], b = row[(i + 1) % k_width]](auto& subscriptions) {
                return (GetValue(subscriptions, a) + GetValue(subscriptions, b)) / 2 + 1;
            }));
        row = std::move(next);
    }
    return row.front();
}

template <typename Compose>
void Measure(std::string_view name, Compose compose, int computed, int expected, double limit)
{
    NodeGraph graph;
    Group group(graph, compose);
    group.Run(1);

    s_runs = 0;
    Bench::Check(group.Run(2) == expected, "a graph computes the right value");
    Bench::Check(s_runs == computed, "each node runs once for a write");
    group.Run(2);
    Bench::Check(s_runs == computed, "no node runs for an equal value");

    HandWrittenChain chain;
    int value = 2;
    const double ratio = Bench::Ratio([&] { group.Run(++value); }, [&] { chain.Run(++value); });
    Bench::Row(name, ratio * k_computed / computed, "x hand-written", limit);
}

} // namespace

void Bench::Graph()
{
    Heading("Reactive graph, a computed value");

    HandWrittenChain chain;
    Check(chain.Run(2) == 2 + k_computed, "the hand-written chain computes the right value");
    int value = 2;
    Row("hand-written, in a chain of 1,000", Time([&] { chain.Run(++value); }) / k_computed, "ns");

    Measure("a chain of 1,000", ComposeChain, k_computed, 2 + k_computed, 4.5);
    Measure(
        "1,000 readers of one source, joined by one", ComposeFan, k_computed + 1,
        2 * k_computed + k_computed * (k_computed - 1) / 2, 6.5);
    Measure("a grid 10 wide and 100 deep", ComposeGrid, k_computed, 2 + k_computed / 10, 7.5);

    constexpr int k_nodes = 2 * k_computed + 1;
    const double life = InVirtualCalls([&] {
        {
            NodeGraph graph;
            Group group(graph, ComposeChain);
            group.Run(1);
        }
        Platform::Bin::Empty();
    });
    Row("create, place, run once and destroy a node", life / k_nodes, "virtual calls", 95);
}
