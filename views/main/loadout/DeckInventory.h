#pragma once

#include "platform/reactive/ReactiveProperty.h"
#include "platform/reactive/SharedList.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class ScrollView;
}

namespace ZUB
{

// The player's deck, and below it all other cards: first those that he owns.
class DeckInventoryPresenter : public ScreenPresenter
{
public:
    static constexpr int k_columnsCount = 4;

    Platform::Ref<Platform::ScrollView> scrollView;
    Platform::Ref<Platform::SceneObject> deckRoot;
    Platform::Ref<Platform::SceneObject> content; // parent of the card slots
    Platform::Ref<Platform::SceneObject> deckMenuButton;
    std::vector<Platform::Ref<Platform::SceneObject>> cardSlots;

    void CreateCardSlots(int count);
    void DeckMenuClicked();

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
    void OnUpdate() override;

private:
    void RememberScroll(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);

    std::shared_ptr<Platform::ReactiveProperty<std::size_t>> _cardsLimit; // how many cards to show; grows each frame
};

DeckInventoryPresenter& BuildDeckInventory(Platform::SceneObject& root);
inline constexpr Platform::Template<DeckInventoryPresenter> k_deckInventory{"Deck inventory", BuildDeckInventory};

} // namespace ZUB
