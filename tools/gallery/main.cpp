// Shows how the game looks, page by page: ./run gallery [--help]
#include "platform/audio/AudioMixer.h"
#include "platform/base/File.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pictures/Pixels.h"
#include "platform/ui/Interface.h"
#include "platform/window/Display.h"
#include "tools/gallery/Arguments.h"
#include "tools/gallery/Booklet.h"
#include "tools/gallery/Pages.h"

#include <cstdio>

using namespace Gallery;

namespace
{

constexpr double k_frame = 1.0 / 60;

void Step(Platform::FrameLoop& frames, int count)
{
    for (int i = 0; i < count; ++i)
        frames.Step(k_frame);
}

void Play(const Touch& touch, const Arguments& arguments, Platform::FrameLoop& frames, Platform::Interface& interface)
{
    using Kind = Platform::InputEvent::Kind;
    constexpr int k_steps = 12;
    const auto send = [&](Kind kind, int step) {
        const Platform::Vector2 place = touch.from + (touch.to - touch.from) * (static_cast<float>(step) / k_steps);
        interface.pointers.Handle(
            {.kind = kind, .position = {place.x, static_cast<float>(arguments.height) - place.y}});
        Step(frames, 1);
    };
    send(Kind::PointerDown, 0);
    if (touch.to != touch.from)
        for (int step = 1; step <= k_steps; ++step)
            send(Kind::PointerMoved, step);
    send(Kind::PointerUp, k_steps);
    Step(frames, 30);
}

int Run(const Arguments& arguments)
{
    const Page* page = arguments.page.empty() ? &AllPages().front() : FindPage(arguments.page);
    if (!page)
        throw UsageError("There is no page \"" + arguments.page + "\"; --list names them.");

    Platform::FrameLoop frames;
    Platform::Interface interface(frames, "Gallery", arguments.width, arguments.height);
    Platform::AudioMixer mixer(frames);
    AddBooklet(*page);

    if (!arguments.touches.empty())
        Step(frames, 30);
    for (const Touch& touch : arguments.touches)
        Play(touch, arguments, frames, interface);

    const bool isShown = !arguments.frames && arguments.screenshot.empty();
    if (isShown && !Platform::Display::ShownWindow())
        throw UsageError("There is no display to show this on; --screenshot FILE.png takes a picture instead.");
    if (isShown)
        frames.Run();
    else
        Step(frames, arguments.frames.value_or(60));
    if (!arguments.screenshot.empty())
        Platform::WriteFile(arguments.screenshot, Platform::EncodePng(interface.renderer.Capture()));
    return 0;
}

} // namespace

int main(int count, char** values)
{
    try
    {
        const Arguments arguments = ParseArguments({values + 1, values + count});
        if (arguments.wantsHelp)
            std::fputs(k_help, stdout);
        else if (arguments.wantsList)
            for (const Page& page : AllPages())
                std::printf("%.*s\n", static_cast<int>(page.name.size()), page.name.data());
        else
            return Run(arguments);
        return 0;
    }
    catch (const UsageError& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
