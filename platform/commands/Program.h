#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

namespace CLI
{
class App;
}

namespace Platform
{

// What the caller did wrong, in one line.
class UsageError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Reads the command line, runs, and gives the exit code: 0, 1 when it fails, 2 when the caller made a mistake. Either
// is told in one line.
int RunProgram(CLI::App& options, int count, const char* const* values, const std::function<void()>& run);

// Only reads. Throws UsageError.
void ReadArguments(CLI::App& options, std::vector<std::string> arguments);

// Where a file lies that the caller names. Programs run in the checkout, next to content/; callers stand anywhere.
std::string PathFromCaller(const std::string& path);

// Where a program keeps its files unless it is told otherwise: ~/.local/share/NAME.
std::string UsualDataFolder(const std::string& name);

} // namespace Platform
