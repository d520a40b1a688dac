#pragma once

#include "tools/moves/CardScenes.h"
#include "tools/moves/Studio.h"

// A card's fighter in front of the camera. Positions are pixels of the small picture, from its lower left corner.
class CardStage
{
public:
    static constexpr int k_width = 384;
    static constexpr int k_height = 448;

    CardStage(const CardScene& scene, int scale);

    const Platform::Color& Deep() const { return _scene.stance.deep; }
    // The position of a bone in the picture. `away` is an offset from the bone, in the fighter's space.
    Platform::Vector2 At(std::string_view bone, Platform::Vector3 away = {}) const;
    Platform::Vector2 Tip() const; // the tip of the held blade
    std::vector<Platform::Vector2> Fists() const;

    Platform::Pixels CutOut() { return _studio.CutOut(); }

private:
    Platform::Figure& Add(const Art::Pose& pose);
    void Hold(const CardThing& thing);
    void Throw(const CardThing& thing);
    Platform::SceneObject& AddThing(const CardThing& thing);
    Platform::Vector3 PlaceOf(const Platform::Figure& figure, std::string_view bone) const;
    Platform::Vector2 ToPicture(Platform::Vector3 place) const;

    const CardScene& _scene;
    float _scale;
    Studio _studio;
    std::vector<Platform::Figure*> _fighters; // one for each pair of fists
    Platform::SceneObject* _blade = nullptr;
};
