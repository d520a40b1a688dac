#pragma once

#include "platform/reactive/SharedList.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/framework/WidgetTransition.h"

#include <string>
#include <vector>

namespace Platform
{
class LocalizedText;
}

namespace ZUB
{

class IObservablePlayerInventory;
class IObservableTitleCatalog;
class Plate;

// A move set in a slot of a screen. In its WidgetChannel, the key is the item id.
struct LoadoutBasicStateSetInput
{
    SharedValue<ScreenInstance> model;
    SharedValue<Slot> parent;
    SharedValue<bool> shouldFadeOut;
};

// The cards that the player must own to use a move set. None if the catalogue doesn't list the move set.
std::vector<std::string> RequirementsOf(const IObservableTitleCatalog& catalog, const std::string& basicStateSet);

// A move set, and the cards that are still missing for it.
class LoadoutBasicStateSetPresenter : public ViewBase
{
public:
    static constexpr float k_unlockedHeight = 200;
    static constexpr float k_lockedHeight = 360;

    Platform::Ref<Plate> titleBackground;
    Platform::Ref<Platform::LocalizedText> name;
    Platform::Ref<Platform::SceneObject> menuRoot; // where the move set's menu opens
    Platform::Ref<Platform::SceneObject> menuButton;
    Platform::Ref<Platform::SceneObject> lockedMenuButton;
    Platform::Ref<Platform::SceneObject> requirementsRoot;
    std::string basicStateSetItemId;

    void Present(
        Propagator::NodeGroupComposer& composer, const std::string& itemId, const LoadoutBasicStateSetInput& input,
        Platform::Scope& resolver);

    // If the move set isn't available, leaves room on the right for this number of required cards.
    void SetAvailable(bool isAvailable, int cards);
    void BasicStateSetClicked();

private:
    void PresentRequirements(
        Propagator::NodeGroupComposer& composer, const LoadoutBasicStateSetInput& input, Platform::Scope& resolver);
};

LoadoutBasicStateSetPresenter& BuildLoadoutBasicStateSet(Platform::SceneObject& root);
inline constexpr Platform::Template<LoadoutBasicStateSetPresenter> k_loadoutBasicStateSet{
    "Move set", BuildLoadoutBasicStateSet};

} // namespace ZUB
