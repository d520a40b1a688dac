#include "platform/base/Log.h"

#include <cstdio>
#include <mutex>

namespace Platform::Log
{
namespace
{

std::recursive_mutex s_mutex; // recursive, because a sink may write to the log
Sink s_sink;

void Print(const Entry& entry)
{
    constexpr const char* k_prefixes[] = {"", "Warning: ", "Error: "};
    std::fprintf(stderr, "%s%s\n", k_prefixes[static_cast<int>(entry.level)], entry.text.c_str());
}

void Write(Level level, std::string_view text)
{
    const Entry entry{level, std::string(text)};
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

Sink SetSink(Sink sink)
{
    std::lock_guard lock(s_mutex);
    return std::exchange(s_sink, std::move(sink));
}

} // namespace Platform::Log
