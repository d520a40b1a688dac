#include "tools/gallery/Cards.h"

#include "propagator/ConstantValue.h"
#include "tools/gallery/Showcase.h"
#include "views/elements/Card.h"

namespace Gallery
{

using namespace Platform;
using Propagator::ConstantValue::Create;

SceneObject& AddCard(SceneObject& parent, const Place& place, std::string cardId, bool isDisabled)
{
    SceneObject& object = parent.AddChild(cardId, place);
    ZUB::CardPresenter& card = Instantiate(ZUB::k_card, object);
    Showcase& showcase = ShowcaseOf(parent);
    showcase.Show(object, [&](auto& composer) {
        card.Present(composer, {Create(std::move(cardId)), Create(isDisabled)}, *showcase.Views());
    });
    return object;
}

} // namespace Gallery
