#include "platform/tween/TweenList.h"

#include "platform/async/Failure.h"
#include "platform/tween/Timeline.h"

#include <algorithm>

namespace Platform::Detail
{

// Starts the tweens that are due, then moves everything, then calls the completion callbacks. In this order, a tween
// that is replaced by a new one in this update doesn't complete any more. Callbacks may add and stop tweens at any
// point, so nothing is erased while the lists are iterated over.
void TweenList::Advance(double seconds)
{
    for (const auto& tween : _running)
        tween->time += seconds;
    StartWaiting(seconds);

    const auto timelines = _timelines;
    for (const auto& timeline : timelines)
        timeline->Advance(seconds);
    std::erase_if(_timelines, [](const auto& timeline) { return !timeline->IsPlaying(); });

    for (const auto& tween : _running)
        if (tween->IsRunning())
            tween->motion.Write(tween->time);
    Complete();
}

void TweenList::StartWaiting(double seconds)
{
    for (auto& tween : _waiting)
    {
        if (tween->hasEnded)
        {
            tween.reset();
            continue;
        }
        // A new tween's time begins now, because the frame that created it may have been a long one.
        if (!std::exchange(tween->isNew, false))
            tween->wait -= seconds;
        if (tween->wait > k_timeTolerance)
            continue;
        tween->time = -tween->wait;
        tween->motion.Begin();
        GiveWayTo(tween->motion);
        _running.push_back(std::move(tween));
    }
    std::erase(_waiting, nullptr);
}

void TweenList::Complete()
{
    for (const auto& tween : _running)
        if (tween->IsRunning() && !tween->motion.IsMoving())
        {
            tween->hasEnded = true;
            if (tween->then)
                CallAndLogFailure("The completion of a tween failed", tween->then);
        }
    std::erase_if(_running, [](const auto& tween) { return !tween->IsRunning(); });
}

TweenHandle TweenList::Add(Motion motion)
{
    _waiting.push_back(std::make_unique<SingleTween>(++_lastId, std::move(motion)));
    return TweenHandle(_lastId);
}

SingleTween* TweenList::Find(const TweenHandle& handle) const
{
    for (const auto* list : {&_waiting, &_running})
        // Searches from the end, because the newest tween is the usual target.
        for (auto tween = list->rbegin(); tween != list->rend(); ++tween)
            if ((*tween)->id == handle._id && !(*tween)->hasEnded)
                return tween->get();
    return nullptr;
}

std::unique_ptr<SingleTween> TweenList::Take(const TweenHandle& handle)
{
    const auto found = std::ranges::find(_waiting, handle._id, &SingleTween::id);
    if (found == _waiting.end())
        return nullptr;
    auto tween = std::move(*found);
    _waiting.erase(found);
    return tween;
}

void TweenList::Add(std::shared_ptr<Timeline> timeline)
{
    if (std::ranges::find(_timelines, timeline) == _timelines.end())
        _timelines.push_back(std::move(timeline));
}

void TweenList::GiveWayTo(const Motion& motion)
{
    for (const auto& tween : _running)
    {
        tween->motion.YieldTo(motion);
        if (!tween->motion.IsValid())
            tween->hasEnded = true;
    }
    for (const auto& timeline : _timelines)
        timeline->GiveWayTo(motion);
}

void TweenList::Stop(const void* target)
{
    for (const auto* list : {&_waiting, &_running})
        for (const auto& tween : *list)
            if (tween->motion.IsOf(target))
                tween->hasEnded = true;
    for (const auto& timeline : _timelines)
        timeline->Stop(target);
}

bool TweenList::IsMoving(const void* target) const
{
    const auto isOf = [target](const auto& tween) { return tween->IsRunning() && tween->motion.IsOf(target); };
    return std::ranges::any_of(_waiting, isOf) || std::ranges::any_of(_running, isOf) ||
           std::ranges::any_of(_timelines, [target](const auto& timeline) { return timeline->IsMoving(target); });
}

} // namespace Platform::Detail
