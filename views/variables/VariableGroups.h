#pragma once

namespace ZUB
{

// Registers the variable groups of this folder, so that templates can bind to them. Call it once, before the first view
// is built.
void RegisterVariableGroups();

} // namespace ZUB
