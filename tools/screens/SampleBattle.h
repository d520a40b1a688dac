#pragma once

namespace Platform
{
class ScopeBuilder;
}

namespace ZUB
{

// Data for the screens before and after a battle: who fights whom, and how it has ended. No battle runs.
void RegisterSampleBattle(Platform::ScopeBuilder& builder);

} // namespace ZUB
