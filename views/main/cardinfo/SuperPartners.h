#pragma once

#include "platform/scene/Template.h"
#include "propagator/SharedValue.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace Platform
{
class Image;
class LocalizedText;
class Scope;
} // namespace Platform
namespace Propagator
{
class NodeGroupComposer;
}

namespace ZUB
{

class IObservableTitleCatalog;

// Shows the cards with which a card can form a super. Cards that end in its initial stance are played before it; cards
// that start in its final stance are played after it. In battle, the card that is dragged is played before the one that
// it is dropped on.
class SuperPartnersPresenter : public Platform::Component
{
public:
    static constexpr float k_height = 290;

    struct Side
    {
        Platform::Ref<Platform::Image> symbol;
        Platform::Ref<Platform::LocalizedText> text;
        Platform::Ref<Platform::SceneObject> row;
        std::vector<Platform::Ref<Platform::Image>> cards; // pictures of the cards, in the row
    };
    std::array<Side, 2> sides; // cards played before this one, and after it

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& cardId,
        const SharedValue<std::shared_ptr<IObservableTitleCatalog>>& catalog,
        const std::shared_ptr<Platform::Scope>& resolver);
};

SuperPartnersPresenter& BuildSuperPartners(Platform::SceneObject& root);
inline constexpr Platform::Template<SuperPartnersPresenter> k_superPartners{"Partners", BuildSuperPartners};

} // namespace ZUB
