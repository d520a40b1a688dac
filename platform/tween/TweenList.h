#pragma once

#include "platform/tween/Motion.h"

#include <memory>
#include <vector>

namespace Platform::Detail
{

class Timeline;

// A tween outside any sequence.
struct SingleTween
{
    std::uint64_t id;
    Motion motion;
    std::function<void()> then;
    double wait = 0; // seconds until it starts
    double time = 0; // seconds since it started
    bool isNew = true;
    bool hasEnded = false;

    bool IsRunning() const { return !hasEnded && motion.IsTargetAlive(); }
};

// All tweens that wait or run, and the sequences that play.
class TweenList
{
public:
    TweenList() { s_current = this; }
    ~TweenList() { s_current = nullptr; }
    TweenList(const TweenList&) = delete;
    TweenList& operator=(const TweenList&) = delete;
    static TweenList& Current() { return *s_current; }

    void Advance(double seconds);

    TweenHandle Add(Motion motion);
    SingleTween* Find(const TweenHandle& handle) const;
    // Removes a tween that hasn't started yet, and returns it. Returns null if it has started.
    std::unique_ptr<SingleTween> Take(const TweenHandle& handle);
    void Add(std::shared_ptr<Timeline> timeline);

    // To be called when a motion begins: older motions stop changing the numbers that it changes.
    void GiveWayTo(const Motion& motion);
    void Stop(const void* target);
    bool IsMoving(const void* target) const;

private:
    void StartWaiting(double seconds);
    void Complete();

    static inline TweenList* s_current = nullptr;

    std::vector<std::unique_ptr<SingleTween>> _waiting;
    std::vector<std::unique_ptr<SingleTween>> _running; // in the order of starting
    std::vector<std::shared_ptr<Timeline>> _timelines;
    std::uint64_t _lastId = 0;
};

} // namespace Platform::Detail
