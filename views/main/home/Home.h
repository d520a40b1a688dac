#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
struct AudioClip;
} // namespace Platform

namespace ZUB
{

// Where every fight begins: the player's fighter on his ground, and all that leads away from here.
class HomePresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> cameraDraggerRoot;

    void FightButtonClicked();

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void RequestFighter(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);

    std::shared_ptr<const Platform::AudioClip> _fightSound;
};

HomePresenter& BuildHome(Platform::SceneObject& root);
inline constexpr Platform::Template<HomePresenter> k_home{"Home", BuildHome};

} // namespace ZUB
