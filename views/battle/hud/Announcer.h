#pragma once

#include "platform/audio/AudioSource.h"
#include "views/battle/hud/BattleHUDState.h"
#include "views/widgets/SimpleMessageUIView.h"

namespace Platform
{
class Scope;
}

namespace ZUB
{

// Announces a fight's beginning and its result.
class MessagePresenter : public Platform::Component
{
public:
    Platform::Ref<SimpleMessageUIView> simpleMessageView;
    Platform::Ref<Platform::AudioSource> fightAudioSource; // both sounds may be null
    Platform::Ref<Platform::AudioSource> koAudioSource;

    void Present(Propagator::NodeGroupComposer& composer, const MessageInput& input, Platform::Scope& resolver);

private:
    void ShowEnd(const GameResult& result, int localPlayerId);
};

MessagePresenter& AddAnnouncer(Platform::SceneObject& parent);

} // namespace ZUB
