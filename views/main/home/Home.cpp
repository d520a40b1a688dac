#include "views/main/home/Home.h"

#include "framework/messaging/MenuMessages.h"
#include "framework/screens/BattlerCameraModel.h"
#include "metagame/IPlayerData.h"
#include "platform/audio/AudioClip.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/IElementData.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/CameraDragger.h"
#include "views/main/common/MetagameBattler.h"
#include "views/main/common/OneShotSound.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void HomePresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    RequestFighter(composer, screen);

    const auto fightSound = screen.scope->Resolve<IAssetLoaderCreator<AudioClip>>()->LoadAsset(
        composer, ConstantValue::Create(std::string("Gong")));
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (view)
                view->_fightSound = fightSound->GetSilently();
        },
        fightSound);
}

void HomePresenter::RequestFighter(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto player = screen.Model<IObservablePlayerData>(composer);
    const auto avatar = OrNoId(ExtractToValue(
        player, composer, [](const auto& current) { return current ? current->ReadyPlayerMeUrl() : nullptr; }));
    const auto battler = screen.scope->Resolve<IAssetLoaderCreator<IBattlerViewData>>()->LoadAsset(composer, avatar);
    const auto camera = screen.Model<IObservableBattlerCameraModel>(composer);
    const auto yaw =
        ExtractToValue(camera, composer, [](const auto& current) { return current ? current->Yaw() : nullptr; });
    const auto pitch =
        ExtractToValue(camera, composer, [](const auto& current) { return current ? current->Pitch() : nullptr; });
    const auto isLoading = SelectToValue(battler, composer, [](const auto& current) { return current == nullptr; });

    screen.Request(composer, MetagameBattlerInput{avatar, ConstantValue::Create(std::string("HomeBattler"))});
    screen.Request(
        composer,
        BattlerCameraInput{
            ConstantValue::Create(std::string("HomeCamera")), ConstantValue::Create(Vector2{0, -0.0625F}), yaw, pitch});
    screen.Request(
        composer, CameraDraggerInput{
                      ConstantValue::Create(Slot(cameraDraggerRoot)), isLoading, ConstantValue::True(),
                      screen.Model<IMessageBusPublisher>(composer)});
}

void HomePresenter::FightButtonClicked()
{
    PlayOnce(_fightSound);
    Publish(StartFightMessage{});
}

HomePresenter& BuildHome(SceneObject& root)
{
    auto& home = AddScreen<HomePresenter>(root);
    home.cameraDraggerRoot = root.AddChild("Fighter", Fill());
    home.slots = {home.cameraDraggerRoot};

    AddButton(
        root, At({0.5F, 0}, 640, 200).Up(220), Look::primary, "home.fight",
        Call<&HomePresenter::FightButtonClicked>(home));
    return home;
}

} // namespace ZUB
