#pragma once

#include "platform/scene/Template.h"
#include "platform/tween/Sequence.h"
#include "views/framework/ScreenPresenter.h"

#include <memory>

namespace Platform
{
class Button;
class Text;
template <typename T>
class ReactiveProperty;
} // namespace Platform

namespace ZUB
{

class FlyingDrops;

// The bar at the top of the menu: the player's level and his currencies.
class CurrenciesView : public ViewBase
{
public:
    enum class State
    {
        Normal,
        CenteredCurrencies // without the player's level
    };

    Platform::Ref<Platform::SceneObject> panel;
    Platform::Ref<Platform::SceneObject> playerRoot;
    Platform::Ref<Platform::SceneObject> currenciesRoot;
    Platform::Ref<Platform::SceneObject> xpDropTarget;
    Platform::Ref<Platform::Text> xpText;
    Platform::Ref<Platform::Text> levelUpText;
    Platform::Ref<FlyingDrops> drops;
    Platform::Ref<Platform::Button> buyDrops;
    Platform::Ref<Platform::SceneObject> moreDrops; // the plus sign on buyDrops

    // Enables the button that buys drops for real money. When playing on a server, there is no shop for that.
    void SetShopOpen(bool isOpen);

    // XP that the player has already won, but that the bar doesn't show yet.
    const std::shared_ptr<Platform::ReactiveProperty<int>>& PendingXP() const { return _pendingXP; }

    // Subtracts this amount from the displayed XP. If `isAnimated`, the amount flies in from a screen position and is
    // added again when it lands.
    void AnimatePlayerXP(int xpAmount, bool isAnimated, Platform::Vector2 from);
    // Displays the XP that AnimatePlayerXP has subtracted, unless it is still flying.
    void ReleasePlayerXP();
    void ChangeState(State state);
    // Call it with the displayed level: a change shows the level-up message for a moment.
    void ShowAutoHideLevelUp(int level);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    std::shared_ptr<Platform::ReactiveProperty<int>> _pendingXP;
    float _initialCurrenciesPositionX = 0;
    int _currentLevel = 0; // 0 until the level is known
    Platform::Sequence _levelUp;
};

struct XPGain
{
    int xp = 0;
    bool isAnimated = false;
    Platform::Vector2 from; // position on the screen, in pixels

    friend bool operator==(const XPGain&, const XPGain&) = default;
};

struct CurrenciesInput
{
    SharedValue<bool> shouldHide;
    SharedValue<ScreenInstance> model; // the screen whose models the bar's bindings read
    SharedValue<CurrenciesView::State> state;
    SharedValue<std::shared_ptr<IMessageBusPublisher>> messageBusPublisher;
    SharedValue<XPGain> xpAnimationData = Propagator::ConstantValue::Create(XPGain());
};

class CurrenciesPresenter : public Platform::Component
{
public:
    Platform::Ref<CurrenciesView> view;

    void Present(Propagator::NodeGroupComposer& composer, const CurrenciesInput& input, Platform::Scope& resolver);
};

CurrenciesPresenter& BuildCurrencies(Platform::SceneObject& root);
inline constexpr Platform::Template<CurrenciesPresenter> k_currencies{"Currencies", BuildCurrencies};

} // namespace ZUB
