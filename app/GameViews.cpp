#include "app/GameViews.h"

#include "app/settings/QualityConfig.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Renderer.h"
#include "views/common/DialogContent.h"
#include "views/common/SplashScene.h"
#include "views/content/ViewContent.h"
#include "views/framework/AppView.h"

namespace ZUB
{
namespace
{

class GraphicsDevice final : public IGraphicsDevice
{
public:
    int MemoryMegabytes() const override { return 0; } // OpenGL doesn't tell
    void SetSamples(int samples) override { Platform::Renderer::Current().SetSamples(samples); }
    void SetRenderScale(float scale) override { Platform::Renderer::Current().SetRenderScale(scale); }
    void SetShadows(const Shadows&) override {} // the stage has none yet
};

} // namespace

std::span<const Platform::SceneTemplate> GameScenes()
{
    static constexpr Platform::SceneTemplate k_scenes[] = {k_splashScene};
    return k_scenes;
}

void RegisterGameViews(Platform::ScopeBuilder& builder)
{
    builder.Register<GraphicsDevice>().As<IGraphicsDevice>();
    RegisterViews(
        builder, {.scenes = {SplashExtension()}, .registrations = {RegisterAssetLoaders, RegisterDialogLoader}});
}

} // namespace ZUB
