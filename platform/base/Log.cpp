#include "platform/base/Log.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <execinfo.h>
#include <mutex>

namespace Platform::Log
{
namespace
{

std::recursive_mutex s_mutex; // recursive, because a sink may write to the log
Sink s_sink;
std::atomic<bool> s_withStackTraces;

// Addresses in the form that addr2line takes.
std::string StackTrace()
{
    constexpr int k_own = 3; // skips StackTrace, Write, and Info, Warning or Error
    void* frames[64];
    int count = backtrace(frames, 64);
    std::unique_ptr<char*, decltype(&std::free)> lines(backtrace_symbols(frames, count), &std::free);
    std::string trace;
    for (int i = k_own; lines && i < count; i++)
        trace.append("    ").append(lines.get()[i]).append("\n");
    return trace;
}

void Print(const Entry& entry)
{
    constexpr const char* k_prefixes[] = {"", "Warning: ", "Error: "};
    std::fprintf(
        stderr, "%s%s\n%s", k_prefixes[static_cast<int>(entry.level)], entry.text.c_str(), entry.stackTrace.c_str());
}

void Write(Level level, std::string_view text)
{
    Entry entry{level, std::string(text), s_withStackTraces ? StackTrace() : std::string()};
    std::lock_guard lock(s_mutex);
    if (s_sink)
        s_sink(entry);
    else
        Print(entry);
}

} // namespace

void Info(std::string_view text) { Write(Level::Info, text); }
void Warning(std::string_view text) { Write(Level::Warning, text); }
void Error(std::string_view text) { Write(Level::Error, text); }

void WithStackTraces(bool on) { s_withStackTraces = on; }

Sink SetSink(Sink sink)
{
    std::lock_guard lock(s_mutex);
    return std::exchange(s_sink, std::move(sink));
}

} // namespace Platform::Log
