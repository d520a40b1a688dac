#pragma once

#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

#include <string>

namespace Platform
{
class Scope;
}

namespace ZUB
{

class EntityView;

struct MetagameBattlerInput
{
    SharedValue<std::string> readyPlayerMeUrl; // the URL of the fighter's model
    SharedValue<std::string> animationId;      // id of an animation in content/entities, played in a loop
};

// The player's fighter outside battles, in the menu and on the score screen. Animated at 60 ticks a second.
class MetagameBattlerPresenter : public Platform::Component
{
public:
    Platform::Ref<EntityView> entityView;

    void Present(Propagator::NodeGroupComposer& composer, const MetagameBattlerInput& input, Platform::Scope& resolver);
};

MetagameBattlerPresenter& BuildMetagameBattler(Platform::SceneObject& root);
inline constexpr Platform::Template<MetagameBattlerPresenter> k_metagameBattler{"Battler", BuildMetagameBattler};

} // namespace ZUB
