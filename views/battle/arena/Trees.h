#pragma once

#include "views/battle/arena/Inks.h"

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// Trees all around, always farther away than everything that moves along with the fight. Trunks have the given ink,
// treetops always Inks::crowns.
void PrintFirs(Platform::SceneObject& far, Press& press, Ink ink);
void PrintSnowyFirs(Platform::SceneObject& far, Press& press, Ink ink);
void PrintBamboo(Platform::SceneObject& far, Press& press, Ink ink);
void PrintCherries(Platform::SceneObject& far, Press& press, Ink ink);

} // namespace ZUB
