#include "views/main/common/CameraConfig.h"

#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/base/JsonReader.h"
#include "platform/container/ScopeBuilder.h"
#include "views/content/AssetLoaderDatabase.h"

namespace ZUB
{

using namespace Platform;

static void Read(JsonReader& json, CameraConfig& config)
{
    json.Field("basePitch", config.basePitch, Between{-60.0F, 60.0F});
    json.Field("baseYaw", config.baseYaw, Between{0.0F, 360.0F});
    json.Field("distance", config.distance, Between{0.5F, 100.0F});
    json.Field("fieldOfView", config.fieldOfView, Between{1.0F, 150.0F});
    json.Field("height", config.height, Between{0.0F, 3.0F});
}

void RegisterCameraConfigs(Assets& assets, const std::string& folder)
{
    assets.Register<CameraConfig>(
        std::make_shared<const AssetFolder>(folder, std::initializer_list<std::string_view>{".json"}),
        [](const std::string& path) { return std::make_shared<CameraConfig>(ReadJsonFile<CameraConfig>(path)); });
}

void RegisterCameraConfigLoader(ScopeBuilder& builder)
{
    builder.Register<AssetLoaderDatabase<CameraConfig>>()
        .As<IAssetLoaderDatabase<CameraConfig>, IAssetLoaderCreator<CameraConfig>>();
}

} // namespace ZUB
