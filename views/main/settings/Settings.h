#pragma once

#include "framework/messaging/MenuMessages.h"
#include "platform/scene/Template.h"
#include "player/accounts/AuthConfig.h"
#include "views/framework/ScreenPresenter.h"

#include <memory>
#include <string>
#include <vector>

namespace Platform
{
class Image;
class Text;
class TextField;
struct Sprite;
} // namespace Platform

namespace ZUB
{

class DebugMenu;

// The settings screen: the player's name and linked accounts, and buttons for all settings.
class SettingsPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::Image> avatarRenderImage; // shows a placeholder until the portrait is loaded
    Platform::Ref<Platform::Text> playerName;
    Platform::Ref<Platform::TextField> newName;
    Platform::Ref<Platform::Text> version;
    Platform::Ref<DebugMenu> debugMenu;
    // An identity provider that the player can link.
    struct IdProvider
    {
        ZUB::AuthType authType;
        Platform::Ref<Platform::SceneObject> loginRoot;
        Platform::Ref<Platform::SceneObject> loggedInRoot;
    };
    std::vector<IdProvider> idProviders;
    std::vector<Platform::Ref<Platform::SceneObject>> rows; // these slide in one after the other

    void ChangeNameButtonClicked();
    void VersionTextClicked() { Publish(OpenDebugMessage{}); } // no click sound, because it's a hidden button

protected:
    void OnCreate() override;
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void PresentPlayer(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
    void PresentDebugMenu(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);

    std::shared_ptr<const Platform::Sprite> _fallbackAvatarTexture;
};

SettingsPresenter& BuildSettings(Platform::SceneObject& root);
inline constexpr Platform::Template<SettingsPresenter> k_settings{"Settings", BuildSettings};

} // namespace ZUB
