#include "platform/robot/Robot.h"

#include "platform/base/File.h"
#include "platform/base/Text.h"
#include "platform/commands/Program.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pixels/Pixels.h"
#include "platform/robot/Touch.h"
#include "platform/scene/Screen.h"
#include "platform/ui/Interface.h"
#include "platform/window/Display.h"

#include <algorithm>
#include <CLI/CLI.hpp>
#include <cmath>

namespace Platform
{
namespace
{

constexpr double k_frame = 1.0 / 60;
constexpr int k_pause = 30;    // frames to wait after a step, until its animations have ended
constexpr int k_timeout = 600; // frames
constexpr int k_dragFrames = 12;
constexpr int k_largestSize = 8192;
constexpr int k_maxFrames = 1'000'000;
constexpr int k_longestRun = 60 * 60 * 10; // limit for programs that quit on their own, in frames
// While most frames are skipped, one in 240 is drawn, because some dialogs show the last drawn frame behind them.
constexpr int k_drawInterval = 240;
constexpr int k_drawnFrames = 2; // frames drawn for a screenshot, because some textures are drawn a frame ahead

void ReadSize(const std::string& text, RobotOptions& options)
{
    const std::size_t cross = text.find('x');
    const auto width = ParseInt(text.substr(0, cross));
    const auto height = cross == std::string::npos ? std::nullopt : ParseInt(text.substr(cross + 1));
    const auto fits = [](const std::optional<int>& length) {
        return length && *length > 0 && *length <= k_largestSize;
    };
    if (!fits(width) || !fits(height))
        throw CLI::ValidationError("--size", Format("expected a size such as 1080x1920, not \"{0}\"", text));
    options.width = *width;
    options.height = *height;
    options.hasSize = true;
}

// Steps that begin with a letter aren't touches: the program performs them (see Robot::takeStep).
bool IsNamed(const std::string& step) { return !step.empty() && std::isalpha(static_cast<unsigned char>(step[0])); }

std::string ReadPicture(const std::string& option, const std::string& file)
{
    if (!file.ends_with(".png"))
        throw CLI::ValidationError(option, Format("pictures are PNG files: \"{0}\" doesn't end with .png", file));
    return PathFromCaller(file);
}

void ReadSteps(const std::string& text, RobotOptions& options, bool hasNames)
{
    for (std::string& step : SplitSteps(text))
    {
        if (!ParseTouch(step) && !(hasNames && IsNamed(step)))
            throw CLI::ValidationError(
                "--touch", Format("expected touches such as \"540,300; 100,900-100,200 1.5s\", not \"{0}\"", step));
        options.steps.push_back(std::move(step));
    }
}

} // namespace

void AddRobotOptions(CLI::App& app, RobotOptions& options, const std::string& otherSteps)
{
    const auto add = [&](const char* name, const char* value, const std::string& help, auto read) {
        app.add_option_function<std::string>(name, std::move(read), help)->type_name(value);
    };
    add("--size", "WIDTHxHEIGHT", "Of the window and of the picture, in pixels; 720x1280, or less on a small display",
        [&options](const std::string& text) { ReadSize(text, options); });
    app.add_option("--frames", options.frames, "Ends after N frames, 60 to the second")
        ->type_name("N")
        ->check(CLI::Range(1, k_maxFrames));
    add("--screenshot", "FILE.png", "Saves the last frame, the 60th unless --frames says otherwise",
        [&options](const std::string& text) { options.screenshot = ReadPicture("--screenshot", text); });
    add("--strip", "FILE.png[,FROM-TO]",
        "Saves a sheet of small numbered pictures: one a second, or each of these frames",
        [&options](const std::string& text) {
            try
            {
                options.strip = ParseStrip(text);
            }
            catch (const std::invalid_argument& error)
            {
                throw CLI::ValidationError("--strip", error.what());
            }
            options.strip.file = ReadPicture("--strip", options.strip.file);
        });
    add("--touch", "'STEP; STEP'",
        "Before those frames: X,Y taps and X,Y-X,Y drags, in pixels from the upper left corner.\n"
        "Add 1.5s and the finger then rests that long; add kept and it is never lifted." +
            (otherSteps.empty() ? "" : "\n" + otherSteps),
        [&options, hasNames = !otherSteps.empty()](const std::string& text) { ReadSteps(text, options, hasNames); });
}

void FitToDisplay(RobotOptions& options)
{
    // Never shrinks the window for touches or screenshots, because they depend on the exact size.
    if (!options.hasSize && !options.IsStepped() && options.steps.empty())
        Display::ShrinkToFit(options.width, options.height);
}

void Robot::Run(const RobotOptions& options)
{
    const bool isShown = !options.IsStepped() && Display::ShownWindow();
    if (!isShown && !options.IsStepped() && !options.endsByItself)
        throw UsageError("There is no display to show this on; --screenshot FILE.png takes a picture instead.");

    _stripOptions = options.strip;
    _drawsAll = isShown || (options.screenshot.empty() && _stripOptions.file.empty() && !options.endsByItself);
    if (!options.steps.empty())
        Rest();
    for (const std::string& step : options.steps)
        Take(step);
    const int frames = options.frames.value_or(options.endsByItself ? k_longestRun : 60);
    if (isShown)
        _frames.Run();
    else if (options.screenshot.empty())
        Step(frames);
    else
        StepToPicture(frames);
    if (!_stripOptions.file.empty())
        WriteFile(_stripOptions.file, EncodePng(_strip.Sheet()));
    if (options.endsByItself && !options.frames && !_frames.HasQuit())
        throw std::runtime_error("The game hasn't ended by itself within ten minutes.");
    if (!options.screenshot.empty())
        WriteFile(options.screenshot, EncodePng(_interface.renderer.Capture()));
}

void Robot::Step(int frames)
{
    for (int i = 0; i < frames && !_frames.HasQuit(); ++i)
        StepOnce();
}

// Draws the last frame, because the next step may open a dialog that shows what is behind it.
void Robot::Rest()
{
    Step(k_pause - 1);
    StepOnce(true);
}

void Robot::StepToPicture(int frames)
{
    const int drawn = std::min(frames, k_drawnFrames);
    Step(frames - drawn);
    _drawsAll = _interface.isDrawn = true;
    for (int i = 0; i < drawn; ++i) // goes on after Quit, because the frames before Quit weren't drawn
        StepOnce();
}

void Robot::StepOnce(bool isSeen)
{
    const int frame = static_cast<int>(_frames.FrameCount()) + 1;
    const bool isWanted = _stripOptions.Wants(frame);
    if (!_drawsAll)
        _interface.isDrawn = isWanted || isSeen || frame % k_drawInterval == 0;
    stepFrame ? stepFrame() : _frames.Step(k_frame);
    if (isWanted)
        _strip.Add(_interface.renderer.Capture(), frame);
}

void Robot::Take(const std::string& step)
{
    const std::optional<Touch> touch = ParseTouch(step);
    if (!touch)
    {
        WaitUntil([&] { return takeStep && takeStep(step); }, step);
        return Rest();
    }

    const auto place = [&](Vector2 point) { return Vector2{point.x, CurrentScreen().size.y - point.y}; };
    const auto send = [&](InputEvent::Kind kind, Vector2 point) {
        _interface.pointers.Handle({.kind = kind, .pointer = _finger, .position = place(point)});
        Step(1);
    };
    WaitUntil([&] { return _interface.pointers.CanPress(place(touch->from)); }, step);
    send(InputEvent::Kind::PointerDown, touch->from);
    if (touch->to != touch->from)
        for (int i = 1; i <= k_dragFrames; ++i)
            send(
                InputEvent::Kind::PointerMoved,
                touch->from + (touch->to - touch->from) * (static_cast<float>(i) / k_dragFrames));
    Step(static_cast<int>(std::lround(touch->seconds / k_frame)));
    if (touch->isKept)
        ++_finger;
    else
        send(InputEvent::Kind::PointerUp, touch->to);
    Rest();
}

std::string Robot::NamesNow() const
{
    const auto names = namesNow ? namesNow() : std::vector<std::string>();
    std::string text;
    for (const std::string& name : names)
        text += (text.empty() ? " What can be pressed: " : "; ") + name;
    return names.empty() ? text : text + ".";
}

void Robot::WaitUntil(const std::function<bool()>& isDone, const std::string& step)
{
    for (int i = 0; !isDone(); ++i)
    {
        if (i == k_timeout || _frames.HasQuit())
            throw std::runtime_error(Format("Nothing answers to \"{0}\".{1}", step, NamesNow()));
        Step(1);
    }
}

} // namespace Platform
