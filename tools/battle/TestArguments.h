#pragma once

#include "platform/commands/Program.h"
#include "tools/battle/Arguments.h"

#include <CLI/CLI.hpp>

inline Arguments ParseArguments(const std::vector<std::string>& given)
{
    CLI::App app;
    Arguments arguments;
    AddOptions(app, arguments);
    Platform::ReadArguments(app, given);
    return arguments;
}
