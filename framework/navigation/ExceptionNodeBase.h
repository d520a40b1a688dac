#pragma once

#include "framework/navigation/NavigationLeafNodes.h"

#include <exception>

namespace ZUB
{

struct ExceptionWrapper final : INavigationNodeParameter
{
    // NOLINTNEXTLINE(bugprone-throw-keyword-missing): stored to be shown, not thrown
    explicit ExceptionWrapper(std::exception_ptr exception) : exception(std::move(exception)) {}
    std::string ToJson() const override; // the exception's message

    std::exception_ptr exception;
};

// Handles the failures of other nodes. It is a child of each of them, so that a failed node's parent can run it.
class ExceptionNodeBase : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

    NavigationCommand CreateCommand(std::exception_ptr exception)
    {
        return NavigationCommand(*this, ExceptionWrapper(std::move(exception)));
    }
};

} // namespace ZUB
