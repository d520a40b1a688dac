#pragma once

#include <functional>
#include <string>
#include <string_view>

// What developers and testers read afterwards. Any thread may write. Never hand it a secret.
namespace Platform::Log
{

enum class Level
{
    Info,
    Warning,
    Error
};

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);

struct Entry
{
    Level level = Level::Info;
    std::string text;
    std::string stackTrace; // empty unless they are switched on
};

// Stack traces are off at first.
void WithStackTraces(bool on);

// Where entries go instead of the standard error stream. Returns the former sink; an empty one stands for that stream.
// Calls to a sink never overlap.
using Sink = std::function<void(const Entry&)>;
Sink SetSink(Sink sink);

} // namespace Platform::Log
