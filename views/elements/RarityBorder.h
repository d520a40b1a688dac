#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

struct RarityViewData;

// Fills the parent, behind a card.
Platform::SceneObject& AddRarityBorder(Platform::SceneObject& parent, const RarityViewData& rarity);

} // namespace ZUB
