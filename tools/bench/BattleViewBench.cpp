#include "simulation/BattleModel.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "views/battle/TestBattleView.h"
#include "views/entities/WeaponEntityViewElement.h"

using namespace ZUB;

// Two armed fighters of a running battle, without their picture.
void Bench::BattleView()
{
    Heading("Battle views");
    TestBattleView shown(0);
    const auto countWeapons = [&] {
        std::size_t count = 0;
        for (const auto& object : shown.scenes.Active().Objects())
            count += object->FindAllBelow<WeaponEntityViewElement>().size();
        return count;
    };
    for (int tick = 0; tick < 20000 && countWeapons() < 2; ++tick)
        shown.Frame();
    Check(countWeapons() >= 2, "two armed fighters");

    const BattleModel& model = *shown.battle.Model().GetBattleModel();
    const PredictedTick tick{model, &shown.database, 1};
    const auto showAgain = [&](int ticks) {
        shown.view.RollbackToSnapshot();
        for (int i = 0; i < ticks; ++i)
            shown.view.TickPredicted(tick);
        shown.view.CompleteFrame(1.0F / 60);
    };
    showAgain(1);
    Row("a tick of two armed fighters", InCopiesOf4kB([&] { shown.view.TickPredicted(tick); }), "copies", 350);
    const auto goBack = [&] {
        shown.view.RollbackToSnapshot();
        shown.view.CreateSnapshot();
    };
    Row("rollback and snapshot of both", InCopiesOf4kB(goBack), "copies", 100);
    Row("a frame that shows 8 ticks again", Time([&] { showAgain(8); }) / 1e6, "ms", 0.25);
    Row("a frame that shows 30 ticks again", Time([&] { showAgain(30); }) / 1e6, "ms", 1);
}
