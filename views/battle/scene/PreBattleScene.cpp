#include "views/battle/scene/PreBattleScene.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/screens/Screens.h"
#include "framework/screens/TimeProvider.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/common/Beads.h"
#include "views/common/Dialog.h"
#include "views/common/FloatingMessage.h"
#include "views/common/InternetConnectionWarning.h"
#include "views/common/Poster.h"
#include "views/common/SceneCanvas.h"
#include "views/common/ScreenDescriptions.h"
#include "views/framework/TopModel.h"
#include "views/framework/ViewBase.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr ScreenDescription k_descriptions[] = {
    {TypeId::Of<RandomMatchmakerScreen>(), "pre-battle-description.looking-for-opponent"},
    {TypeId::Of<AcceptChallengeAndWaitMatchmakingResultScreen>(), "pre-battle-description.waiting-opponent"},
    {TypeId::Of<ChallengeAndWaitForAcceptScreen>(), "pre-battle-description.waiting-opponent"},
    {TypeId::Of<ChallengeMatchmakerScreen>(), "pre-battle-description.creating-match"},
    {TypeId::Of<FallbackMatchScreen>(), "pre-battle-description.creating-match"},
    {TypeId::Of<GameServerConnectionScreen>(), "pre-battle-description.connecting-to-server"},
    {TypeId::Of<MatchmakerScreen>(), "pre-battle-description.connecting-to-server"},
    {TypeId::Of<PlayRandomMatchScreen>(), "pre-battle-description.waiting-for-server"},
    {TypeId::Of<PlayChallengeMatchScreen>(), "pre-battle-description.waiting-for-server"},
    {TypeId::Of<PlayAcceptedChallengeMatchScreen>(), "pre-battle-description.waiting-for-server"},
};

} // namespace

class PreBattleView final : public ViewBase
{
public:
    Ref<SceneObject> uiRoot;
    Ref<Text> statusLabel;

    // The texts end with three dots, which appear one after the other.
    void ShowDots(float time)
    {
        constexpr int k_dots = 3;
        const auto length = statusLabel->CharacterCount();
        statusLabel->SetVisibleCharacters(std::max(length - k_dots, 0) + static_cast<int>(time * 2) % (k_dots + 1));
    }
};

std::string_view PreBattleDescription(const Screens& screens)
{
    return Describe(screens, k_descriptions, "pre-battle-description.loading");
}

void PreBattlePresenter::Present(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, const std::shared_ptr<Scope>& scope)
{
    view->clickSFX = scope->TryResolve<GenericClickSFX>();
    view->FollowPublisher(composer, TopModel<IMessageBusPublisher>(composer, screens));
    composer.FunctionNode(
        [=, view = view] {
            if (view)
                Localized(*view->statusLabel)
                    .SetReference("Core", std::string(PreBattleDescription(screens->GetSilently())));
        },
        screens);
    const auto time = scope->Resolve<IObservableTimeProvider>()->CurrentTime();
    composer.FunctionNode(
        [=, view = view] {
            if (view)
                view->ShowDots(time->GetSilently());
        },
        time);
    internetConnectionWarning->Present(composer, screens, *scope);
    floatingMessage->Present(composer, screens);

    PresentScreens(
        composer, screens, {{Keys<OptionsDialogScreen>(), ViewTransition::Cover, ShowBriefDialog}}, scope,
        view->uiRoot);
}

void BuildPreBattle(Scene& scene)
{
    SceneObject& canvas = AddSceneCanvas(scene, "PreBattle");
    AddPoster(canvas);
    auto& view = canvas.Add<PreBattleView>();
    Plate& status = AddPanel(
        canvas, At({0.5F, 0}, 920, 150).Up(330),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lean = k_lean});
    view.statusLabel = AddText(status, Fill().Inset(40, 0), Type::label);
    view.statusLabel->SetWraps(false);
    view.statusLabel->SetSmallestSize(Type::small.size);
    AddBeads(canvas, At({0.5F, 0}, 200, 40).Up(520));
    AddButton(canvas, At({0.5F, 0}, 480, 170).Up(110), Look::quiet, "pre-battle.cancel", Publish<CancelMessage>(view));
    view.uiRoot = canvas.AddChild("Screens", Fill());

    auto& presenter = canvas.Add<PreBattlePresenter>();
    presenter.view = view;
    presenter.internetConnectionWarning = Instantiate(k_internetConnectionWarning, canvas);
    presenter.floatingMessage = Instantiate(k_floatingMessage, canvas);
}

PresenterExtension PreBattleExtension()
{
    std::vector<TypeId> keys = KeysOf(k_descriptions);
    keys.push_back(TypeId::Of<OptionsDialogScreen>());
    return {std::move(keys), ViewTransition::Cover, ShowScene(std::string(k_preBattleScene.name))};
}

} // namespace ZUB
