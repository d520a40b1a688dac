#pragma once

#include "views/entities/EntityViewElementBase.h"
#include "views/entities/RendererFade.h"

namespace ZUB
{

// Fades the renderer of an element's object.
class FadeOutRendererEntityViewComponent final : public RollbackEntityViewComponent
{
public:
    using RollbackEntityViewComponent::Tick;

    RendererFade fade;

    bool Tick(TickInfo, TickCallbackRegister&) override { return fade.IsAlive(GetFadeOutFactor()); }
    void CreateSnapshot() override { fade.CreateSnapshot(); }
    void RollbackToSnapshot() override { fade.RollbackToSnapshot(); }
    bool CompleteFrame(float) override
    {
        fade.UpdateMaterials(GetFadeInFactor(), GetFadeOutFactor());
        return fade.IsAlive(GetFadeOutFactor());
    }
    void ReleaseControl() override { fade.ReleaseControl(); }
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override { fade.AdvanceTickLifetime(tickAdvanceType); }
};

// An element that consists only of a renderer, which fades in and out.
class FadeOutRendererEntityViewElement final : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    RendererFade fade;

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override
    {
        return EntityViewElementBase::Tick(tickInfo, tickCallbackRegister) || fade.IsAlive(GetFadeOutFactor());
    }
    void CreateSnapshot() override
    {
        EntityViewElementBase::CreateSnapshot();
        fade.CreateSnapshot();
    }
    void RollbackToSnapshot() override
    {
        EntityViewElementBase::RollbackToSnapshot();
        fade.RollbackToSnapshot();
    }
    bool CompleteFrame(float realDeltaTime) override
    {
        fade.UpdateMaterials(GetFadeInFactor(), GetFadeOutFactor());
        return EntityViewElementBase::CompleteFrame(realDeltaTime) || fade.IsAlive(GetFadeOutFactor());
    }
    void ReleaseControl() override
    {
        EntityViewElementBase::ReleaseControl();
        fade.ReleaseControl();
    }
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override
    {
        EntityViewElementBase::AdvanceTickLifetime(tickAdvanceType);
        fade.AdvanceTickLifetime(tickAdvanceType);
    }
};

} // namespace ZUB
