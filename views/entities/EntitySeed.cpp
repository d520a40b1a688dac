#include "views/entities/EntitySeed.h"

#include "views/entities/EntityView.h"

namespace ZUB
{

std::uint32_t EntitySeed(const Platform::SceneObject& element)
{
    const auto* entity = element.FindAbove<EntityView>();
    // Starts with the offset basis of the FNV-1a hash.
    std::uint32_t seed = 2166136261U ^ (entity ? entity->GetPoseBuilderParameters().Seed() : 0);
    const auto add = [&seed](const std::string& text) {
        for (const char letter : text)
            seed = (seed ^ static_cast<unsigned char>(letter)) * 16777619U;
    };
    add(element.Name());
    if (entity)
        add(entity->Object().Name());
    return seed;
}

} // namespace ZUB
