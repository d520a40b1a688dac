#include "tools/moves/Studio.h"

#include "platform/base/File.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/Screen.h"
#include "platform/scene/Turning.h"
#include "platform/stage/StageMesh.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace Platform;

namespace
{

std::shared_ptr<const StageMesh> FloorTiles()
{
    std::vector<StageMesh::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (int x = -12; x < 12; x++)
        for (int z = -12; z < 12; z++)
        {
            const Color color = (x + z) % 2 == 0 ? ZUB::Palette::sand : ZUB::Palette::Hex(0xE9C68F);
            const auto first = static_cast<std::uint32_t>(vertices.size());
            for (const auto& [dx, dz] : {std::pair(0, 0), {0, 1}, {1, 1}, {1, 0}})
                vertices.push_back({{static_cast<float>(x + dx), 0, static_cast<float>(z + dz)}, {0, 1, 0}, {}, color});
            for (const std::uint32_t corner : {0U, 1U, 2U, 2U, 3U, 0U})
                indices.push_back(first + corner);
        }
    return std::make_shared<const StageMesh>(std::move(vertices), std::move(indices));
}

// Restores colour and alpha from the same picture on black and on white.
Pixels Separate(const Pixels& onBlack, const Pixels& onWhite)
{
    Pixels result = onBlack;
    for (std::size_t i = 0; i < result.rgba.size(); i += 4)
    {
        int seenThrough = 0;
        for (std::size_t channel = 0; channel < 3; channel++)
            seenThrough = std::max(seenThrough, onWhite.rgba[i + channel] - onBlack.rgba[i + channel]);
        const int alpha = std::clamp(255 - seenThrough, 0, 255);
        for (std::size_t channel = 0; channel < 3; channel++)
            result.rgba[i + channel] = static_cast<std::uint8_t>(
                alpha == 0 ? 0 : std::min(255, (onBlack.rgba[i + channel] * 255 + alpha / 2) / alpha));
        result.rgba[i + 3] = static_cast<std::uint8_t>(alpha);
    }
    return result;
}

} // namespace

SceneObject& AddPlainStage(Scene& scene)
{
    auto& floor = scene.AddObject("Floor").Add<MeshRenderer>();
    floor.SetMesh(FloorTiles());
    floor.SetLit(false);
    auto& light = scene.AddObject("Light").Add<Light>();
    light.SetAmbient({0.56F, 0.36F, 0.4F, 1});
    light.SetColor({0.46F, 0.66F, 0.6F, 1});
    light.Object().SetLocalRotation(Quaternion::FromDegrees({46, 125, 0}));
    return floor.Object();
}

Text& AddLabel(Scene& scene, float width)
{
    auto& canvas = scene.AddObject("Canvas").Add<Canvas>();
    canvas.SetFillsScreen(true);
    return ZUB::AddText(
        canvas, At({0, 1}, width, 24).Right(6).Down(4), {ZUB::Type::Face::Strong, 17, TextAlign::Start});
}

Studio::Studio(int width, int height) : _size{static_cast<float>(width), static_cast<float>(height)}
{
    SetScreen({.size = _size, .safeArea = {{}, _size}});
    _renderer.SetSamples(4);
    _floor = AddPlainStage(_scenes.Active());
    _camera = &_scenes.Active().AddObject("Camera").Add<Camera>();
    _camera->SetBackground(ZUB::Palette::Hex(0x8C2F6B));
    _label = &AddLabel(_scenes.Active(), _size.x);
}

Figure& Studio::Add(std::shared_ptr<const FigureModel> model)
{
    auto& figure = _scenes.Active().AddObject("Figure").Add<Figure>();
    figure.SetModel(std::move(model));
    return figure;
}

void Studio::Plain(const Color& color)
{
    _floor->SetActive(false);
    _camera->SetBackground(color);
}

void Studio::Look(Vector3 from, Vector3 at, float fieldOfView)
{
    _camera->SetFieldOfView(fieldOfView);
    _camera->Object().SetLocalPosition(from);
    _camera->Object().SetLocalRotation(LookRotation(at - from));
}

Vector2 Studio::ToPicture(Vector3 place) const
{
    const Vector3 seen = _camera->Object().ToWorld().Inverse().Point(place);
    const float unit = _size.y / 2 / std::tan(_camera->FieldOfView() * std::numbers::pi_v<float> / 360) / seen.z;
    return _size * 0.5F + Vector2{seen.x, seen.y} * unit;
}

Pixels Studio::Shoot(const std::string& label)
{
    _label->SetText(label);
    _frames.Step(1.0 / 60);
    _renderer.Draw(_graphics);
    return _renderer.Capture();
}

Pixels Studio::CutOut()
{
    Plain({0, 0, 0, 1});
    const Pixels onBlack = Shoot();
    Plain({1, 1, 1, 1});
    return Separate(onBlack, Shoot());
}

void Sheet::Put(const Pixels& picture, int column, int row)
{
    const int width = std::max(_pixels.width, (column + 1) * _width);
    const int height = std::max(_pixels.height, (row + 1) * _height);
    if (width != _pixels.width || height != _pixels.height)
    {
        Pixels larger{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4, 255)};
        for (int y = 0; y < _pixels.height; y++)
            std::copy_n(
                &_pixels.rgba[static_cast<std::size_t>(y) * _pixels.width * 4], _pixels.width * 4,
                &larger.rgba[static_cast<std::size_t>(y) * width * 4]);
        _pixels = std::move(larger);
    }
    for (int y = 0; y < std::min(picture.height, _height); y++)
        std::copy_n(
            &picture.rgba[static_cast<std::size_t>(y) * picture.width * 4], std::min(picture.width, _width) * 4,
            &_pixels.rgba[(static_cast<std::size_t>(row * _height + y) * width + column * _width) * 4]);
}

void Sheet::Save(const std::string& path) const { WriteFile(path, EncodePng(_pixels)); }
