// The game: ./play [--help]
#include "app/Game.h"
#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "app/Thumb.h"
#include "platform/audio/AudioMixer.h"
#include "platform/audio/Recording.h"
#include "platform/base/File.h"
#include "platform/commands/Program.h"
#include "platform/container/Scope.h"
#include "platform/frame/FrameLoop.h"
#include "platform/frame/FramePace.h"
#include "platform/localization/Localization.h"
#include "platform/pixels/Pixels.h"
#include "platform/ui/Interface.h"
#include "platform/window/Display.h"
#include "services/cameras/LocalCameras.h"

#include <CLI/CLI.hpp>
#include <filesystem>
#include <limits>
#include <optional>

using namespace ZUB;

namespace
{

constexpr double k_frame = 1.0 / 60;
constexpr const char* k_icon = "content/textures/Glove.png";

void StepInRealTime(Platform::FrameLoop& frames)
{
    static Platform::FramePace s_pace;
    frames.Step(k_frame);
    s_pace.Wait(60);
}

// After the player has quit, gives the last changes some time to reach the backend.
void SaveTheRest(const Game& game, Platform::FrameLoop& frames)
{
    constexpr double k_timeout = 5; // seconds
    const double start = frames.RealTime();
    while (game.IsSaving() && frames.RealTime() < start + k_timeout)
        StepInRealTime(frames);
}

struct Options
{
    GameSettings settings;
    bool hasThumb = false;
    bool isInRealTime = false;
    std::string soundFile;
    Platform::RobotOptions robot;
};

void AddOptions(CLI::App& app, Options& options)
{
    app.add_option_function<std::string>(
           "--data", [&](const std::string& path) { options.settings.dataFolder = Platform::PathFromCaller(path); },
           "Where the game keeps its files; ~/.local/share/zub")
        ->type_name("FOLDER");
    app.add_option("--device", options.settings.device, "Plays as another device, with the same backend")
        ->type_name("NAME")
        ->check([](const std::string& name) {
            return name.empty() || name.starts_with('.') || name.find('/') != std::string::npos
                       ? "expected a name that a folder can have"
                       : "";
        });
    app.add_option_function<std::string>(
           "--server", [&](const std::string& address) { options.settings.server = ParseServerAddress(address); },
           "Plays with the accounts, friends and opponents of that server (./run server)")
        ->type_name("HOST[:PORT]")
        ->check([](const std::string& address) {
            return ParseServerAddress(address) ? "" : "expected a host, and a port if it isn't 9000";
        });
    app.add_option("--seed", options.settings.seed, "Another opponent, other hands, another fight")
        ->type_name("N")
        ->check(CLI::Range(0, std::numeric_limits<int>::max()));
    app.add_option_function<std::string>(
           "--camera",
           [&](const std::string& path) {
               options.settings.cameraPicture = Platform::PathFromCaller(path);
               if (!std::filesystem::is_regular_file(options.settings.cameraPicture))
                   throw CLI::ValidationError("--camera", "there is no file \"" + path + "\"");
           },
           "A picture that stands in for a camera: PNG or JPEG")
        ->type_name("FILE");
    app.add_flag(
        "--thumb", options.hasThumb,
        "Plays the fight that --touch starts, seeing only what a player sees, and ends the game when it is back home");
    app.add_flag("--real-time", options.isInRealTime, "60 frames a second without a display, too");
    app.add_option_function<std::string>(
           "--sound", [&](const std::string& path) { options.soundFile = Platform::PathFromCaller(path); },
           "Saves what is heard instead of playing it")
        ->type_name("FILE.wav");
    Platform::AddRobotOptions(
        app, options.robot,
        "A button goes by its name, as in Reject or Card AxeKick. So does a message, with its fields. A new player:\n"
        "'Reject; Store; OpenStoreSectionMessage {\"categoryId\": \"Coins\"}'. Each waits until it is answered.");
}

void Play(Options& options)
{
    GameSettings& settings = options.settings;
    if (settings.dataFolder.empty())
        settings.dataFolder = Platform::DefaultDataFolder("zub");
    options.robot.endsByItself = options.hasThumb;

    Platform::FitToDisplay(options.robot);
    Platform::FrameLoop frames;
    Platform::Interface interface(frames, "ZUB", options.robot.width, options.robot.height, GameScenes());
    Platform::Display::SetIcon(Platform::DecodeImage(Platform::ReadFile(k_icon), k_icon));
    settings.isStepped = options.robot.IsStepped() || !Platform::Display::ShownWindow();
    using Output = Platform::AudioMixer::Output;
    Platform::AudioMixer mixer(frames, options.soundFile.empty() ? Output::Device : Output::Pull);
    std::optional<Platform::Recording> recording;
    if (!options.soundFile.empty())
        recording.emplace(frames, mixer);
    Game game(frames, settings, RegisterGameViews);
    if (Platform::Display::ShownWindow())
        game.Root().Resolve<Platform::Localization>()->SetSystemLanguage(Platform::Display::Language());
    if (options.robot.IsStepped()) // frames may take long, so multisampling is used even without a graphics card
        interface.renderer.SetEdgeSmoothing(false);
    interface.window.fileDropped = [&game](const std::string& path) {
        game.Root().Resolve<LocalCameras>()->DropPicture(path);
    };
    Platform::Robot robot(frames, interface);
    if (options.isInRealTime || settings.server) // in real time, because other players can't be paused
        robot.stepFrame = [&frames] { StepInRealTime(frames); };
    TeachNames(robot, game);
    std::optional<Thumb> thumb;
    Platform::DisposableHandle ending;
    if (options.hasThumb)
    {
        thumb.emplace(frames, interface.pointers);
        ending = frames.On(Platform::FrameEvent::Update, [&] {
            if (thumb->IsHome())
                frames.Quit();
        });
    }
    robot.Run(options.robot);
    if (recording)
        recording->Save(options.soundFile);

    interface.window.Hide();
    SaveTheRest(game, frames);
}

} // namespace

int main(int count, char** values)
{
    CLI::App app("A fighting game with collectible cards.", "./play");
    Options options;
    AddOptions(app, options);
    return Platform::RunProgram(app, count, values, [&options] { Play(options); });
}
