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

void Figure::SetModel(std::shared_ptr<const FigureModel> model)
{
    _model = std::move(model);
    for (const auto& [bone, object] : _attachments)
        Destroy(object);
    _attachments.clear();
    posture = _model ? _model->skeleton.Upright() : Posture();
    _places.resize(posture.size());
    SkinRenderer& renderer = Renderer();
    renderer.SetMesh(_model ? _model->mesh : nullptr);
    std::vector<SkinRenderer::Paint> colors;
    if (_model)
    {
        for (const GltfModel::Material& material : _model->materials)
            colors.push_back({material.color, material.isBright});
    }
    renderer.SetColors(std::move(colors));
    Show();
}

void Figure::Show()
{
    if (!_model)
        return;
    ToFigure(_model->skeleton, posture, _places);
    _bent.clear();
    for (const auto& [bone, fromFigure] : _model->joints)
        _bent.push_back(Place(bone) * fromFigure);
    Renderer().SetBones(_bent);
    for (const auto& [bone, object] : _attachments)
    {
        if (!object)
            continue;
        object->SetLocalPosition(Place(bone).origin);
        object->SetLocalRotation(RotationOf(Place(bone)));
    }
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
