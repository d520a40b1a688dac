#include "views/entities/PoseBuilderData.h"

#include "battle/content/ContentFields.h"
#include "battle/content/ContentLinks.h"
#include "views/entities/PoseBuilderSteps.h"
#include "views/entities/WeaponBuilderData.h"

#include <algorithm>

namespace ZUB
{
namespace
{

struct StepClass
{
    std::string_view name;
    std::unique_ptr<PoseBuilderStepBase> (*make)();
};

template <typename T>
std::unique_ptr<PoseBuilderStepBase> Make()
{
    return std::make_unique<T>();
}

constexpr StepClass k_stepClasses[] = {
    {"BattlerStep", Make<BattlerStep>},
    {"StaticElementStep", Make<StaticElementStep>},
    {"AnimatedElementStep", Make<AnimatedElementStep>},
    {"WeaponStep", Make<WeaponStep>},
    {"OwnWeaponStep", Make<OwnWeaponStep>},
    {"VirtualCameraAttachmentStep", Make<VirtualCameraAttachmentStep>},
};

} // namespace

float PoseBuilderData::GetBlendingWeight(const EntityView::IPoseBuilderParameters& parameters) const
{
    const int ticks = Base().blendingTicks;
    return ticks <= 0 ? 1 : std::clamp(static_cast<float>(parameters.Frame()) / static_cast<float>(ticks), 0.0F, 1.0F);
}

void PoseBuilderData::TickSteps(
    EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
    std::vector<EntityViewElementBase*>& outputControlledViews) const
{
    if (variantOf)
        variantOf->TickSteps(entityView, tickInfo, tickCallbackRegister, outputControlledViews);
    for (const auto& step : steps)
        if (EntityViewElementBase* element = step->Tick(entityView, tickInfo, tickCallbackRegister))
            outputControlledViews.push_back(element);
}

void PoseBuilderData::GetPreloadAssets(PreloadTemplates& registerPreloadTemplate) const
{
    if (variantOf)
        variantOf->GetPreloadAssets(registerPreloadTemplate);
    for (const auto& step : steps)
        step->GetPreloadAssets(registerPreloadTemplate);
    if (weapon)
        weapon->GetPreloadAssets(registerPreloadTemplate);
    if (victory)
        victory->GetPreloadAssets(registerPreloadTemplate);
}

void PoseBuilderData::Read(Platform::JsonReader& json, const ContentLinks& content)
{
    json.Field("variantOf", variantOf, content);
    json.Field("duration", duration, k_ticks);
    json.Field("isLooping", isLooping);
    json.Field("blendingTicks", blendingTicks, k_ticks);
    json.Field("weapon", weapon, content);
    json.Field("victory", victory, content);
    json.Field("steps", steps, [&](Platform::JsonReader& element, std::unique_ptr<PoseBuilderStepBase>& step) {
        std::string name;
        element.Required("class", name);
        const auto found = std::ranges::find(k_stepClasses, name, &StepClass::name);
        if (found == std::ranges::end(k_stepClasses))
            element.Fail(Platform::Format("there is no step of class \"{0}\"", name));
        step = found->make();
        step->Read(element, content);
    });
}

} // namespace ZUB
