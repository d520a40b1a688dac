#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class Text;
}

namespace ZUB
{

// Shown when the sign-in identity that the player wants to link belongs to another account: compares the two accounts
// and lets the player choose one.
class LinkConflictDialogPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::Text> message;
    Platform::Ref<Platform::Text> firstOptionText;  // keep the current account, and move the identity to it
    Platform::Ref<Platform::Text> secondOptionText; // switch to the account that has the identity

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
