#include "tools/moves/CardStage.h"

#include "fighters/Poses.h"
#include "platform/stage/SkinRenderer.h"
#include "tools/moves/Cast.h"

using namespace Platform;

CardStage::CardStage(const CardScene& scene, int scale)
    : _scene(scene), _scale(static_cast<float>(scale)), _studio(k_width * scale, k_height * scale)
{
    Art::Pose pose = Art::FindPose(scene.pose);
    if (scene.change)
        scene.change(pose);
    Add(pose);
    for (const auto& [left, right] : scene.moreFists)
    {
        pose.hands[0].place = left;
        pose.hands[1].place = right;
        Add(pose);
    }
    for (const CardThing& thing : scene.held)
        Hold(thing);
    for (const CardThing& thing : scene.thrown)
        Throw(thing);
    _studio.Look(scene.from, scene.at, scene.fieldOfView);
}

Figure& CardStage::Add(const Art::Pose& pose)
{
    Figure& figure = AddFighter(_studio, _scene.stance.fighter, pose);
    figure.Renderer().SetShadow(false);
    _fighters.push_back(&figure);
    return figure;
}

void CardStage::Hold(const CardThing& thing)
{
    SceneObject& object = AddThing(thing);
    object.SetParent(&_fighters.front()->Attachment(thing.bone), Keep::Values);
    object.SetLocalPosition(thing.position);
    _blade = &object;
}

void CardStage::Throw(const CardThing& thing)
{
    AddThing(thing).SetLocalPosition(PlaceOf(*_fighters.front(), thing.bone) + thing.position);
}

SceneObject& CardStage::AddThing(const CardThing& thing)
{
    Figure& figure = _studio.Add(ModelOf(thing.name));
    figure.Renderer().SetShadow(false);
    figure.Object().SetLocalRotation(Quaternion::FromDegrees(thing.degrees));
    figure.Object().SetLocalScale(thing.size);
    return figure.Object();
}

Vector3 CardStage::PlaceOf(const Figure& figure, std::string_view bone) const
{
    const int index = figure.GetModel()->skeleton.Find(bone);
    if (index < 0)
        throw std::out_of_range(std::string(_scene.card) + ": there is no bone \"" + std::string(bone) + "\".");
    return figure.Place(index).origin;
}

Vector2 CardStage::ToPicture(Vector3 place) const { return _studio.ToPicture(place) * (1 / _scale); }

Vector2 CardStage::At(std::string_view bone, Vector3 away) const
{
    return ToPicture(PlaceOf(*_fighters.front(), bone) + away);
}

Vector2 CardStage::Tip() const { return ToPicture(_blade->ToWorld().Point(Vector3{0, 0.04F, 0.98F})); }

std::vector<Vector2> CardStage::Fists() const
{
    std::vector<Vector2> fists;
    for (const Figure* fighter : _fighters)
        for (const std::string_view palm : {"LeftPalm", "RightPalm"})
            fists.push_back(ToPicture(PlaceOf(*fighter, palm)));
    return fists;
}
