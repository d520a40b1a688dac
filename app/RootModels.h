#pragma once

namespace Platform
{
class ScopeBuilder;
}

namespace ZUB
{

// For a root scope: the graph, the message bus, and the models and battle content that all of the game shares, whoever
// is signed in. The scope has preferences, and the localisation that follows them.
void RegisterRootModels(Platform::ScopeBuilder& builder);

} // namespace ZUB
