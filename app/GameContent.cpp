#include "app/GameContent.h"

#include "battle/content/BattleContent.h"
#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/audio/SoundAssets.h"
#include "platform/pictures/PictureAssets.h"
#include "views/common/DialogContent.h"
#include "views/content/ViewContent.h"
#include "views/entities/EntityContent.h"
#include "views/main/common/CameraConfig.h"

namespace ZUB
{

void RegisterContent(Platform::Assets& assets)
{
    const auto open = [](const char* path, std::initializer_list<std::string_view> extensions) {
        return std::make_shared<const Platform::AssetFolder>(path, extensions);
    };
    Platform::RegisterPictures(assets, open("content/textures", {".png", ".jpg"}));
    Platform::RegisterSounds(assets, open("content/sounds", {".ogg"}));
    RegisterBattleContent(assets, OpenBattleContent());
    RegisterViewContent(assets);
    RegisterEntityContent(assets, OpenEntityContent());
    RegisterCameraConfigs(assets);
    RegisterDialogContent(assets);
}

} // namespace ZUB
