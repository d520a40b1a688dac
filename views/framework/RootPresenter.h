#pragma once

#include "platform/audio/AudioSource.h"
#include "platform/scene/Template.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/framework/PresenterExtension.h"

#include <memory>
#include <string>
#include <vector>

namespace ZUB
{

// Keeps one kind of avatar asset loaded until the composer's nodes are disposed. `address` is the URL of the avatar's
// model. Each kind needs a function of its own, such as KeepLoaded<IBattlerViewData>.
using KeepAvatar =
    void (*)(Propagator::NodeGroupComposer& composer, Platform::Scope& scope, const SharedValue<std::string>& address);
template <typename T>
void KeepLoaded(
    Propagator::NodeGroupComposer& composer, Platform::Scope& scope, const SharedValue<std::string>& address)
{
    composer.DisposableObjects().Add(scope.Resolve<IAssetLoaderDatabase<T>>()->RequestAsset(address));
}

// The root of all views: passes each part of the screen stack to the scene that shows it. Survives scene changes.
class RootPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::AudioSource> genericClickAudioSource;

    // Each row is for one scene. A dialog without a screen below it goes to the first row that can handle it.
    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
        std::vector<PresenterExtension> scenes, Platform::Scope& scope);
    // Keeps the player's avatar loaded as soon as the player is known.
    static void KeepAvatars(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
        const std::vector<KeepAvatar>& avatars, Platform::Scope& scope);
};

RootPresenter& BuildRootPresenter(Platform::SceneObject& root);
inline constexpr Platform::Template<RootPresenter> k_rootPresenter{"Root", BuildRootPresenter};

} // namespace ZUB
