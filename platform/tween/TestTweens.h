#pragma once

#include "platform/scene/TestScene.h"
#include "platform/tween/Tween.h"
#include "platform/tween/Tweens.h"

#include <gmock/gmock.h>

namespace Platform
{

struct TestTweens : testing::Test
{
    // Steps frames of 0.1 s each. A new tween starts in the first of them, so it is 0.1 s behind.
    void Pass(double seconds)
    {
        for (int i = 0; i < std::lround(seconds * 10); ++i)
            frames.Step(0.1);
    }
    std::function<void()> Tell(std::string text)
    {
        return [this, text = std::move(text)] { told.push_back(text); };
    }
    std::vector<std::string> Take() { return std::exchange(told, {}); }

    FrameLoop frames;
    Tweens tweens{frames};
    Scenes scenes{frames};
    SceneObject& object = scenes.Active().AddObject("Object");
    std::vector<std::string> told;
};

} // namespace Platform
