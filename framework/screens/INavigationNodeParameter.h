#pragma once

#include <string>

namespace ZUB
{

// What a command carries to its target. Nodes find it by its type.
struct INavigationNodeParameter
{
    virtual ~INavigationNodeParameter() = default;
    // A text form for logs.
    virtual std::string ToJson() const { return {}; }
};

} // namespace ZUB
