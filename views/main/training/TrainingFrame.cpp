#include "views/main/training/TrainingFrame.h"

#include "framework/messaging/DialogMessages.h"
#include "platform/drawing/Image.h"
#include "platform/pictures/RenderTexture.h"
#include "platform/scene/Screen.h"
#include "platform/stage/Stage.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "views/framework/Instances.h"
#include "views/main/common/FighterAboveList.h"
#include "views/widgets/Area.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_pageWidth = 984;
constexpr float k_pageHeight = 810;
constexpr float k_belowPage = 48;
constexpr float k_feet = 640; // height of the fighter's feet above the lower edge of the screen
constexpr float k_fighterSize = 960;

} // namespace

TrainingFrame AddTrainingFrame(ViewBase& view)
{
    SceneObject& root = view.Object();
    SceneObject& ground = AddSpotlight(root, Area::trainings, k_feet);
    ground.Add<Button>().onClick.Add(Publish<BackMessage>(view));

    TrainingFrame frame;
    frame.fighter =
        root.AddChild("Fighter", At({0.5F, 0}, k_fighterSize, k_fighterSize).Up(k_feet - 70)).Add<RawImage>();
    frame.fighter->SetTakesTouches(false);

    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};
    frame.title = AddPanel(
        safe, At({0, 1}, 700, 124).Left(30).Down(48),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean});
    Button& close =
        AddButton(safe, At({1, 1}, 150, Space::touch).Left(36).Down(38), Look::quiet, "", Publish<BackMessage>(view));
    LabelOf(close).SetText("X");
    frame.page = AddPanel(safe, At({0.5F, 0}, k_pageWidth, k_pageHeight).Up(k_belowPage), Surface::quiet).Object();
    return frame;
}

void ShowFighter(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, RawImage& picture)
{
    RequestFighter(composer, screen, "TrainingBattler");
    const Vector2 size = CurrentScreen().size;
    const int pixels = static_cast<int>(std::min(size.x, size.y * 9 / 16) * k_fighterSize / k_designWidth);
    const auto target = RenderTexture::Make(pixels, pixels);
    picture.SetTexture(target);
    Instantiate(composer, Template<Camera>("Fighter's camera", [target](SceneObject& root) -> Camera& {
                    root.SetLocalPosition({0, 0.95F, 4.1F});
                    root.SetLocalRotation(Quaternion::FromDegrees({0, 180, 0}));
                    auto& camera = root.Add<Camera>();
                    camera.SetFieldOfView(30);
                    camera.SetTarget(target);
                    return camera;
                }));
}

} // namespace ZUB
