#pragma once

#include "platform/reactive/DisposableHandle.h"

#include <memory>

namespace Platform
{

class FrameLoop;

namespace Detail
{
class TweenList;
}

// Moves all tweens and sequences in the update phase. Only one instance exists at a time. Create it before Scenes, so
// that components see this frame's values.
class Tweens
{
public:
    explicit Tweens(FrameLoop& frames);
    ~Tweens();
    Tweens(const Tweens&) = delete;
    Tweens& operator=(const Tweens&) = delete;

private:
    std::unique_ptr<Detail::TweenList> _list;
    DisposableHandle _hook;
};

} // namespace Platform
