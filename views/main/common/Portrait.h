#pragma once

#include "platform/scene/Ref.h"
#include "propagator/SharedValue.h"

#include <memory>
#include <string>

namespace Platform
{
class Image;
class Scope;
struct Sprite;
} // namespace Platform

namespace Propagator
{
class NodeGroupComposer;
}

namespace ZUB
{

struct PresentedScreen;

// The id of the player's current avatar.
SharedValue<std::string> GetPlayersAvatar(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);

// Shows the avatar's portrait. Without a portrait, shows the placeholder `stranger`.
void PresentPortrait(
    Propagator::NodeGroupComposer& composer, Platform::Scope& scope, const SharedValue<std::string>& avatar,
    Platform::Ref<Platform::Image> image, std::shared_ptr<const Platform::Sprite> stranger);

// Shows the trainer's picture, or the picture for "no trainer" if the id is empty.
void ShowTrainer(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::Image>& figure,
    const SharedValue<std::string>& trainerId, Platform::Scope& resolver);

} // namespace ZUB
