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

// What a program that shows something can be told on its command line, so that it also works without a person or a
// display.
struct RobotOptions
{
    int width = 720;
    int height = 1280;
    std::optional<int> frames; // none: until the window is closed
    std::string screenshot;
    StripOptions strip;
    bool endsByItself = false; // and needs no number of frames
    std::vector<std::string> steps;

    // Nobody looks at it while it runs.
    bool IsStepped() const { return frames || !screenshot.empty() || !strip.file.empty(); }
};

// --size, --frames, --screenshot, --strip and --touch. The help tells what steps there are besides touches, if there
// are any.
void AddRobotOptions(CLI::App& app, RobotOptions& options, const std::string& otherSteps = "");

// Sits at a program in place of a person: steps its frames, touches it and takes its picture.
class Robot
{
public:
    Robot(FrameLoop& frames, Interface& interface) : _frames(frames), _interface(interface) {}

    // A frame of 1/60 s, unless the program has to wait for something before it.
    std::function<void()> stepFrame;
    // Takes the steps that aren't touches. False while that isn't possible yet: it is then tried again in every frame.
    std::function<bool(const std::string& step)> takeStep;
    // The names that such steps can have at the moment, for whoever has chosen a wrong one.
    std::function<std::vector<std::string>()> namesNow;

    // Does all that the options say. Throws UsageError where there is no display and nobody wants a picture.
    void Run(const RobotOptions& options);

    void Step(int frames);
    // Waits until something at its place can be pressed, and for the answer afterwards. Throws std::runtime_error when
    // that takes longer than ten seconds of frames.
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
    bool _drawsAll = true; // drawing is the slowest part where there is no GPU
    int _finger = 0;       // the next one; those before it are kept down
};

} // namespace Platform
