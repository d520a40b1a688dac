#pragma once

#include <cstdint>

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

// Chance for an element: always the same for the same entity and element, however often either is rolled back or made
// anew.
std::uint32_t EntitySeed(const Platform::SceneObject& element);

} // namespace ZUB
