#include "platform/stage/Figure.h"

#include "platform/scene/Turning.h"
#include "platform/stage/SkinRenderer.h"

#include <stdexcept>

namespace Platform
{

std::shared_ptr<const FigureModel> FigureModel::FromGlb(std::string_view file, std::string_view source)
{
    GltfModel model = ReadGlb(file, source);
    return std::make_shared<const FigureModel>(
        Skeleton(std::move(model.bones)),
        std::make_shared<const SkinMesh>(std::move(model.vertices), std::move(model.indices)), std::move(model.joints),
        std::move(model.materials));
}

namespace
{

std::vector<SkinRenderer::Paint> PaintsOf(const FigureModel& model)
{
    std::vector<SkinRenderer::Paint> paints;
    for (const GltfModel::Material& material : model.materials)
        paints.push_back({material.color, material.isBright});
    return paints;
}

} // namespace

void Figure::SetModel(std::shared_ptr<const FigureModel> model)
{
    _model = std::move(model);
    for (const auto& [bone, object] : _attachments)
        Destroy(object);
    _attachments.clear();
    for (const Worn& worn : _worn)
        if (worn.skin)
            Destroy(worn.skin->Object());
    _worn.clear();
    posture = _model ? _model->skeleton.Upright() : Posture();
    _places.resize(posture.size());
    SkinRenderer& renderer = Renderer();
    renderer.SetMesh(_model ? _model->mesh : nullptr);
    renderer.SetColors(_model ? PaintsOf(*_model) : std::vector<SkinRenderer::Paint>());
    Show();
}

void Figure::Show()
{
    if (!_model)
        return;
    ToFigure(_model->skeleton, posture, _places);
    Bend(Renderer(), _model->joints);
    for (const Worn& worn : _worn)
        if (worn.skin)
            Bend(*worn.skin, worn.joints);
    for (const auto& [bone, object] : _attachments)
    {
        if (!object)
            continue;
        object->SetLocalPosition(Place(bone).origin);
        object->SetLocalRotation(RotationOf(Place(bone)));
    }
}

void Figure::Bend(SkinRenderer& skin, std::span<const GltfModel::Joint> joints)
{
    _bent.clear();
    for (const auto& [bone, fromFigure] : joints)
        _bent.push_back(Place(bone) * fromFigure);
    skin.SetBones(_bent);
}

SkinRenderer& Figure::Wear(const FigureModel& piece)
{
    std::vector<GltfModel::Joint> joints = piece.joints;
    for (GltfModel::Joint& joint : joints)
    {
        const std::string& name = piece.skeleton.Bones()[static_cast<std::size_t>(joint.bone)].name;
        joint.bone = _model ? _model->skeleton.Find(name) : -1;
        if (joint.bone < 0)
            throw std::invalid_argument("The figure has no bone \"" + name + "\" to wear something on.");
    }
    SceneObject& object = Object().AddChild("Worn");
    object.SetLayer(Object().Layer());
    auto& skin = object.Add<SkinRenderer>();
    skin.SetMesh(piece.mesh);
    skin.SetColors(PaintsOf(piece));
    Bend(skin, joints);
    _worn.push_back({skin, std::move(joints)});
    return skin;
}

SceneObject& Figure::Attachment(std::string_view name)
{
    const int bone = _model ? _model->skeleton.Find(name) : -1;
    if (bone < 0)
        return Object();
    for (const auto& [attached, object] : _attachments)
    {
        if (attached == bone && object)
            return *object;
    }
    SceneObject& object = Object().AddChild(std::string(name));
    object.SetLocalPosition(Place(bone).origin);
    object.SetLocalRotation(RotationOf(Place(bone)));
    object.SetLayer(Object().Layer());
    _attachments.push_back({bone, object});
    return object;
}

void Figure::SetColor(std::string_view material, const Color& color)
{
    if (!_model)
        return;
    std::vector<SkinRenderer::Paint> colors = Renderer().Colors();
    for (std::size_t i = 0; i < colors.size(); i++)
    {
        if (_model->materials[i].name == material)
            colors[i].color = color;
    }
    Renderer().SetColors(std::move(colors));
}

SkinRenderer& Figure::Renderer() { return Object().FindOrAdd<SkinRenderer>(); }

} // namespace Platform
