#pragma once

#include "platform/base/Bin.h"
#include "platform/base/Log.h"

#include <filesystem>
#include <string>
#include <unistd.h>

namespace Bench
{

// For its lifetime, provides a temporary folder in memory and silences the log.
class Sandbox
{
public:
    Sandbox() { std::filesystem::create_directories(path); }
    ~Sandbox()
    {
        Platform::Bin::Empty();
        std::filesystem::remove_all(path);
        Platform::Log::SetSink(_formerSink);
    }
    Sandbox(const Sandbox&) = delete;
    Sandbox& operator=(const Sandbox&) = delete;

    const std::string path = "/dev/shm/zub-bench-" + std::to_string(getpid());

private:
    const Platform::Log::Sink _formerSink = Platform::Log::SetSink([](const Platform::Log::Entry&) {});
};

} // namespace Bench
