#include "views/entities/TrailEntityViewElement.h"

#include "views/entities/EffectsRenderer.h"
#include "views/entities/TickCallbackRegister.h"

#include <algorithm>

namespace ZUB
{

void TrailEntityViewElement::OnEnable() { VisibleEffects::Current().trails.push_back(this); }
void TrailEntityViewElement::OnDisable() { std::erase(VisibleEffects::Current().trails, this); }

void TrailEntityViewElement::AdvanceTickLifetime(TickAdvanceType tickAdvanceType)
{
    EntityViewElementBase::AdvanceTickLifetime(tickAdvanceType);
    _tickAdvanceType = tickAdvanceType;
}

bool TrailEntityViewElement::Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister)
{
    const bool isAlive = EntityViewElementBase::Tick(tickInfo, tickCallbackRegister);
    // Until its release, the trail follows its parent. Advance waits for the parent's final pose at the end of the
    // tick.
    if (_isFadingOut)
        Advance();
    else
        tickCallbackRegister.RegisterAdvanceTickCallback<&TrailEntityViewElement::Advance>(*this);
    return !trail.Points().empty() || isAlive;
}

void TrailEntityViewElement::Advance()
{
    const float before = _time.GetTime();
    const float fadingBefore = _fadingOutTime.GetTime();
    _time = _time.Advance(_tickAdvanceType);
    if (_isFadingOut)
        _fadingOutTime = _fadingOutTime.Advance(_tickAdvanceType);
    const float passed = _time.GetTime() - before;
    const float faded = _fadingOutTime.GetTime() - fadingBefore;

    const float lifetime = trail.Recipe().lifetime;
    if (faded > 0 && fadeOutTime <= 0)
        trail.Clear();
    else if (passed > 0)
    {
        const float left = fadeOutTime > 0 ? 1 - fadingBefore / fadeOutTime : 1;
        trail.Emit(GetPose(Object()), std::clamp(left, 0.0F, 1.0F) * lifetime);
        trail.Age(passed + (faded > 0 ? faded * lifetime / fadeOutTime : 0));
    }
}

bool TrailEntityViewElement::CompleteFrame(float realDeltaTime)
{
    const bool isHeld = _tickAdvanceType == TickAdvanceType::Slow || _tickAdvanceType == TickAdvanceType::VerySlow;
    _heldTime = std::clamp(_heldTime + (isHeld ? realDeltaTime : -realDeltaTime), 0.0F, k_heldTime);
    return EntityViewElementBase::CompleteFrame(realDeltaTime) || !trail.Points().empty();
}

void TrailEntityViewElement::CreateSnapshot()
{
    EntityViewElementBase::CreateSnapshot();
    _snapshotFadingOutTime = _fadingOutTime;
    _snapshotIsFadingOut = _isFadingOut;
    _snapshotPoints = trail.Points();
}

void TrailEntityViewElement::RollbackToSnapshot()
{
    EntityViewElementBase::RollbackToSnapshot();
    _fadingOutTime = _snapshotFadingOutTime;
    _isFadingOut = _snapshotIsFadingOut;
    trail.SetPoints(_snapshotPoints);
}

void TrailEntityViewElement::ReleaseControl()
{
    EntityViewElementBase::ReleaseControl();
    _isFadingOut = true;
}

} // namespace ZUB
