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

// Where players look after their cards and move sets. Hosts a screen for each of that, and what these share: the deck
// and the cards are the same objects wherever they are seen.
class LoadoutPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> contentContainer; // of the screens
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

// The screens that it shows.
std::vector<Platform::TypeId> LoadoutKeys();

} // namespace ZUB
