#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace ZUB
{

// The screen on which the player confirms which move set is replaced by another one.
class AddBasicStateSetToStylePresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> styleRoot;
    Platform::Ref<Platform::SceneObject> basicStateSetToAddRoot;

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

AddBasicStateSetToStylePresenter& BuildAddBasicStateSetToStyle(Platform::SceneObject& root);
inline constexpr Platform::Template<AddBasicStateSetToStylePresenter> k_addBasicStateSetToStyle{
    "Add move set", BuildAddBasicStateSetToStyle};

} // namespace ZUB
