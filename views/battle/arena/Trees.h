#pragma once

#include "views/battle/arena/Inks.h"

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// All around, behind what comes along with the fight, however far the camera goes back. Trunks have the given ink,
// crowns one of their own.
void PrintFirs(Platform::SceneObject& far, Press& press, Ink ink);
void PrintSnowyFirs(Platform::SceneObject& far, Press& press, Ink ink);
void PrintBamboo(Platform::SceneObject& far, Press& press, Ink ink);
void PrintCherries(Platform::SceneObject& far, Press& press, Ink ink);

} // namespace ZUB
