#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

#include <vector>

namespace Platform
{
class ScrollView;
}

namespace ZUB
{

// The player's move set, and below it all others. Locked move sets are taller, because they show the missing cards.
class StyleInventoryPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::ScrollView> scrollView;
    Platform::Ref<Platform::SceneObject> styleRoot;
    std::vector<Platform::Ref<Platform::SceneObject>> basicStateSetSlots;

    void CreateBasicStateSetSlots(const std::vector<bool>& unlocked);

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

StyleInventoryPresenter& BuildStyleInventory(Platform::SceneObject& root);
inline constexpr Platform::Template<StyleInventoryPresenter> k_styleInventory{"Style inventory", BuildStyleInventory};

} // namespace ZUB
