#pragma once

#include "platform/scene/Component.h"
#include "platform/tween/Sequence.h"

#include <map>
#include <string>
#include <string_view>

namespace ZUB
{

// Plays an animation by its name, such as the banner that a fight begins with.
class SimpleMessageUIView : public Platform::Component
{
public:
    std::map<std::string, Platform::Sequence, std::less<>> animations;

    // `delay` is in seconds. Shows nothing if there is no animation with this name.
    void ShowMessage(std::string_view message, float delay = 0);

private:
    void Play(std::string_view message);
};

} // namespace ZUB
