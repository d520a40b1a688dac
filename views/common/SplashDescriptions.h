#pragma once

#include "views/framework/PresenterExtension.h"

#include <string_view>
#include <vector>

// What the splash says while a screen is on top.
namespace ZUB::SplashDescriptions
{

// The screens that have a word.
std::vector<Platform::TypeId> Keys();

// That of the topmost screen that has one: an entry of the table "Core".
std::string_view GetDescription(const Screens& screens);

} // namespace ZUB::SplashDescriptions
