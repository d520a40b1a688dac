#pragma once

#include "platform/frame/FrameLoop.h"
#include "platform/scene/Scenes.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace Platform
{

// A frame loop and scenes without a window, for tests of scene objects.
struct TestScene : testing::Test
{
    void Frame(double seconds = 1.0 / 60) { frames.Step(seconds); }
    SceneObject& Object(std::string name) { return scenes.Active().AddObject(std::move(name)); }

    FrameLoop frames;
    Scenes scenes{frames};
};

} // namespace Platform
