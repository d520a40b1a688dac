#include "views/main/common/FighterAboveList.h"

#include "framework/screens/BattlerCameraModel.h"
#include "platform/drawing/Image.h"
#include "platform/tween/Tween.h"
#include "views/entities/MetagameBattler.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/Portrait.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

SceneObject& AddListGround(SceneObject& parent, float covered)
{
    AddPicture(parent, {{0, 0}, {1, k_listTop}, {0.5F, 1}, {}, {0, 400}}).SetColor(AreaOf(parent).ground);
    // The list is no wider on wide screens, because longer rows are hard to read.
    return parent.AddChild("List", {{0.5F, 0}, {0.5F, k_listTop}, {0.5F, 1}, {}, {k_designWidth, -covered}});
}

void SlideIn(SceneObject& inside, int row)
{
    constexpr int k_lastSeen = 8;
    if (row > k_lastSeen)
        return;
    inside.SetAnchoredPosition({600, inside.AnchoredPosition().y});
    Tween(inside, k_anchoredX, 0, 0.3F).Easing(Ease::OutBack, 0.8F).After(0.03F * static_cast<float>(row));
}

void RequestFighter(NodeGroupComposer& composer, const PresentedScreen& screen, std::string animationId)
{
    const auto avatar = GetPlayersAvatar(composer, screen);
    screen.Request(composer, MetagameBattlerInput{avatar, ConstantValue::Create(std::move(animationId))});
}

void PresentFighterAboveList(
    NodeGroupComposer& composer, const PresentedScreen& screen, const Area& area, std::string animationId)
{
    RequestFighter(composer, screen, std::move(animationId));
    const auto camera = screen.Model<IObservableBattlerCameraModel>(composer);
    const auto yaw =
        ExtractToValue(camera, composer, [](const auto& current) { return current ? current->Yaw() : nullptr; });
    screen.Request(
        composer, BattlerCameraInput{
                      ConstantValue::Create(std::string("ListCamera")), ConstantValue::Create(Vector2{0, -0.26F}), yaw,
                      ConstantValue::Create(0.0F), ConstantValue::Create(&area)});
}

} // namespace ZUB
