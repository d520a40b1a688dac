#pragma once

#include "views/battle/arena/Inks.h"

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// All around, behind everything that follows the fight, however far the camera moves back. Trunks have the given ink,
// crowns one of their own.
void PrintFirs(Platform::SceneObject& far, Press& press, Ink ink);
void PrintSnowyFirs(Platform::SceneObject& far, Press& press, Ink ink);
void PrintBamboo(Platform::SceneObject& far, Press& press, Ink ink);
void PrintCherries(Platform::SceneObject& far, Press& press, Ink ink);

} // namespace ZUB
