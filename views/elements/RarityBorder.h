#pragma once

#include "platform/drawing/Graphic.h"
#include "platform/tween/Tween.h"
#include "views/content/CardViewData.h"

namespace ZUB
{

// The border behind a card. Its colour and its outline show the card's rarity. Every few seconds, a glint runs over the
// borders of epic cards.
class RarityBorder : public Platform::Graphic
{
public:
    void SetRarity(const RarityViewData& rarity);

protected:
    void OnEnable() override;
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;

private:
    void ScheduleGlint();
    void SetGlint(float glint);

    Platform::TweenHandle _nextGlint;
    RarityViewData::Border _shape = RarityViewData::Border::Sheet;
    Platform::Color _shade;
    float _glint = 0; // progress of the glint, from 0 to 1
};

// Fills the parent.
RarityBorder& AddRarityBorder(Platform::SceneObject& parent);

} // namespace ZUB
