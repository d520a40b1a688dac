#include "views/entities/EntityContent.h"

#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/base/File.h"
#include "platform/container/ScopeBuilder.h"
#include "views/content/AvatarDatabase.h"
#include "views/entities/ElementDataAssets.h"
#include "views/entities/Hero.h"
#include "views/entities/PoseBuilderData.h"
#include "views/entities/WeaponBuilderData.h"

#include <filesystem>

namespace ZUB
{

std::span<const ContentClass> EntityContentClasses()
{
    static constexpr ContentClass k_classes[] = {
        {"PoseBuilderData", MakeContent<PoseBuilderData>},
        {"WeaponBuilderData", MakeContent<WeaponBuilderData>},
        {"EntityViewElementDataAsset", MakeContent<EntityViewElementDataAsset>},
        {"BattlerViewDataAsset", MakeContent<BattlerViewDataAsset>},
        {"VirtualCameraEntityViewElementDataAsset", MakeContent<VirtualCameraEntityViewElementDataAsset>},
        {"WeaponEntityViewElementDataAsset", MakeContent<WeaponEntityViewElementDataAsset>},
        {"Hero", MakeContent<Hero>},
    };
    return k_classes;
}

std::shared_ptr<const Platform::AssetFolder> OpenEntityContent(const std::string& path)
{
    return std::make_shared<Platform::AssetFolder>(path, std::initializer_list<std::string_view>{".json"});
}

void RegisterEntityContent(Platform::Assets& assets, const std::shared_ptr<const Platform::AssetFolder>& folder)
{
    assets.Register<EntityView::IPoseBuilderData>(folder, [folder](const std::string& path) {
        return LoadContent<PoseBuilderData>(*folder, EntityContentClasses(), std::filesystem::path(path).stem());
    });
    const auto figures = std::make_shared<const Platform::AssetFolder>(
        "content/figures", std::initializer_list<std::string_view>{".glb"});
    assets.Register<IBattlerViewData>(figures, [](const std::string& path) {
        return std::make_shared<BattlerViewData>(
            std::filesystem::path(path).stem(), Platform::FigureModel::FromGlb(Platform::ReadFile(path), path));
    });
}

void RegisterEntityLoaders(Platform::ScopeBuilder& builder)
{
    using Recipe = EntityView::IPoseBuilderData;
    builder.Register<AssetLoaderDatabase<Recipe>>().As<IAssetLoaderCreator<Recipe>, IAssetLoaderDatabase<Recipe>>();
    builder.Register<AvatarDatabase<IBattlerViewData>>()
        .As<IAssetLoaderCreator<IBattlerViewData>, IAssetLoaderDatabase<IBattlerViewData>>();
}

} // namespace ZUB
