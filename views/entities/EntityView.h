#pragma once

#include "views/entities/BlowWeight.h"
#include "views/entities/CompositeRollbackViewBase.h"
#include "views/entities/EntityViewElementBase.h"
#include "views/entities/IElementData.h"

#include <memory>

namespace ZUB
{

class PreloadTemplates;
class WeaponBuilderData;

// The view of one entity: a battler, a projectile, a hit. Its recipe (IPoseBuilderData) decides what is shown on each
// tick, depending on the entity's state (IPoseBuilderParameters).
class EntityView final : public CompositeRollbackViewBase<EntityViewElementBase, std::string>,
                         public IControllableView,
                         public ITickLifetimeView
{
public:
    // The entity's state on this tick, for its recipe.
    class IPoseBuilderParameters : public IElementDataOverrides
    {
    public:
        // The recipe's current tick, from 0 on, and the fraction of a tick to add to the time of its clips.
        virtual int Frame() const = 0;
        virtual float PartialFrame() const = 0;
        // The pose is relative to the entity view.
        virtual Platform::Pose GetPositionAndDirection(PoseSource poseSource) const = 0;
        virtual int GetIndex(PoseSource poseSource) const = 0; // the battler's index
        virtual int GetLayer(PoseSource poseSource) const = 0;
        // The weight of this hit or, for a battler, of the last hit on him.
        virtual BlowWeight Weight() const { return BlowWeight::Light; }
        virtual bool IsFromAfar() const { return false; } // whether the hit that Weight describes came from afar
        virtual std::uint32_t Seed() const { return 0; }  // for random choices on this tick
        virtual bool HasStruck() const { return false; }  // whether a projectile has hit its target
        // Whether the battler's inputs may arrive late, because he isn't the local player's.
        virtual bool MayBeLate() const { return false; }
        // The battler's own weapon, carried throughout the battle. Null for bare hands.
        virtual const WeaponBuilderData* OwnWeapon() const { return nullptr; }
    };

    // A recipe: which elements there are on each tick, where, and how they look. It's deterministic.
    class IPoseBuilderData
    {
    public:
        virtual ~IPoseBuilderData() = default;

        virtual int Duration() const = 0; // in ticks; 0 for no end
        virtual bool IsLooping() const = 0;
        // How much of the new pose a body takes on in this tick, from 0 to 1.
        virtual float GetBlendingWeight(const IPoseBuilderParameters& parameters) const = 0;
        // Appends every element that exists on this tick.
        virtual void TickSteps(
            EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
            std::vector<EntityViewElementBase*>& outputControlledViews) const = 0;
        // Adds every element that the recipe may show.
        virtual void GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const = 0;
        // Only set in a stance's recipe: the weapon and the victory pose of fighters with this stance.
        virtual const WeaponBuilderData* Weapon() const { return nullptr; }
        virtual const IPoseBuilderData* Victory() const { return nullptr; }

        int GetWrappedFrame(const IPoseBuilderParameters& parameters) const
        {
            const int frame = parameters.Frame();
            return IsLooping() && Duration() >= 1 ? frame % Duration() : frame;
        }
        // The clip's time in seconds, if the clip begins `offset` ticks after the recipe.
        float GetAnimationTime(const IPoseBuilderParameters& parameters, int offset) const
        {
            return (parameters.PartialFrame() + static_cast<float>(GetWrappedFrame(parameters) - offset)) *
                   k_frameDuration;
        }
    };

    void SetPoseBuilderData(std::shared_ptr<const IPoseBuilderData> data) { _poseBuilderData = std::move(data); }
    void SetPoseBuilderParameters(std::unique_ptr<const IPoseBuilderParameters> parameters)
    {
        _poseBuilderParameters = std::move(parameters);
    }

    // Released elements advance in the same way, unless OverrideReleasedTickAdvanceType is called afterwards.
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override
    {
        _tickAdvanceType = tickAdvanceType;
        _releasedTickAdvanceType = tickAdvanceType;
    }
    void OverrideReleasedTickAdvanceType(TickAdvanceType tickAdvanceType)
    {
        _releasedTickAdvanceType = tickAdvanceType;
    }
    // Removes the recipe, so that the next tick releases all elements.
    void ReleaseControl() override { _poseBuilderData = nullptr; }

    // Called by the steps of the recipe, from TickSteps.
    const IPoseBuilderData& GetPoseBuilderData() const { return *_poseBuilderData; }
    const IPoseBuilderParameters& GetPoseBuilderParameters() const { return *_poseBuilderParameters; }
    TickAdvanceType GetTickAdvanceType() const { return _tickAdvanceType; }

protected:
    void TickAllControlled(
        TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
        std::vector<EntityViewElementBase*>& outputControlledViews) override
    {
        // Keeps the recipe alive, because a step may destroy the last view that uses it.
        if (const auto data = _poseBuilderData)
            data->TickSteps(*this, tickInfo, tickCallbackRegister, outputControlledViews);
    }
    void PreTickReleased(EntityViewElementBase& releasedChild, TickInfo, TickCallbackRegister&) override
    {
        releasedChild.AdvanceTickLifetime(_releasedTickAdvanceType);
    }

private:
    std::shared_ptr<const IPoseBuilderData> _poseBuilderData;
    std::unique_ptr<const IPoseBuilderParameters> _poseBuilderParameters;
    TickAdvanceType _tickAdvanceType = TickAdvanceType::Normal;
    TickAdvanceType _releasedTickAdvanceType = TickAdvanceType::Normal;
};

} // namespace ZUB
