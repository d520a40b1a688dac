#pragma once

#include <string>

namespace ZUB
{

// A parameter that a command carries to its target node, which looks it up by type.
struct INavigationNodeParameter
{
    virtual ~INavigationNodeParameter() = default;
    // A text form for logs.
    virtual std::string ToJson() const { return {}; }
};

} // namespace ZUB
