#pragma once

#include "framework/messaging/MenuMessages.h"
#include "platform/scene/Template.h"
#include "player/accounts/AuthConfig.h"
#include "views/framework/ScreenPresenter.h"

#include <memory>
#include <string>
#include <string_view>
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

// Who one is, and the way to all that can be set.
class SettingsPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::Image> avatarRenderImage; // shows a stranger until the portrait is there
    Platform::Ref<Platform::Text> playerName;
    Platform::Ref<Platform::TextField> newName;
    Platform::Ref<Platform::Text> version;
    Platform::Ref<DebugMenu> debugMenu;
    // By whom the player can be known, too.
    struct IdProvider
    {
        ZUB::AuthType authType;
        Platform::Ref<Platform::SceneObject> loginRoot;
        Platform::Ref<Platform::SceneObject> loggedInRoot;
    };
    std::vector<IdProvider> idProviders;
    std::vector<Platform::Ref<Platform::SceneObject>> rows; // what comes in one after the other

    void ChangeNameButtonClicked();
    void VersionTextClicked() { Publish(OpenDebugMessage{}); } // without a sound: it is no button to most

protected:
    void OnCreate() override;
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void PresentPlayer(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
    void PresentDebugMenu(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);

    std::shared_ptr<const Platform::Sprite> _fallbackAvatarTexture;
};

// The version, and for all but releases the build. The manifest is what the build machine leaves: JSON, or nothing.
std::string VersionText(std::string_view version, std::string_view manifest);

SettingsPresenter& BuildSettings(Platform::SceneObject& root);
inline constexpr Platform::Template<SettingsPresenter> k_settings{"Settings", BuildSettings};

} // namespace ZUB
