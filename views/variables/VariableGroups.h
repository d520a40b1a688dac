#pragma once

namespace ZUB
{

// Lets the game's templates name everything in this room. Call it once, before the first view is built.
void RegisterVariableGroups();

} // namespace ZUB
