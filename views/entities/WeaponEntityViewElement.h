#pragma once

#include "views/entities/CompositeEntityViewElement.h"
#include "views/entities/IElementData.h"

#include <memory>

namespace ZUB
{

class PreloadTemplates;

// A weapon. Its IWeaponBuilderData decides on every tick which parts are shown.
class WeaponEntityViewElement final : public CompositeEntityViewElement
{
public:
    class IWeaponBuilderData
    {
    public:
        virtual ~IWeaponBuilderData() = default;

        // Appends every part that exists on this tick.
        virtual void TickSteps(
            WeaponEntityViewElement& weapon, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
            std::vector<EntityViewElementBase*>& outputControlledViews) const = 0;
        virtual void GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const = 0;
    };
    using IWeaponBuilderParameters = IElementDataOverrides;

    // Optional elements whose attachment points the weapon offers as its own, unless a part provides them.
    Platform::Ref<EntityViewElementBase> transformTagsProvider;
    Platform::Ref<EntityViewElementBase> transformsProvider;

    // `data` and `parameters` must stay valid until the weapon is released.
    void SetWeaponBuilderDataAndParameters(const IWeaponBuilderData* data, const IWeaponBuilderParameters* parameters)
    {
        _weaponBuilderData = data;
        _weaponBuilderParameters = parameters;
    }
    void SetTrailActive(bool isTrailActive) { _isTrailActive = isTrailActive; }
    void SetFloatParameter(float floatParameter) { _floatParameter = floatParameter; }

    // Called by the weapon's parts, from TickSteps.
    const IWeaponBuilderParameters& GetWeaponBuilderParameters() const { return *_weaponBuilderParameters; }
    TickAdvanceType GetTickAdvanceType() const { return _tickAdvanceType; }
    bool GetIsTrailActive() const { return _isTrailActive; }
    float GetFloatParameter() const { return _floatParameter; }
    void SetRuntimeTransformsProvider(EntityViewElementBase& provider) { _runtimeTransformsProvider = provider; }

    std::span<const std::string> GetTransformTags() const override
    {
        return transformTagsProvider ? transformTagsProvider->GetTransformTags() : std::span<const std::string>();
    }
    Platform::SceneObject& GetTransform(std::string_view transformTag) override
    {
        if (_runtimeTransformsProvider)
            return _runtimeTransformsProvider->GetTransform(transformTag);
        return transformsProvider ? transformsProvider->GetTransform(transformTag) : Object();
    }

    // Stops producing parts. Existing parts fade out at the weapon's pace.
    void ReleaseControl() override
    {
        CompositeEntityViewElement::ReleaseControl();
        _weaponBuilderData = nullptr;
        _weaponBuilderParameters = nullptr;
        _isTrailActive = false;
    }
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override
    {
        CompositeEntityViewElement::AdvanceTickLifetime(tickAdvanceType);
        _tickAdvanceType = tickAdvanceType;
    }

protected:
    void TickAllControlled(
        TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
        std::vector<EntityViewElementBase*>& outputControlledViews) override
    {
        _runtimeTransformsProvider = nullptr;
        if (_weaponBuilderData)
            _weaponBuilderData->TickSteps(*this, tickInfo, tickCallbackRegister, outputControlledViews);
    }
    void PreTickReleased(EntityViewElementBase& releasedChild) override
    {
        releasedChild.AdvanceTickLifetime(_tickAdvanceType);
    }

private:
    const IWeaponBuilderData* _weaponBuilderData = nullptr;
    const IWeaponBuilderParameters* _weaponBuilderParameters = nullptr;
    TickAdvanceType _tickAdvanceType = TickAdvanceType::Normal;
    bool _isTrailActive = false;
    float _floatParameter = 0;
    Platform::Ref<EntityViewElementBase> _runtimeTransformsProvider;
};

} // namespace ZUB
