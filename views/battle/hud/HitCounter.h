#pragma once

#include "platform/scene/Template.h"
#include "views/battle/hud/BattleHUDState.h"

namespace Platform
{
class Text;
}

namespace ZUB
{

// How many blows the player has landed in a row, and what they took. Comes from the left edge with the first one.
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
