#include "views/main/common/FighterAboveList.h"

#include "framework/screens/BattlerCameraModel.h"
#include "metagame/IPlayerData.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/MetagameBattler.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void PresentFighterAboveList(
    NodeGroupComposer& composer, const PresentedScreen& screen, const Area& area, std::string animationId)
{
    const auto player = screen.Model<IObservablePlayerData>(composer);
    const auto avatar = OrNoId(ExtractToValue(
        player, composer, [](const auto& current) { return current ? current->ReadyPlayerMeUrl() : nullptr; }));
    screen.Request(composer, MetagameBattlerInput{avatar, ConstantValue::Create(std::move(animationId))});

    const auto camera = screen.Model<IObservableBattlerCameraModel>(composer);
    const auto yaw =
        ExtractToValue(camera, composer, [](const auto& current) { return current ? current->Yaw() : nullptr; });
    screen.Request(
        composer, BattlerCameraInput{
                      ConstantValue::Create(std::string("ListCamera")), ConstantValue::Create(Vector2{0, -0.28F}), yaw,
                      ConstantValue::Create(0.0F), ConstantValue::Create(&area)});
}

} // namespace ZUB
