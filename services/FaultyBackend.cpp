#include "services/FaultyBackend.h"

#include "platform/frame/FrameLoop.h"

namespace ZUB
{
namespace
{

Platform::Task<> ReplyLater(Platform::FrameLoop& frames, double delay, IBackend::Reply reply, BackendReply answer)
{
    co_await frames.DelayRealTime(delay, {});
    reply(std::move(answer));
}

} // namespace

void FaultyBackend::Refuse(BackendError error, int count)
{
    _error = std::move(error);
    _refused = count;
}

void FaultyBackend::Handle(const std::string& ticket, BackendRequest request, Reply reply)
{
    if (_delay > 0)
    {
        // The delay has to run on the main thread, but the answer may come on any thread.
        reply = [&frames = _frames, delay = _delay, reply = std::move(reply)](BackendReply answer) {
            frames.Post([&frames, delay, reply, answer = std::move(answer)] {
                ReplyLater(frames, delay, reply, answer).Forget();
            });
        };
    }

    if (_refused > 0)
    {
        --_refused;
        reply(_error);
        return;
    }
    if (_ignored > 0)
    {
        --_ignored;
        return;
    }
    if (_lostAnswers > 0)
    {
        --_lostAnswers;
        reply = [](const BackendReply&) {};
    }
    _backend.Handle(ticket, std::move(request), std::move(reply));
}

} // namespace ZUB
