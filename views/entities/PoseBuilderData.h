#pragma once

#include "battle/content/ContentData.h"
#include "views/entities/EntityView.h"

#include <memory>
#include <vector>

namespace ZUB
{

// One element in a recipe, the timeline of what an entity shows. Steps have no state: the tick decides what is shown.
class PoseBuilderStepBase
{
public:
    virtual ~PoseBuilderStepBase() = default;

    // Null if the element doesn't exist on this tick.
    virtual EntityViewElementBase*
    Tick(EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) const = 0;
    virtual void GetPreloadAssets(PreloadTemplates& /*registerPreloadTemplate*/) const {}

    virtual void Read(Platform::JsonReader& json, const ContentLinks& content) = 0;
};

// The authored recipe for a state, a projectile state, a hit, or a pose in the menu. It has the same id as what it
// shows.
class PoseBuilderData final : public ContentData, public EntityView::IPoseBuilderData
{
public:
    // A recipe that this one extends: its steps come first, and it decides length, looping and blending.
    const PoseBuilderData* variantOf = nullptr;
    int duration = 0; // ticks; 0 for no end
    bool isLooping = false;
    int blendingTicks = 0; // ticks of blending from the previous recipe's pose
    std::vector<std::unique_ptr<PoseBuilderStepBase>> steps;
    const WeaponBuilderData* weapon = nullptr; // weapon and victory are only set for stances
    const PoseBuilderData* victory = nullptr;

    int Duration() const override { return Base().duration; }
    bool IsLooping() const override { return Base().isLooping; }
    float GetBlendingWeight(const EntityView::IPoseBuilderParameters& parameters) const override;
    void TickSteps(
        EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
        std::vector<EntityViewElementBase*>& outputControlledViews) const override;
    void GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const override;
    const WeaponBuilderData* Weapon() const override { return weapon; }
    const IPoseBuilderData* Victory() const override { return victory; }

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;

private:
    const PoseBuilderData& Base() const { return variantOf ? variantOf->Base() : *this; }
};

} // namespace ZUB
