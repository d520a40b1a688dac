#pragma once

#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

#include <array>
#include <memory>
#include <string>

namespace Platform
{
class CanvasGroup;
class Image;
class LocalizedString;
class LocalizedText;
class Scope;
class Text;
struct Sprite;
} // namespace Platform

namespace ZUB
{

class Plate;
class StanceBand;
struct StanceViewData;

struct CardInput
{
    SharedValue<std::string> cardId;
    SharedValue<bool> disabled; // may be null
};

// The face of a card. Parts without a value stay hidden.
class CardView : public Platform::Component
{
public:
    Platform::Ref<Platform::Image> cardImage;
    Platform::Ref<Platform::Image> blank; // shown while there is no cardImage
    Platform::Ref<Platform::LocalizedText> nameLocalizer;
    Platform::Ref<Plate> costPlate;
    Platform::Ref<Platform::Text> costField;
    Platform::Ref<Platform::Image> initialStanceSymbol;
    Platform::Ref<Platform::Image> finalStanceSymbol;
    Platform::Ref<StanceBand> stances;
    Platform::Ref<Platform::CanvasGroup> face; // contains the whole face
    std::array<Platform::Ref<Platform::Text>, 2> writing;

    void SetCardImage(std::shared_ptr<const Platform::Sprite> texture);
    void SetName(std::shared_ptr<Platform::LocalizedString> name);
    void SetCost(int cost);
    void SetInitialStance(const StanceViewData& stance);
    void SetFinalStance(const StanceViewData& stance);
    // Darkens a card that can't be played. Its name and cost stay readable.
    void SetDisabled(bool isDisabled);
};

// Shows the card with the given id, until the composer's node group is disposed.
class CardPresenter : public Platform::Component
{
public:
    Platform::Ref<CardView> view;

    void Present(Propagator::NodeGroupComposer& composer, const CardInput& input, Platform::Scope& resolver);
};

// Designed at 300 x 420, and scaled to fit any rectangle.
CardPresenter& BuildCard(Platform::SceneObject& root);
inline constexpr Platform::Template<CardPresenter> k_card{"Card", BuildCard};

} // namespace ZUB
