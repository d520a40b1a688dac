#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class Text;
}

namespace ZUB
{

// An identity that the player wants to link belongs to another account: sets the two side by side.
class LinkConflictDialogPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::Text> message;
    Platform::Ref<Platform::Text> firstOptionText;  // to stay, and take the identity over
    Platform::Ref<Platform::Text> secondOptionText; // to become the other one

protected:
    SharedValue<ViewTransition> ChooseTransition(Propagator::NodeGroupComposer&, const ShownScreens&) override
    {
        return Propagator::ConstantValue::Create(ViewTransition::Cover);
    }
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

LinkConflictDialogPresenter& BuildLinkConflictDialog(Platform::SceneObject& root);
inline constexpr Platform::Template<LinkConflictDialogPresenter> k_linkConflictDialog{
    "Link conflict dialog", BuildLinkConflictDialog};

} // namespace ZUB
