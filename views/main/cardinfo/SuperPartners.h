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

// Which cards a card makes a super with: those that end in the stance that it starts in go before it, those that start
// in the one that it ends in go after it. The card that is dragged goes before the one that it is dropped on.
class SuperPartnersPresenter : public Platform::Component
{
public:
    static constexpr float k_height = 290;

    struct Side
    {
        Platform::Ref<Platform::Image> symbol;
        Platform::Ref<Platform::LocalizedText> text;
        Platform::Ref<Platform::SceneObject> row;
        std::vector<Platform::Ref<Platform::Image>> cards; // their pictures, in the row
    };
    std::array<Side, 2> sides; // before it, after it

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& cardId,
        const SharedValue<std::shared_ptr<IObservableTitleCatalog>>& catalog,
        const std::shared_ptr<Platform::Scope>& resolver);
};

SuperPartnersPresenter& BuildSuperPartners(Platform::SceneObject& root);
inline constexpr Platform::Template<SuperPartnersPresenter> k_superPartners{"Partners", BuildSuperPartners};

} // namespace ZUB
