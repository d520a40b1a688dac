// Optional interfaces whose functions are called while a navigation node runs.
#pragma once

namespace Platform
{
template <typename T>
class Task;
class CancellationToken;
class Scope;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

class NavigationCommand;
class NodeExecutionEnvironment;

// Fills a scope that the node shares with its children. The scope's models are updated after those of the parent node.
class IScopedNavigationNode
{
public:
    virtual ~IScopedNavigationNode() = default;
    virtual void
    Configure(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) = 0;
};

// Fills a scope that only the node and its screens see.
class ILocalScopedNavigationNode
{
public:
    virtual ~ILocalScopedNavigationNode() = default;
    virtual void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) = 0;
};

class IOnStartNavigationNode
{
public:
    virtual ~IOnStartNavigationNode() = default;
    virtual void OnStart(NodeExecutionEnvironment& environment) = 0;
};

class IOnWillEnterChildNavigationNode
{
public:
    virtual ~IOnWillEnterChildNavigationNode() = default;
    virtual void OnWillEnterChild(NodeExecutionEnvironment& environment) = 0;
};

class IOnWillReturnFromChildNavigationNode
{
public:
    virtual ~IOnWillReturnFromChildNavigationNode() = default;
    virtual void OnWillReturnFromChild(NodeExecutionEnvironment& environment) = 0;
};

// Called before each exit, except after a failure or a cancellation. Returning true vetoes the exit. The hook should
// then replace the environment's command, because otherwise it is called again for the same command.
class IOnWillExitNavigationNode
{
public:
    virtual ~IOnWillExitNavigationNode() = default;
    virtual Platform::Task<bool>
    OnWillExit(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) = 0;
};

} // namespace ZUB
