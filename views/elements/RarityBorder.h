#pragma once

#include "platform/drawing/Graphic.h"
#include "platform/tween/Tween.h"
#include "views/content/CardViewData.h"

namespace ZUB
{

// Lies behind a card, in the colour of its rarity, and sticks out over its edges in a shape that tells it from afar.
// Every few seconds, a light runs over the epic ones.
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
    float _glint = 0; // how far it has come, from 0 to 1
};

// Fills the parent.
RarityBorder& AddRarityBorder(Platform::SceneObject& parent);

} // namespace ZUB
