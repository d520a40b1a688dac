#pragma once

#include "platform/audio/AudioSource.h"
#include "platform/scene/Template.h"
#include "views/framework/PresenterExtension.h"

#include <memory>
#include <vector>

namespace ZUB
{

// The top of all views: gives each part of the screen stack to the scene that shows it. Survives the scenes.
class RootPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::AudioSource> genericClickAudioSource;

    // Each row shows a scene. A dialog that lies on no other screen goes to the first row that takes it.
    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
        std::vector<PresenterExtension> scenes, Platform::Scope& scope);
};

RootPresenter& BuildRootPresenter(Platform::SceneObject& root);
inline constexpr Platform::Template<RootPresenter> k_rootPresenter{"Root", BuildRootPresenter};

} // namespace ZUB
