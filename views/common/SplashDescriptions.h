#pragma once

#include "views/framework/PresenterExtension.h"

#include <string_view>
#include <vector>

// The text that the splash screen shows, depending on the screen on top.
namespace ZUB::SplashDescriptions
{

// The screens that have a text.
std::vector<Platform::TypeId> Keys();

// The text of the topmost screen that has one: a key in the string table "Core".
std::string_view GetDescription(const Screens& screens);

} // namespace ZUB::SplashDescriptions
