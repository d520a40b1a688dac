#pragma once

#include "platform/effects/Trail.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// What its movement leaves in the air. Released, it gets shorter until nothing is left.
class TrailEntityViewElement final : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    Platform::Trail trail{Platform::TrailRecipe()};
    float fadeOutTime = 0.1F; // seconds

    // Its share that is seen. While a blow holds time, it stands still, too, but soon would only hide who is struck.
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
    static constexpr float k_heldTime = 0.2F; // seconds until nothing is seen, and back

    void Advance();

    float _heldTime = 0;
    TickAdvanceType _tickAdvanceType = TickAdvanceType::Normal;
    TickTime _time; // only its steps matter
    TickTime _fadingOutTime;
    bool _isFadingOut = false;
    TickTime _snapshotFadingOutTime;
    bool _snapshotIsFadingOut = false;
    std::vector<Platform::TrailPoint> _snapshotPoints;
};

} // namespace ZUB
