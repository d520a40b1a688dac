#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/PlayedGame.h"
#include "tools/bench/Sandbox.h"

void Bench::Home()
{
    Heading("The way home");
    const Sandbox sandbox;
    {
        PlayedGame game(sandbox.path);
        game.Press("Reject");
        game.WaitFor("Fight");
    }
    PlayedGame game(sandbox.path);
    const auto [frames, work] = game.WaitFor("Fight");
    Row("frames until a known player can press the fight button", frames, "", 60);
    Row("the work of these frames, without drawing and decoding", work, "ms", 50);
    game.SlowestOf(Runs(60)); // waits until the fighter is loaded, too
    Row("home, standing: a frame without drawing", TimeSpread([&] { game.Work(); }, 600).median / 1e3, "us");
}
