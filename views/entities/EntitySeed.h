#pragma once

#include <cstdint>

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

// Chance for an element that begins on this tick: the same whenever the battle comes to it again.
std::uint32_t EntitySeed(const Platform::SceneObject& element);

} // namespace ZUB
