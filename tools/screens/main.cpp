// Shows single screens, without playing up to them: ./run screens LoginScreen UnhandledExceptionDialog - [--help]
#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/File.h"
#include "platform/commands/Program.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pixels/Pixels.h"
#include "platform/robot/Robot.h"
#include "platform/ui/Interface.h"
#include "tools/screens/SampleGame.h"
#include "views/variables/VariableGroups.h"

#include <CLI/CLI.hpp>

using namespace Platform;
using namespace ZUB;

namespace
{

constexpr int k_pause = 30; // frames between two steps

// An invalid step throws, which ends the program.
Task<> TakeSteps(SampleGame& game, std::vector<std::string> steps, FrameLoop& frames)
{
    co_await game.SignIn();
    for (const std::string& step : steps)
    {
        game.Take(step);
        co_await frames.Delay(k_pause / 60.0, {});
    }
}

// Takes a screenshot of each screen once its animations have ended.
void TakePictures(SampleGame& game, FrameLoop& frames, Interface& interface, const std::string& folder)
{
    constexpr int k_rest = 120;   // frames until a screen's animations have ended
    constexpr int k_reveal = 400; // frames, for screens that reveal rewards or upgrades
    interface.isDrawn = false;
    game.LoadAtOnce();
    while (!(game.SignIn().IsCompleted() || game.SignIn().IsFailed()))
        frames.Step(1.0 / 60);
    for (const std::string& screen : SampleGame::AllScreens())
    {
        game.Take(screen);
        const bool reveals = screen.ends_with("CompleteScreen") || screen.ends_with("ResultScreen");
        for (int left = reveals ? k_reveal : k_rest; left > 0; --left)
        {
            interface.isDrawn = left <= 2; // draws two frames, because some images appear a frame late
            frames.Step(1.0 / 60);
        }
        WriteFile(folder + "/" + screen + ".png", EncodePng(interface.renderer.Capture()));
        if (screen != "HomeScreen") // the home screen stays below all others
            game.Take("-");
    }
}

} // namespace

int main(int count, char** values)
{
    CLI::App app("Shows screens without the flow, and prints what they tell it.", "./run screens");
    std::vector<std::string> steps;
    app.add_option("SCREEN", steps, "A screen by its key, a dialog by its id, or - to take the top one away");
    std::string pictures;
    app.add_option("--pictures", pictures, "Saves pictures of all screens here, and shows none")->type_name("FOLDER");
    std::string language = "en";
    app.add_option("--language", language, "The texts' language, such as de")->type_name("CODE");
    RobotOptions options;
    AddRobotOptions(app, options, "A button goes by its name, too: \"Language de\".");

    return RunProgram(app, count, values, [&] {
        if (!options.frames && !options.screenshot.empty())
            options.frames = (static_cast<int>(steps.size()) + 1) * k_pause;
        RegisterVariableGroups();
        if (pictures.empty())
            FitToDisplay(options);
        FrameLoop frames;
        Interface interface(frames, "Screens", options.width, options.height, GameScenes());
        interface.renderer.SetSamples(4);
        const AudioMixer mixer(frames);
        SampleGame game(frames, GameViews(), language);
        if (!pictures.empty())
            return TakePictures(game, frames, interface, PathFromCaller(pictures));
        if (options.IsStepped())
            game.LoadAtOnce();
        const Task<> taking = TakeSteps(game, steps, frames);
        Robot robot(frames, interface);
        TeachButtons(robot);
        const auto tellFailure = [&taking] {
            if (taking.IsFailed())
                std::rethrow_exception(taking.Exception());
        };
        robot.stepFrame = [&] {
            // Draws before each step, because the next screen may show a blurred still of this one.
            interface.isDrawn |= frames.FrameCount() % k_pause == 0;
            frames.Step(1.0 / 60);
            tellFailure(); // so that no picture is taken of an empty screen
        };
        robot.Run(options);
        tellFailure();
    });
}
