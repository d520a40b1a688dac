#pragma once

#include "platform/effects/Trail.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// The trail of a moving object, such as a blade. When released, it shortens until nothing is left.
class TrailEntityViewElement final : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    Platform::Trail trail{Platform::TrailRecipe()};
    float fadeOutTime = 0.1F; // seconds

    // The visible share of the trail's width. During a hit pause, the trail doesn't move and would hide the victim, so
    // it narrows.
    float Breadth() const { return 1 - _heldTime / k_heldTime; }

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    void ReleaseControl() override;
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr float k_heldTime = 0.2F; // seconds that the trail takes to narrow or widen

    void Advance();

    float _heldTime = 0;
    TickAdvanceType _tickAdvanceType = TickAdvanceType::Normal;
    TickTime _time; // only differences are used, so it needn't roll back
    TickTime _fadingOutTime;
    bool _isFadingOut = false;
    TickTime _snapshotFadingOutTime;
    bool _snapshotIsFadingOut = false;
    std::vector<Platform::TrailPoint> _snapshotPoints;
};

} // namespace ZUB
