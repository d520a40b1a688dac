#include "views/widgets/RepeatButton.h"

#include "platform/frame/FrameLoop.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr double k_firstWait = 0.5; // seconds from the press to the first onHold
constexpr double k_wait = 0.1;
constexpr double k_rounding = 0.0001; // tolerance for accumulated frame times

} // namespace

void RepeatButton::OnPointerDown(const PointerEvent& event)
{
    Button::OnPointerDown(event);
    if (IsActive() && IsInteractive())
        _next = Frames().GameTime() + k_firstWait;
}

void RepeatButton::OnPointerUp(const PointerEvent& event)
{
    Button::OnPointerUp(event);
    _next.reset();
}

void RepeatButton::OnUpdate()
{
    const double now = Frames().GameTime();
    if (!_next || now + k_rounding < *_next)
        return;
    _next = now + k_wait;
    onHold.Raise();
}

void RepeatButton::OnDisable()
{
    _next.reset();
    Button::OnDisable();
}

} // namespace ZUB
