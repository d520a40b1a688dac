#pragma once

#include "services/Backend.h"

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

// For tests: a backend behind a bad connection. Faults can be set at any time and affect later requests.
class FaultyBackend : public IBackend
{
public:
    FaultyBackend(IBackend& backend, Platform::FrameLoop& frames) : _backend(backend), _frames(frames) {}

    // Adds latency to every answer, in seconds of real time.
    void Delay(double seconds) { _delay = seconds; }
    // The next requests don't reach the backend, and are answered with this error.
    void Refuse(BackendError error, int count = 1);
    // The next requests don't reach the backend, and are never answered.
    void Ignore(int count = 1) { _ignored = count; }
    // The next requests take effect, but their answers are lost on the way.
    void LoseAnswers(int count = 1) { _lostAnswers = count; }

    void Handle(const std::string& ticket, BackendRequest request, Reply reply) override;

private:
    IBackend& _backend;
    Platform::FrameLoop& _frames;
    double _delay = 0;
    BackendError _error;
    int _refused = 0;
    int _ignored = 0;
    int _lostAnswers = 0;
};

} // namespace ZUB
