#pragma once

#include "framework/screens/INavigationNodeParameter.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace ZUB
{

class NavigationNodeBase;

// Says which navigation node runs next. After a default-constructed command, the current node goes on waiting.
class NavigationCommand
{
public:
    NavigationCommand() = default;

    template <typename... Parameters>
    explicit NavigationCommand(NavigationNodeBase& target, Parameters... parameters) : _node(&target), _isCommand(true)
    {
        if constexpr (sizeof...(Parameters) > 0)
            _parameters = std::make_shared<const ParameterList>(
                ParameterList{std::make_shared<const Parameters>(std::move(parameters))...});
    }

    // A command that leaves the node.
    static NavigationCommand Back()
    {
        NavigationCommand command;
        command._isCommand = true;
        return command;
    }

    explicit operator bool() const { return _isCommand; }
    // The target; null for Back().
    NavigationNodeBase* Node() const { return _node; }

    // The first parameter that is a T, or null.
    template <typename T>
    const T* TryGetParameter() const
    {
        if (_parameters)
            for (const auto& parameter : *_parameters)
                if (const auto* fitting = dynamic_cast<const T*>(parameter.get()))
                    return fitting;
        return nullptr;
    }

private:
    using ParameterList = std::vector<std::shared_ptr<const INavigationNodeParameter>>;

    NavigationNodeBase* _node = nullptr;
    bool _isCommand = false;
    std::shared_ptr<const ParameterList> _parameters;
};

} // namespace ZUB
