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

// Thrown for a wrong command line. The message says in one line what is wrong.
class UsageError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// Parses the command line, runs, and returns the exit code: 0, 1 for a failure, 2 for a usage error. Errors are printed
// to stderr in one line.
int RunProgram(CLI::App& options, int count, const char* const* values, const std::function<void()>& run);

// Parses the command line without running anything. Throws UsageError.
void ReadArguments(CLI::App& options, std::vector<std::string> arguments);

// Resolves a path against the caller's working directory, because the programs themselves run in the checkout, next to
// content/.
std::string PathFromCaller(const std::string& path);

// A program's default data folder: ~/.local/share/NAME, or NAME in $XDG_DATA_HOME.
std::string DefaultDataFolder(const std::string& name);

} // namespace Platform
