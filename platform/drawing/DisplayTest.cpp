#include "platform/window/Display.h"

#include "platform/drawing/TestRender.h"
#include "platform/window/Window.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>
#include <X11/Xutil.h>

namespace Platform
{
namespace
{

constexpr const char* k_serverVariable = "VIRTUAL_DISPLAY_PROCESS";

// A virtual X server (Xvfb). Child processes that start while it runs use it as their display.
class VirtualDisplay
{
public:
    VirtualDisplay()
    {
        if (const char* server = std::getenv(k_serverVariable))
            _server = std::atoi(server);
        else
            Start();
    }
    ~VirtualDisplay()
    {
        for (const char* variable : {k_serverVariable, "DISPLAY", "SDL_VIDEODRIVER"})
            unsetenv(variable);
        kill(_server, SIGKILL);
        waitpid(_server, nullptr, 0);
    }

    pid_t Process() const { return _server; } // the same in child processes

    void Break() const
    {
        kill(_server, SIGKILL);
        while (SDL_GL_GetCurrentWindow() == Display::ShownWindow())
            SDL_PumpEvents();
    }

private:
    void Start()
    {
        int ends[2] = {};
        ASSERT_EQ(pipe(ends), 0);
        _server = fork();
        if (_server == 0)
        {
            execlp(
                "Xvfb", "Xvfb", "-displayfd", std::to_string(ends[1]).c_str(), "-screen", "0", "640x480x24", nullptr);
            _exit(1);
        }
        close(ends[1]);
        char number[16] = {};
        const bool hasStarted = read(ends[0], number, sizeof(number) - 1) > 0;
        close(ends[0]);
        ASSERT_TRUE(hasStarted) << "Xvfb is missing";
        setenv("DISPLAY", (":" + std::to_string(std::atoi(number))).c_str(), 1);
        setenv("SDL_VIDEODRIVER", "x11", 1); // in case the environment selects a driver without a display
        setenv(k_serverVariable, std::to_string(_server).c_str(), 1);
    }

    pid_t _server = 0;
};

// The window's pixels, read back from the X server.
Pixels ShownPixels()
{
    SDL_SysWMinfo info{};
    SDL_VERSION(&info.version);
    SDL_GetWindowWMInfo(Display::ShownWindow(), &info);
    Pixels pixels;
    SDL_GetWindowSize(Display::ShownWindow(), &pixels.width, &pixels.height);
    XImage* image = XGetImage(
        info.info.x11.display, info.info.x11.window, 0, 0, static_cast<unsigned>(pixels.width),
        static_cast<unsigned>(pixels.height), AllPlanes, ZPixmap);
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
        {
            const unsigned long color = XGetPixel(image, x, y);
            for (const int shift : {16, 8, 0})
                pixels.rgba.push_back(static_cast<std::uint8_t>(color >> shift));
            pixels.rgba.push_back(255);
        }
    XDestroyImage(image);
    return pixels;
}

// The constructor draws a picture without a display. EXPECT_EXIT runs the test again in a child process, which draws
// the same picture on the virtual display.
struct DisplayTest : TestRender
{
    DisplayTest()
    {
        GTEST_FLAG_SET(death_test_style, "threadsafe");
        Image& image = AddImage(canvas, Centre(90, 60), {1, 0.5F, 0.25F, 0.75F});
        image.Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, 30}));
        AddImage(image, At({0, 0}, 33.3F, 33.3F), {0.1F, 0.9F, 0.3F, 0.5F});
        Draw();
    }

    Window window{frames, "Test", 200, 100};
};

TEST_F(DisplayTest, AWindowShowsThePixelsThatAreDrawnWithoutOne)
{
    const VirtualDisplay display;
    const std::string path = testing::TempDir() + "shown" + std::to_string(display.Process());
    EXPECT_EXIT(
        {
            WriteFile(path, EncodePng(ShownPixels()));
            std::_Exit(0);
        },
        testing::ExitedWithCode(0), "");
    EXPECT_EQ(DecodeImage(ReadFile(path), path), picture);
    std::filesystem::remove(path);
}

TEST_F(DisplayTest, AWindowIsShrunkToFitAndKeepsItsShape)
{
    const VirtualDisplay display;
    EXPECT_EXIT(
        {
            int width = 720;
            int height = 1280;
            Display::ShrinkToFit(width, height);
            std::_Exit(width == 243 && height == 432 ? 0 : 1);
        },
        testing::ExitedWithCode(0), "");
}

TEST_F(DisplayTest, TheGameGoesOnWhenTheDisplayIsLost)
{
    const VirtualDisplay display;
    EXPECT_EXIT(
        {
            display.Break();
            AddImage(canvas, Fill(), {1, 0, 0, 1});
            window.TakeEvents();
            Draw();
            std::_Exit(Pixel(100, 50) == ColorBytes(255, 0, 0, 255) ? 0 : 1);
        },
        testing::ExitedWithCode(0), "display is lost");
}

} // namespace
} // namespace Platform
