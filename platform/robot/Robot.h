#pragma once

#include "platform/robot/Strip.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace CLI
{
class App;
}

namespace Platform
{

class FrameLoop;
struct Interface;

// Command-line options that let a program run unattended, and without a display.
struct RobotOptions
{
    int width = 720;
    int height = 1280;
    bool hasSize = false;      // set by --size
    std::optional<int> frames; // unset: runs until the window is closed, or for 60 frames if there is no window
    std::string screenshot;
    StripOptions strip;
    bool endsByItself = false; // the program quits on its own, without --frames
    std::vector<std::string> steps;

    // Runs frame by frame as fast as it can, instead of in real time in a window.
    bool IsStepped() const { return frames || !screenshot.empty() || !strip.file.empty(); }
};

// Adds --size, --frames, --screenshot, --strip and --touch. `otherSteps` is the help text for the program's own steps,
// if it has any.
void AddRobotOptions(CLI::App& app, RobotOptions& options, const std::string& otherSteps = "");

// Shrinks the default size to what the display has room for, when a person uses the window.
void FitToDisplay(RobotOptions& options);

// Drives a program in place of a person: steps its frames, sends touches and takes screenshots.
class Robot
{
public:
    Robot(FrameLoop& frames, Interface& interface) : _frames(frames), _interface(interface) {}

    // Replaces the default step of 1/60 s, for programs that have to wait for something before a frame.
    std::function<void()> stepFrame;
    // Performs a step that isn't a touch but a command of the program. Returns false if that isn't possible yet, and is
    // then called again in the next frame.
    std::function<bool(const std::string& step)> takeStep;
    // The steps that are possible at the moment, for error messages.
    std::function<std::vector<std::string>()> namesNow;

    // Runs the program as the options say. Throws UsageError if they need a display and there is none.
    void Run(const RobotOptions& options);

    void Step(int frames);
    // Performs a step: waits until its target can be pressed, and afterwards for the program to respond. Throws
    // std::runtime_error if the target can't be pressed within 600 frames.
    void Take(const std::string& step);

private:
    void StepToPicture(int frames);
    void StepOnce(bool isSeen = false);
    void Rest();
    std::string NamesNow() const;
    void WaitUntil(const std::function<bool()>& isDone, const std::string& step);

    FrameLoop& _frames;
    Interface& _interface;
    StripOptions _stripOptions;
    Strip _strip;
    bool _drawsAll = true; // false draws only the frames that are needed, because drawing is slow without a GPU
    int _finger = 0;       // the pointer number of the next touch; lower ones are held down
};

} // namespace Platform
