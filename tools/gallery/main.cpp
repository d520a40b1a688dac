// Shows how the game looks, page by page: ./run gallery [--help]
#include "platform/audio/AudioMixer.h"
#include "platform/commands/Program.h"
#include "platform/frame/FrameLoop.h"
#include "platform/robot/Robot.h"
#include "platform/ui/Interface.h"
#include "tools/gallery/Booklet.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Showcase.h"

#include <chrono>
#include <CLI/CLI.hpp>
#include <cstdio>
#include <thread>

using namespace Gallery;

int main(int count, char** values)
{
    CLI::App app("Shows how the game looks, page by page.", "./run gallery");
    std::string name(AllPages().front().name);
    app.add_option("--page", name, "Begins with this page")->type_name("NAME");
    bool wantsList = false;
    app.add_flag("--list", wantsList, "Names all pages");
    Platform::RobotOptions options;
    Platform::AddRobotOptions(app, options);

    return Platform::RunProgram(app, count, values, [&] {
        if (wantsList)
        {
            for (const Page& page : AllPages())
                std::printf("%.*s\n", static_cast<int>(page.name.size()), page.name.data());
            return;
        }
        const Page* page = FindPage(name);
        if (!page)
            throw Platform::UsageError("There is no page \"" + name + "\"; --list shows them.");

        Platform::FitToDisplay(options);
        Platform::FrameLoop frames;
        Platform::Interface interface(frames, "Gallery", options.width, options.height);
        const Platform::AudioMixer mixer(frames);
        Showcase& showcase = ShowcaseOf(AddBooklet(*page));
        Platform::Robot robot(frames, interface);
        robot.stepFrame = [&] {
            for (; showcase.IsLoading(); std::this_thread::sleep_for(std::chrono::milliseconds(1)))
                frames.Step(0);
            frames.Step(1.0 / 60);
        };
        robot.Run(options);
    });
}
