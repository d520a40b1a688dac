#pragma once

#include <cstdint>

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

// The random seed of an element that begins on this tick. It's the same each time the tick is simulated.
std::uint32_t EntitySeed(const Platform::SceneObject& element);

} // namespace ZUB
