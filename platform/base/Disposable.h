#pragma once

namespace Platform
{

// Something whose behaviour ends before its memory does. Disposing twice is harmless.
class IDisposable
{
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

} // namespace Platform
