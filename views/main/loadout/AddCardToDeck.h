#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace ZUB
{

// The screen on which the player chooses the card of his full deck that a new card replaces.
class AddCardToDeckPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> deckRoot;
    Platform::Ref<Platform::SceneObject> cardToAddRoot;

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

AddCardToDeckPresenter& BuildAddCardToDeck(Platform::SceneObject& root);
inline constexpr Platform::Template<AddCardToDeckPresenter> k_addCardToDeck{"Add card", BuildAddCardToDeck};

} // namespace ZUB
