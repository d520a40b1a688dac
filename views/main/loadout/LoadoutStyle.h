#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/framework/WidgetTransition.h"

namespace ZUB
{

struct LoadoutStyleInput
{
    SharedValue<ScreenInstance> model; // whose player's move set it is
    SharedValue<Slot> parent;
    SharedValue<bool> shouldFadeOut;
    SharedValue<bool> shakeBasicStateSets; // it is to make room
};

// How the player fights: the place of his move set, and a second one that nobody can use yet.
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
