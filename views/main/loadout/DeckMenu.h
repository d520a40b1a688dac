#pragma once

#include "platform/scene/Template.h"
#include "views/main/loadout/PopupMenu.h"

namespace ZUB
{

// The menu of actions for the whole deck.
class DeckMenuPresenter : public PopupMenuPresenter
{
protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

DeckMenuPresenter& BuildDeckMenu(Platform::SceneObject& root);
inline constexpr Platform::Template<DeckMenuPresenter> k_deckMenu{"Deck menu", BuildDeckMenu};

} // namespace ZUB
