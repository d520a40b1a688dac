#pragma once

#include <functional>
#include <string>
#include <string_view>

// The log for developers and testers. Thread-safe. Never log secrets.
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
};

// Redirects log entries to the sink, and returns the previous sink. An empty sink stands for stderr. Calls to a sink
// never overlap.
using Sink = std::function<void(const Entry&)>;
Sink SetSink(Sink sink);

} // namespace Platform::Log
