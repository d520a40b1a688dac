#include "platform/tween/Tween.h"

#include "platform/tween/TweenList.h"

namespace Platform
{

using Detail::SingleTween;
using Detail::TweenList;

TweenHandle TweenHandle::Easing(Ease ease, float overshoot) const
{
    if (SingleTween* tween = TweenList::Current().Find(*this))
    {
        tween->motion.ease = ease;
        tween->motion.overshoot = overshoot;
    }
    return *this;
}

TweenHandle TweenHandle::After(float seconds) const
{
    if (SingleTween* tween = TweenList::Current().Find(*this))
        tween->wait = seconds;
    return *this;
}

TweenHandle TweenHandle::Times(int count, Loop loop) const
{
    if (SingleTween* tween = TweenList::Current().Find(*this))
    {
        tween->motion.times = count;
        tween->motion.loop = loop;
    }
    return *this;
}

TweenHandle TweenHandle::Then(std::function<void()> completed) const
{
    if (SingleTween* tween = TweenList::Current().Find(*this))
        tween->then = std::move(completed);
    return *this;
}

void TweenHandle::Stop() const
{
    if (SingleTween* tween = TweenList::Current().Find(*this))
        tween->hasEnded = true;
}

bool TweenHandle::IsRunning() const
{
    const SingleTween* tween = TweenList::Current().Find(*this);
    return tween && tween->IsRunning();
}

namespace
{

struct NumberChange
{
    float from;
    std::function<void(float)> change;
};

} // namespace

TweenHandle TweenNumber(SceneObject& owner, float from, float to, float seconds, std::function<void(float)> change)
{
    const auto number = std::make_shared<const NumberChange>(from, std::move(change));
    const Detail::TweenAccess access{
        {Detail::k_ownNumber},
        1,
        [](const void* property, const void*) {
            return Detail::ToNumbers(static_cast<const NumberChange*>(property)->from);
        },
        [](const void* property, void*, const Detail::TweenNumbers& value) {
            static_cast<const NumberChange*>(property)->change(value[0]);
        },
        number.get()};
    return Detail::StartTween({owner, Detail::TargetOf(owner), &owner, access, number}, {to}, seconds);
}

TweenHandle Detail::StartTween(TweenTarget target, const TweenNumbers& to, float seconds)
{
    return TweenList::Current().Add({std::move(target), to, seconds});
}
void Detail::StopTweens(const void* target) { TweenList::Current().Stop(target); }
bool Detail::IsTweening(const void* target) { return TweenList::Current().IsMoving(target); }

} // namespace Platform
