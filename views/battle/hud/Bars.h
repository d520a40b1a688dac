// The HUD's bars for health and stamina, and its clock.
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
    Platform::Ref<SegmentBar> lostBar;          // behind healthBar: the health that a blow has just cost
    Platform::Ref<Platform::SceneObject> frame; // around both bars; shaken by blows

    void Present(Propagator::NodeGroupComposer& composer, const BattlerHUDInput& input);

private:
    void SetHealth(int battlerId, int health);
    void Shake(float loss);

    int _shownBattlerId = -1;
};

// A side of the screen. On both sides, health bars shrink towards the middle.
enum class Side
{
    Left,
    Right
};
BattlerHUDPresenter& AddBattlerHUD(Platform::SceneObject& parent, Side side);

// The last seconds, in which the clock is red and the music faster.
constexpr int k_lastSeconds = 10;

class TimePresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Text> timeLabel;
    Platform::Ref<Plate> plate; // the label's background

    void Present(Propagator::NodeGroupComposer& composer, const SharedValue<int>& time);
};
TimePresenter& AddTime(Platform::SceneObject& parent);

class StaminaPresenter : public Platform::Component
{
public:
    Platform::Ref<SegmentBar> playerStaminaBar;
    Platform::Ref<SegmentBar> spentBar; // behind playerStaminaBar: the stamina that a card has just cost
    Platform::Ref<Platform::Text> playerStaminaText;
    Platform::Ref<Plate> purse; // the text's background

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<float>& stamina,
        const SharedValue<bool>& lacksStamina);

private:
    void SetStamina(float stamina);
    void Refuse();
};
StaminaPresenter& AddStamina(Platform::SceneObject& parent, const Platform::Place& place);

} // namespace ZUB
