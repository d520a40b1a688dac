#include "platform/commands/Program.h"

#include <algorithm>
#include <CLI/CLI.hpp>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

namespace Platform
{

int RunProgram(CLI::App& options, int count, const char* const* values, const std::function<void()>& run)
{
    try
    {
        try
        {
            ReadArguments(options, {values + 1, values + count});
        }
        catch (const CLI::CallForHelp&)
        {
            std::fputs(options.help().c_str(), stdout);
            return std::fflush(stdout) == 0 ? 0 : 1;
        }
        run();
        return 0;
    }
    catch (const UsageError& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

void ReadArguments(CLI::App& options, std::vector<std::string> arguments)
{
    std::ranges::reverse(arguments); // the library expects them in reverse order
    try
    {
        options.parse(std::move(arguments));
    }
    catch (const CLI::CallForHelp&)
    {
        throw;
    }
    catch (const CLI::ParseError& error)
    {
        std::string line = error.what();
        std::ranges::replace(line, '\n', ' ');
        throw UsageError(line + (line.ends_with('.') ? "" : ".") + " --help lists the options.");
    }
}

std::string PathFromCaller(const std::string& path)
{
    const char* const caller = std::getenv("CALLED_FROM"); // the caller's working directory, set by ./run
    return caller && !path.empty() ? std::filesystem::path(caller) / path : std::filesystem::path(path);
}

std::string DefaultDataFolder(const std::string& name)
{
    if (const char* const data = std::getenv("XDG_DATA_HOME"); data && *data)
        return std::string(data) + "/" + name;
    const char* const home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/" + name;
}

} // namespace Platform
