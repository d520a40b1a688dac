#include "platform/tween/Tweens.h"

#include "platform/frame/FrameLoop.h"
#include "platform/tween/TweenList.h"

namespace Platform
{

Tweens::Tweens(FrameLoop& frames)
    : _list(std::make_unique<Detail::TweenList>()),
      _hook(frames.On(FrameEvent::Update, [this, &frames] { _list->Advance(frames.FrameDuration()); }))
{}

Tweens::~Tweens() = default;

} // namespace Platform
