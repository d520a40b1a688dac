// Shows screens without the flow: ./run screens LoginScreen UnhandledExceptionDialog - [--help]
#include "platform/audio/AudioMixer.h"
#include "platform/commands/Program.h"
#include "platform/frame/FrameLoop.h"
#include "platform/robot/Robot.h"
#include "platform/ui/Interface.h"
#include "tools/screens/SampleGame.h"
#include "tools/screens/SampleScene.h"
#include "views/common/DialogContent.h"
#include "views/common/SplashScene.h"
#include "views/content/ViewContent.h"
#include "views/entities/EntityContent.h"
#include "views/entities/IElementData.h"
#include "views/main/common/CameraConfig.h"
#include "views/main/MainScene.h"
#include "views/variables/VariableGroups.h"

#include <CLI/CLI.hpp>

using namespace Platform;
using namespace ZUB;

namespace
{

constexpr SceneTemplate k_scenes[] = {k_splashScene, k_mainScene, k_sampleScene};
constexpr double k_pause = 0.5; // seconds between two steps

ViewSettings Settings()
{
    return {
        .scenes = {SplashExtension(), MainExtension(), SampleExtension()},
        .registrations =
            {RegisterAssetLoaders, RegisterDialogLoader, RegisterEntityLoaders, RegisterCameraConfigLoader},
        .avatars = {KeepLoaded<IBattlerViewData>},
    };
}

// Steps that nobody can take end the program.
Task<> TakeSteps(SampleGame& game, std::vector<std::string> steps, FrameLoop& frames)
{
    for (const std::string& step : steps)
    {
        game.Take(step);
        co_await frames.Delay(k_pause, {});
    }
}

} // namespace

int main(int count, char** values)
{
    CLI::App app("Shows screens without the flow, and prints what they tell it.", "./run screens");
    std::vector<std::string> steps;
    app.add_option("SCREEN", steps, "A screen by its key, a dialog by its id, or - to take the top one away")
        ->required();
    std::string language = "en";
    app.add_option("--language", language, "The texts' language, such as de")->type_name("CODE");
    RobotOptions options;
    AddRobotOptions(app, options);

    return RunProgram(app, count, values, [&] {
        if (!options.frames && !options.screenshot.empty())
            options.frames = static_cast<int>((static_cast<double>(steps.size()) + 1) * k_pause * 60);
        RegisterVariableGroups();
        FrameLoop frames;
        Interface interface(frames, "Screens", options.width, options.height, k_scenes);
        interface.renderer.SetSamples(4);
        const AudioMixer mixer(frames);
        SampleGame game(frames, Settings(), language);
        const Task<> taking = TakeSteps(game, steps, frames);
        Robot(frames, interface).Run(options);
        if (taking.IsFailed())
            std::rethrow_exception(taking.Exception());
    });
}
