#pragma once

#include "platform/reactive/SharedList.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/framework/WidgetTransition.h"

#include <optional>
#include <string>
#include <vector>

namespace ZUB
{

struct LoadoutDeckInput
{
    SharedValue<ScreenInstance> model; // the screen whose models provide the player's deck
    SharedValue<Slot> parent;
    SharedValue<bool> shouldFadeOut;
    SharedValue<bool> shakeCards; // true while the player has to choose a card to replace
    SharedValue<std::optional<std::string>> selectedCardItemId;
};

// The player's deck: a row of slots, for which it requests the cards' widgets.
class LoadoutDeckPresenter : public Platform::Component
{
public:
    static constexpr float k_height = 894;
    static constexpr float k_width = 1000;

    std::vector<Slot> cardSlots;

    void Present(
        Propagator::NodeGroupComposer& composer, const LoadoutDeckInput& input,
        const std::shared_ptr<Platform::Scope>& resolver);
};

LoadoutDeckPresenter& BuildLoadoutDeck(Platform::SceneObject& root);
inline constexpr Platform::Template<LoadoutDeckPresenter> k_loadoutDeck{"Deck", BuildLoadoutDeck};

// Requests a widget for each card in a list, in the slot with the same index. Empty ids leave their slots empty.
void RequestCards(
    Propagator::NodeGroupComposer& composer, const PresentedScreen& screen,
    const SharedValue<Platform::SharedList<std::string>>& cards, std::function<Slot(std::size_t)> slotAt,
    const SharedValue<std::optional<std::string>>& selectedCardItemId, bool isInUse);

} // namespace ZUB
