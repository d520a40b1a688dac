#include "battle/runtime/TestMatch.h"
#include "platform/reactive/CompositeDisposable.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

namespace Bench
{
namespace
{

using namespace ZUB;

constexpr int k_ticks = 8;

// The inputs of an opponent with latency: one tick is confirmed in each frame, and the following ones are predicted.
struct LateInputs final : IBattleInputs
{
    int known = 0;

    int GetInput(int /*frame*/, int /*player*/) const override { return 0; }
    int GetFirstUnconfirmedIndex() const override { return known; }
};

// A battle with so many projectiles in the air that its state fills 4 kB. It is already over, so that its ticks cost
// next to nothing.
struct FullMatch : TestMatch
{
    const std::shared_ptr<LateInputs> inputs = std::make_shared<LateInputs>();

    FullMatch()
    {
        constexpr int k_projectiles = (4096 - sizeof(BattleState)) / sizeof(ProjectileCoreState);
        databases.stateDatabase.entries[TestContent::Idle].keyframes[0].projectiles = {
            {.projectileInitialStateId = TestContent::Bolt, .offset = {0, 90}}};
        databases.projectileStateDatabase.entries[TestContent::Bolt] = {.duration = 1 << 30, .keyframes = {{}}};
        TestContent::Settings settings;
        settings.timeLimitTicks = k_projectiles / 2;
        Begin(inputs, settings);
        do
            NextFrame();
        while (model.GetCurrentTickType() != TickType::OutroIdle);
    }

    void NextFrame() { Frame(++inputs->known + k_ticks - 1); }
    const BattleState& State() const { return model.GetBattleModel()->BattleState(); }
};

} // namespace

void Runner()
{
    Heading("Match runner");
    FullMatch match;
    int heard = 0;
    Platform::CompositeDisposable views;
    const auto hear = [&heard](const auto&...) { heard++; };
    views.Add(match.model.RollbackToSnapshot().Subscribe(hear));
    views.Add(match.model.TickConfirmed().Subscribe(hear));
    views.Add(match.model.CreateSnapshot().Subscribe(hear));
    views.Add(match.model.TickPredicted().Subscribe(hear));
    views.Add(match.model.CompleteFrame().Subscribe(hear));

    match.NextFrame();
    Check(heard == k_ticks + 3, "each tick is told, the way back, the snapshot and the end");
    const std::size_t size =
        sizeof(BattleState) + match.State().coreState.projectiles.size() * sizeof(ProjectileCoreState);
    Check(size > 4000 && size < 4200, "the state has 4 kB");

    ZUB::BattleModel bare(
        std::make_shared<const BattleSimulationDatabases>(match.databases), TestContent::Settings(), match.inputs);
    BattleSnapshot snapshot;
    snapshot.CreateSnapshot(match.State());
    bare.RollbackToSnapshot(snapshot);

    const auto frame = [&] { match.NextFrame(); };
    const auto ticks = [&] {
        for (int i = 0; i < k_ticks; i++)
            bare.Tick(false);
    };
    Row("8 ticks without the runner", Time(ticks), "ns");
    Row("a frame that replays 8 ticks of a 4 kB state", Time(frame), "ns");
    Row("  the runner's own part", InCopiesOf4kB(frame) - InCopiesOf4kB(ticks), "copies of 4 kB", 8);
}

} // namespace Bench
