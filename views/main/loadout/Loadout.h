#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/widgets/Plate.h"

#include <array>

namespace ZUB
{

enum class LoadoutTabType
{
    Card,
    Move,
    Count
};

// The part of the menu where players manage their cards and move sets. Hosts several screens, and the widgets that
// these screens share: the deck, for example, is the same object on all of them.
class LoadoutPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> contentContainer; // parent of the screens
    std::array<Platform::Ref<Plate>, static_cast<std::size_t>(LoadoutTabType::Count)> buttons;

    void SetSelectedButton(LoadoutTabType selected);

protected:
    void OnStart() override;
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void PresentTabs(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
};

LoadoutPresenter& BuildLoadout(Platform::SceneObject& root);
inline constexpr Platform::Template<LoadoutPresenter> k_loadout{"Collection", BuildLoadout};

// The keys of all screens that LoadoutPresenter shows.
std::vector<Platform::TypeId> LoadoutKeys();

} // namespace ZUB
