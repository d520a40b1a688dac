#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class Button;
class Image;
class LocalizedString;
class Text;
struct Sprite;
} // namespace Platform

namespace ZUB
{

struct DialogContent;

// The view of all dialogs: shows the top dialog screen's content, and publishes the player's answer.
class DialogPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::Text> title;
    Platform::Ref<Platform::Text> message;
    Platform::Ref<Platform::Button> accept;
    Platform::Ref<Platform::Button> reject;
    Platform::Ref<Platform::Button> cancel;
    Platform::Ref<Platform::Image> acceptImage; // icon of the price's currency
    Platform::Ref<Platform::SceneObject> loading;

protected:
    SharedValue<ViewTransition> ChooseTransition(Propagator::NodeGroupComposer&, const ShownScreens&) override
    {
        return Propagator::ConstantValue::Create(ViewTransition::Cover);
    }
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void Show(const DialogContent& content, const std::string& name);
    // Without a text, a loading indicator replaces the button.
    void ShowAccept(
        std::shared_ptr<Platform::LocalizedString> text, std::shared_ptr<const Platform::Sprite> picture = nullptr);
    void PresentPurchase(
        Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const std::string& messageEntry);
};

DialogPresenter& BuildDialog(Platform::SceneObject& root);
inline constexpr Platform::Template<DialogPresenter> k_dialog{"Dialog", BuildDialog};

// Shows a dialog without an exit transition, for scenes that the player's answer may unload.
inline SharedValue<bool> ShowBriefDialog(Propagator::NodeGroupComposer& composer, const ShownScreens& shown)
{
    Show<k_dialog>(composer, shown);
    return shown.shouldDispose;
}

} // namespace ZUB
