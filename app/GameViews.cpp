#include "app/GameViews.h"

#include "app/DesktopSharing.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Renderer.h"
#include "platform/stage/Stage.h"
#include "player/settings/AudioConfig.h"
#include "player/settings/QualityConfig.h"
#include "views/avatars/ReadyPlayerMeDatabases.h"
#include "views/battle/scene/BattleScene.h"
#include "views/battle/scene/PreBattleScene.h"
#include "views/common/DialogContent.h"
#include "views/common/SplashScene.h"
#include "views/content/AvatarRenderData.h"
#include "views/content/ViewContent.h"
#include "views/device/DeviceSheets.h"
#include "views/entities/EntityContent.h"
#include "views/entities/IElementData.h"
#include "views/framework/AppView.h"
#include "views/main/common/CameraConfig.h"
#include "views/main/MainScene.h"
#include "views/variables/VariableGroups.h"

namespace ZUB
{
namespace
{

class GraphicsDevice final : public IGraphicsDevice
{
public:
    int MemoryMegabytes() const override { return Platform::Renderer::Current().MemoryMegabytes(); }
    // Without a graphics card, post-processing replaces multisampling, because four samples per pixel would take
    // twice as long.
    void SetSamples(int samples) override
    {
        auto& renderer = Platform::Renderer::Current();
        renderer.SetEdgeSmoothing(!renderer.HasGraphicsCard() && samples <= 4);
        renderer.SetSamples(samples);
    }
    // False without a graphics card, because upscaling would take longer than the lower resolution saves.
    bool HasRenderScale() const override { return Platform::Renderer::Current().HasGraphicsCard(); }
    void SetRenderScale(float scale) override
    {
        Platform::Renderer::Current().SetRenderScale(HasRenderScale() ? scale : 1);
    }
    void SetShadows(const Shadows& shadows) override
    {
        using enum Platform::Shadows;
        constexpr int k_fineMap = 4096;
        Platform::Stage::Current().SetShadows(
            !shadows.areOn         ? Off
            : !shadows.areSoft     ? (shadows.mapSize < k_fineMap ? Short : Long)
            : shadows.cascades > 1 ? Softest
                                   : Soft);
    }
};

} // namespace

std::span<const Platform::SceneTemplate> GameScenes()
{
    static const auto& s_scenes = *new std::vector<Platform::SceneTemplate>([] {
        std::vector scenes{k_splashScene, k_mainScene, k_preBattleScene};
        scenes.insert(scenes.end(), std::begin(k_battleScenes), std::end(k_battleScenes));
        return scenes;
    }());
    return s_scenes;
}

ViewSettings GameViews()
{
    return {
        .scenes = {SplashExtension(), MainExtension(), PreBattleExtension(), BattleExtension()},
        .registrations =
            {RegisterAssetLoaders, RegisterDialogLoader, RegisterEntityLoaders, RegisterCameraConfigLoader},
        .avatars = {KeepLoaded<IBattlerViewData>, KeepLoaded<AvatarRenderData>, KeepLoaded<LoadingAvatarRenderData>},
        .keepContent = KeepMenuLoaded,
    };
}

void RegisterGameViews(Platform::ScopeBuilder& builder)
{
    builder.Register<GraphicsDevice>().As<IGraphicsDevice>();
    builder.Register<DeviceSheets>().As<IDeviceSheets>();
    builder.Register<DesktopSharing>().As<ISharing>();
    RegisterVariableGroups();
    ViewSettings settings = GameViews();
    settings.registrations.push_back(RegisterAvatarLoaders); // loads the avatar service's models, too
    RegisterViews(builder, std::move(settings));
}

} // namespace ZUB
