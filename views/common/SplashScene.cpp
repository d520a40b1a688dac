#include "views/common/SplashScene.h"

#include "framework/screens/Screens.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/common/Beads.h"
#include "views/common/Dialog.h"
#include "views/common/InternetConnectionWarning.h"
#include "views/common/Poster.h"
#include "views/common/SceneCanvas.h"
#include "views/common/SplashDescriptions.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void SplashPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, const std::shared_ptr<Scope>& scope)
{
    composer.FunctionNode(
        [=, label = statusLabel] {
            if (label)
                Localized(*label).SetReference(
                    "Core", std::string(SplashDescriptions::GetDescription(screens->GetSilently())));
        },
        screens);
    internetConnectionWarning->Present(composer, screens, *scope);

    PresentScreens(
        composer, screens, {{Keys<OptionsDialogScreen>(), ViewTransition::Cover, ShowBriefDialog}}, scope, uiRoot);
}

void BuildSplash(Scene& scene)
{
    SceneObject& canvas = AddSceneCanvas(scene, "Splash");
    AddPoster(canvas);
    SpriteOf("Dots"); // preloaded, because it is large and most menus use it

    Plate& status = AddPanel(
        canvas, At({0.5F, 0}, 840, 150).Up(150),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 6, .lean = k_lean});
    AddBeads(canvas, At({0.5F, 0}, 200, 40).Up(340));

    auto& presenter = canvas.Add<SplashPresenter>();
    presenter.statusLabel = AddText(status, Fill().Inset(40, 0), Type::label);
    presenter.statusLabel->SetWraps(false);
    presenter.statusLabel->SetSmallestSize(Type::small.size);
    presenter.uiRoot = canvas.AddChild("Screens", Fill());
    presenter.internetConnectionWarning = Instantiate(k_internetConnectionWarning, canvas);
}

PresenterExtension SplashExtension()
{
    std::vector<TypeId> keys = SplashDescriptions::Keys();
    keys.push_back(TypeId::Of<OptionsDialogScreen>());
    return {std::move(keys), ViewTransition::Cover, ShowScene(std::string(k_splashScene.name))};
}

} // namespace ZUB
