#pragma once

#include "platform/scene/Template.h"
#include "views/main/loadout/PopupMenu.h"

#include <string>

namespace ZUB
{

enum class BasicStateSetMenuViewState
{
    InUse,
    Available,
    Locked
};

// The menu of actions for a move set.
class BasicStateSetMenuPresenter : public PopupMenuPresenter
{
public:
    Platform::Ref<Platform::SceneObject> useButton;
    Platform::Ref<Platform::SceneObject> removeButton;
    std::string basicStateSetItemId;

    void SetState(BasicStateSetMenuViewState state);
    void UseButtonClicked();
    void RemoveButtonClicked();

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

BasicStateSetMenuPresenter& BuildBasicStateSetMenu(Platform::SceneObject& root);
inline constexpr Platform::Template<BasicStateSetMenuPresenter> k_basicStateSetMenu{
    "Move set menu", BuildBasicStateSetMenu};

} // namespace ZUB
