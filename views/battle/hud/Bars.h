// Health, stamina and time.
#pragma once

#include "platform/scene/Template.h"
#include "views/battle/hud/BattleHUDState.h"

namespace Platform
{
class Text;
}

namespace ZUB
{

class Plate;
class SegmentBar;

class BattlerHUDPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Text> healthText;
    Platform::Ref<Platform::Text> nameText;
    Platform::Ref<SegmentBar> healthBar;
    Platform::Ref<SegmentBar> lostBar;          // behind it: what a blow has just cost
    Platform::Ref<Platform::SceneObject> frame; // around them, shaken by blows

    void Present(Propagator::NodeGroupComposer& composer, const BattlerHUDInput& input);

private:
    void SetHealth(int battlerId, int health);
    void Shake(float loss);

    int _shownBattlerId = -1;
};

enum class Side
{
    Left, // both bars empty towards the middle
    Right
};
BattlerHUDPresenter& AddBattlerHUD(Platform::SceneObject& parent, Side side);

// The last seconds, in which the clock is red and the music faster.
constexpr int k_lastSeconds = 10;

class TimePresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Text> timeLabel;
    Platform::Ref<Plate> plate; // behind it

    void Present(Propagator::NodeGroupComposer& composer, const SharedValue<int>& time);
};
TimePresenter& AddTime(Platform::SceneObject& parent);

class StaminaPresenter : public Platform::Component
{
public:
    Platform::Ref<SegmentBar> playerStaminaBar;
    Platform::Ref<SegmentBar> spentBar; // behind it: what a card has just cost
    Platform::Ref<Platform::Text> playerStaminaText;
    Platform::Ref<Plate> purse; // behind the text

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<float>& stamina,
        const SharedValue<bool>& lacksStamina);

private:
    void SetStamina(float stamina);
    void Refuse();
};
StaminaPresenter& AddStamina(Platform::SceneObject& parent, const Platform::Place& place);

} // namespace ZUB
