#pragma once

#include "platform/figure/Gltf.h"
#include "platform/scene/Component.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Platform
{

class SkinRenderer;

// A model with bones: a fighter, a weapon. Immutable, and shared by all figures that show it.
struct FigureModel
{
    Skeleton skeleton;
    std::shared_ptr<const SkinMesh> mesh;
    std::vector<GltfModel::Joint> joints;
    std::vector<GltfModel::Material> materials;

    // If the file is invalid, throws a std::runtime_error that names the source. May be called on a worker thread.
    static std::shared_ptr<const FigureModel> FromGlb(std::string_view file, std::string_view source);
};

// Shows a model on the stage in any posture:
//
//     auto& figure = object.Add<Figure>();
//     figure.SetModel(model);
//     clip->Sample(figure.GetModel()->skeleton, seconds, figure.posture);
//     figure.Show();
//
// Animation clips and IK solvers only change `posture`; Show then applies it to the stage.
class Figure : public Component
{
public:
    const std::shared_ptr<const FigureModel>& GetModel() const { return _model; }
    // Resets the posture to upright, and the colours to the model's. Null removes the model.
    void SetModel(std::shared_ptr<const FigureModel> model);

    Posture posture;
    // Shows the posture: call this after changing it. Attached objects follow.
    void Show();

    // The bone's transform at the last call of Show, in the figure's space.
    const Matrix& Place(int bone) const { return _places[static_cast<std::size_t>(bone)]; }
    // An object that follows a bone, for things that are held or worn. Created on first use. If there is no such bone,
    // it is the figure's own object.
    SceneObject& Attachment(std::string_view bone);

    // Puts on clothes or armour made for another model. They follow the figure's bones of the same names, until the
    // figure gets another model. Throws std::invalid_argument for a bone that the figure lacks.
    SkinRenderer& Wear(const FigureModel& piece);

    // Replaces the colour of one of the model's materials, such as "Skin" or "Hair".
    void SetColor(std::string_view material, const Color& color);

    // Gives access to tint, outline and shadow.
    SkinRenderer& Renderer();

private:
    struct Worn
    {
        Ref<SkinRenderer> skin;
        std::vector<GltfModel::Joint> joints; // with this figure's bone indices
    };
    void Bend(SkinRenderer& skin, std::span<const GltfModel::Joint> joints);

    std::shared_ptr<const FigureModel> _model;
    std::vector<Matrix> _places;
    std::vector<Matrix> _bent; // buffer of Bend: the skinning matrices of one mesh
    std::vector<Worn> _worn;
    std::vector<std::pair<int, Ref<SceneObject>>> _attachments;
};

} // namespace Platform
