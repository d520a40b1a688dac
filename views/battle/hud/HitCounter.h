#pragma once

#include "platform/scene/Template.h"
#include "views/battle/hud/BattleHUDState.h"

namespace Platform
{
class Text;
}

namespace ZUB
{

// The combo counter: the player's hits in a row and their total damage. It slides in from the left with the first hit.
class HitCounterPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Text> hitCounter;
    Platform::Ref<Platform::Text> hitsLabel;
    Platform::Ref<Platform::Text> totalDamageCounter;

    void Present(Propagator::NodeGroupComposer& composer, const HitCounterInput& input);

    void Show(int hitCount, int totalDamage);
    void Hide();

private:
    bool _isShown = false;
};

HitCounterPresenter& AddHitCounter(Platform::SceneObject& parent, float fromTop);

} // namespace ZUB
