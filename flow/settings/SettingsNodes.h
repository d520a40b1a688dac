#pragma once

#include "framework/navigation/NavigationNode.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "framework/screens/Screens.h"

namespace ZUB
{

class SettingsNode final : public NavigationNode, public ILocalScopedNavigationNode, public IOnStartNavigationNode
{
public:
    explicit SettingsNode(const NodePlace& place);
    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

// A node that only shows a screen.
template <typename TScreen>
class ScreenNode final : public NavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationNode::NavigationNode;
    void OnStart(NodeExecutionEnvironment& environment) override { environment.PushScreenAutoRelease<TScreen>(); }
};

using AudioSettingsNode = ScreenNode<AudioSettingsScreen>;
using VideoSettingsNode = ScreenNode<VideoSettingsScreen>;
using AdvancedSettingsNode = ScreenNode<AdvancedSettingsScreen>;

// Exits as soon as the player has chosen a language.
class LanguageSettingsNode final : public NavigationNode, public IOnStartNavigationNode
{
public:
    explicit LanguageSettingsNode(const NodePlace& place);
    void OnStart(NodeExecutionEnvironment& environment) override;
};

} // namespace ZUB
