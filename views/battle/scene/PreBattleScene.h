#pragma once

#include "platform/scene/Scenes.h"
#include "views/framework/SceneLoader.h"

#include <string_view>

namespace Platform
{
class Text;
}

namespace ZUB
{

class FloatingMessagePresenter;
class InternetConnectionWarningPresenter;
class PreBattleView;

// Shown between the menu and a battle, while the player waits for an opponent or the server.
class PreBattlePresenter : public ScenePresenter
{
public:
    Platform::Ref<PreBattleView> view;
    Platform::Ref<InternetConnectionWarningPresenter> internetConnectionWarning;
    Platform::Ref<FloatingMessagePresenter> floatingMessage;

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
        const std::shared_ptr<Platform::Scope>& scope) override;
};

void BuildPreBattle(Platform::Scene& scene);
inline constexpr Platform::SceneTemplate k_preBattleScene{"PreBattle", BuildPreBattle};

// Maps the screens before a battle to this scene, for the root presenter.
PresenterExtension PreBattleExtension();

// The text that the scene shows for these screens: a key in the localization table "Core".
std::string_view PreBattleDescription(const Screens& screens);

} // namespace ZUB
