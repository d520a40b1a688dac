#pragma once

namespace Platform
{

template <typename T>
class Task;
class CancellationToken;

// Interfaces that the frame loop calls on every object registered for them. Such an object is made as soon as its scope
// is built, and is no longer called once the scope closes.

class IAsyncStartable
{
public:
    virtual ~IAsyncStartable() = default;
    // Called once, after the build callbacks. The token is cancelled when the scope closes; a failure is logged.
    virtual Task<void> StartAsync(CancellationToken token) = 0;
};

// Tick is called every frame, in the update phase. The interfaces below are called in the phases after it.
class ITickable
{
public:
    virtual ~ITickable() = default;
    virtual void Tick() = 0;
};

class IPostTickable
{
public:
    virtual ~IPostTickable() = default;
    virtual void PostTick() = 0;
};

class ILateTickable
{
public:
    virtual ~ILateTickable() = default;
    virtual void LateTick() = 0;
};

class IPostLateTickable
{
public:
    virtual ~IPostLateTickable() = default;
    virtual void PostLateTick() = 0;
};

} // namespace Platform
