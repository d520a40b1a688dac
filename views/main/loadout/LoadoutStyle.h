#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/framework/WidgetTransition.h"

namespace ZUB
{

struct LoadoutStyleInput
{
    SharedValue<ScreenInstance> model; // the screen whose models provide the player's move set
    SharedValue<Slot> parent;
    SharedValue<bool> shouldFadeOut;
    SharedValue<bool> shakeBasicStateSets; // true while the move set is about to be replaced
};

// The player's fighting style: a slot for the move set, and a second one that can't be used yet.
class LoadoutStylePresenter : public ViewBase
{
public:
    static constexpr float k_height = 500;

    Platform::Ref<Platform::SceneObject> basicStateSetSlot;
    Platform::Ref<Platform::SceneObject> secondaryBasicStateSetSlot;

    void Present(
        Propagator::NodeGroupComposer& composer, const LoadoutStyleInput& input,
        const std::shared_ptr<Platform::Scope>& resolver);
};

LoadoutStylePresenter& BuildLoadoutStyle(Platform::SceneObject& root);
inline constexpr Platform::Template<LoadoutStylePresenter> k_loadoutStyle{"Style", BuildLoadoutStyle};

} // namespace ZUB
