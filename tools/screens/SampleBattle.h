#pragma once

namespace Platform
{
class ScopeBuilder;
}

namespace ZUB
{

// For the screens before and after a battle: who fights whom, and how it has ended. There is no fight.
void RegisterSampleBattle(Platform::ScopeBuilder& builder);

} // namespace ZUB
