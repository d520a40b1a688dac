#pragma once

#include "platform/scene/Component.h"
#include "platform/tween/Sequence.h"
#include "simulation/BattlerCoreState.h"
#include "simulation/GameInputActions.h"

#include <vector>

namespace Platform
{
class Graphic;
class Text;
} // namespace Platform

namespace ZUB
{

class ActionWheelControl;
struct BattleTutorialTask;

// A finger that shows again and again what the player has to do.
class TutorialHint : public Platform::Component
{
public:
    // What the finger points at.
    struct Places
    {
        Platform::Ref<Platform::SceneObject> gestureRoot; // where swipes and taps start
        Platform::Ref<Platform::SceneObject> blockButton;
        std::vector<Platform::Ref<Platform::SceneObject>> cards; // the hand's slots
        Platform::Ref<ActionWheelControl> wheel;                 // receives the swipes; may be null
    };
    Places places;

    Platform::Ref<Platform::SceneObject> swipeRoot;
    Platform::Ref<Platform::Graphic> swipeImage;
    Platform::Ref<Platform::SceneObject> fingerRoot;
    Platform::Ref<Platform::SceneObject> fingerImage;
    Platform::Ref<Platform::SceneObject> cardRoot;
    Platform::Ref<Platform::Graphic> touchImage; // spreads from where the finger presses
    Platform::Ref<Platform::SceneObject> holdImage;
    Platform::Ref<Platform::Text> actionText;

    float timeToShowGuide = 2; // seconds before the hint appears
    float swipeDistance = 200; // canvas units; longer on screens where that isn't enough for a swipe
    float dragDuration = 1;
    float tapDuration = 0.2F;
    float touchDuration = 0.5F;

    // Shows how to do this task, after timeToShowGuide. Null hides the hint. `fittingSuper` is a super that the hand
    // allows, or Invalid.
    void SetPendingBattleTutorialTask(const BattleTutorialTask* task, GameInputActions fittingSuper);

protected:
    void OnUpdate() override;

private:
    struct Drag
    {
        float duration;
        bool isCard = false;
        bool isHold = false;
        bool showsHoldImage = true;
    };

    Platform::Sequence MakeHint(SimulationEventTypes event, GameInputActions fittingSuper);
    float GetAdjustedSwipeDistance() const;
    Platform::Sequence AnimateSwipe(float degrees, float distance);
    Platform::Sequence AnimateFinger(Platform::Vector2 start, Platform::Vector2 end, const Drag& drag);
    Platform::Sequence AnimateFinger(Platform::Vector2 position);
    Platform::Vector2 PlaceOf(const Platform::Ref<Platform::SceneObject>& target) const;
    void ShowFinger(Platform::Vector2 position);
    void HideAll();

    Platform::Sequence _animation;
    double _nextGuideTime = 0;
    bool _isWaiting = false;
};

TutorialHint& AddTutorialHint(Platform::SceneObject& parent, TutorialHint::Places places);

} // namespace ZUB
