#pragma once

#include "platform/base/Log.h"

#include <vector>

namespace Platform::Log
{

// For tests: while a Capture exists, log entries are collected in it instead of printed.
class Capture
{
public:
    Capture() : _former(SetSink([this](const Entry& entry) { entries.push_back(entry); })) {}
    ~Capture() { SetSink(std::move(_former)); }
    Capture(const Capture&) = delete;
    Capture& operator=(const Capture&) = delete;

    // The texts of one level, in order.
    std::vector<std::string> Texts(Level level) const
    {
        std::vector<std::string> texts;
        for (const auto& entry : entries)
            if (entry.level == level)
                texts.push_back(entry.text);
        return texts;
    }

    std::vector<Entry> entries;

private:
    Sink _former;
};

} // namespace Platform::Log
