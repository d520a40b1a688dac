#pragma once

namespace Platform
{

// An object that can be shut down before its memory is freed. Disposing twice is harmless.
class IDisposable
{
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

} // namespace Platform
