#include "fighters/Face.h"

#include "fighters/Body.h"
#include "framework/look/Palette.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

using Shape = std::vector<Vector2>;

// Draws on the front of a head. Lengths are shares of its radius, unless their names say metres.
class FacePainter
{
public:
    FacePainter(Sculptor& body, const Face& look)
        : _body(body), _look(look), _head(Head(body)), _middle(body.joints.face), _r(body.joints.headRadius)
    {}

    void AddEye(bool isLeft) const;
    void AddBrow(bool isLeft) const;
    void AddNose(std::uint8_t skin) const;
    void AddMouth() const;
    void AddStillMouth() const;

private:
    // The corners are relative to the middle of the eye; x points to the outer corner.
    Shape EyeShape(bool isLeft, std::initializer_list<Vector2> corners, Vector2 scale, float grownMetres = 0) const;
    Vector2 EyeAt(bool isLeft) const { return At((isLeft ? -1 : 1) * 0.38F, -0.02F); }
    void AddLid(bool isLeft) const;
    void AddMouthPart(std::uint8_t color, float width, float top, float bottom, float edge, float lift) const;

    Vector2 At(float x, float y) const { return {_middle.x + x * _r, _middle.y + y * _r}; }
    Solid Ground() const { return _look.beard ? Union(_head, _look.beard) : _head; }
    Joint Moved(Joint joint) const { return _look.isStill ? Joint::Head : joint; }
    void Draw(std::initializer_list<Vector2> points, float widthMetres, const Solid& below, Joint bone) const
    {
        Sculptor::Stroke stroke{.width = widthMetres, .isDoubled = false, .lift = 0.002F};
        for (const Vector2 point : points)
            stroke.way.push_back({At(point.x, point.y).x, At(point.x, point.y).y, 0});
        _body.Draw(_body.Ink(), stroke, below, {bone});
    }

    Sculptor& _body;
    const Face& _look;
    Solid _head;
    Vector3 _middle;
    float _r;
};

Shape FacePainter::EyeShape(bool isLeft, std::initializer_list<Vector2> corners, Vector2 scale, float grownMetres) const
{
    Shape shape;
    for (const Vector2 corner : corners)
    {
        const Vector2 point = Vector2{corner.x * scale.x, corner.y * scale.y + corner.x * _look.eyeTilt} * _r;
        shape.push_back(
            Vector2{isLeft ? -point.x : point.x, point.y} * (1 + grownMetres / std::max(Length(point), 1e-4F)));
    }
    return shape;
}

Shape Disc(Vector2 middle, float radius)
{
    Shape corners;
    for (int i = 0; i < 8; i++)
    {
        const float angle = static_cast<float>(i) * std::numbers::pi_v<float> / 4;
        corners.push_back(middle + Vector2{std::cos(angle), std::sin(angle)} * radius);
    }
    return corners;
}

void FacePainter::AddEye(bool isLeft) const
{
    const std::uint8_t ink = _body.Ink();
    const std::uint8_t white = _body.Paint("EyeWhite", ZUB::Palette::Hex(0xFFF8E8), true);
    const std::uint8_t iris = _body.Paint("Iris", _look.iris, true);
    const Vector2 scale = _look.eyeShape * _look.eyeSize;
    const auto add = [&](std::uint8_t color, Shape shape, float lift) {
        _body.AddPatch(
            {color, std::move(shape), EyeAt(isLeft), lift}, _head, Moved(isLeft ? Joint::LeftEye : Joint::RightEye));
    };
    const std::initializer_list<Vector2> eye{{-0.23F, -0.03F}, {-0.17F, 0.1F},  {0.05F, 0.17F}, {0.23F, 0.14F},
                                             {0.25F, 0.02F},   {0.13F, -0.12F}, {-0.1F, -0.13F}};
    const std::initializer_list<Vector2> lid{{-0.24F, 0.0F}, {-0.16F, 0.07F}, {0.05F, 0.13F}, {0.24F, 0.1F},
                                             {0.28F, 0.16F}, {0.05F, 0.22F},  {-0.19F, 0.15F}};
    const std::initializer_list<Vector2> lashes{{-0.22F, 0.08F}, {0.04F, 0.17F}, {0.22F, 0.13F},
                                                {0.42F, 0.24F},  {0.2F, 0.24F},  {0, 0.24F}};
    if (!_look.isStill)
        AddLid(isLeft);
    add(ink, EyeShape(isLeft, eye, scale, 0.008F), 0.0015F);
    add(white, EyeShape(isLeft, eye, scale), 0.003F);
    const float size = std::min(scale.x, scale.y) * _r;
    const Vector2 pupil = Vector2{isLeft ? 0.03F : -0.03F, 0.012F} * _r;
    add(iris, Disc(pupil, 0.132F * size), 0.0045F);
    add(ink, Disc(pupil, 0.072F * size), 0.006F);
    // The highlight, on the same side of both eyes.
    add(white, Disc(pupil + Vector2{0.045F, 0.05F} * _r, 0.03F * size), 0.0075F);
    add(ink, EyeShape(isLeft, lid, scale), 0.0068F);
    if (_look.lashes > 0)
        add(ink, EyeShape(isLeft, lashes, scale), 0.0055F);
}

// The closed lid: a line that shows when a clip closes the eye. The clip can raise its middle.
void FacePainter::AddLid(bool isLeft) const
{
    constexpr std::size_t k_columns = 7;
    constexpr float k_thickness = 0.036F;
    std::vector<Sculptor::Point> points;
    for (const float edge : {0.5F, -0.5F})
        for (std::size_t i = 0; i < k_columns; i++)
        {
            const float u = static_cast<float>(i) * 2 / (k_columns - 1) - 1; // towards positive x
            const float out = isLeft ? -u : u;
            const float middle = 1 - u * u;
            const Vector2 place{u * 0.24F * _look.eyeShape.x, out * 0.065F + edge * k_thickness * (0.5F + middle)};
            const Joint lid = isLeft ? Joint::LeftLid : Joint::RightLid;
            points.push_back({EyeAt(isLeft) + place * _r, {{{lid, middle}, {Joint::Head, 1 - middle}}}});
        }
    _body.AddSheet(_body.Ink(), points, k_columns, _head, 0.001F);
}

void FacePainter::AddBrow(bool isLeft) const
{
    const float tilt = 0.09F * _look.browTilt;
    const float thick = 0.075F * _look.browThickness;
    Shape shape;
    for (const Vector2 corner :
         {Vector2{-0.3F, -tilt - thick}, Vector2{-0.31F, -tilt + thick}, Vector2{0.02F, thick * 1.15F + 0.015F},
          Vector2{0.34F, tilt * 0.8F + thick * 0.5F}, Vector2{0.35F, tilt * 0.6F - thick * 0.5F},
          Vector2{0.02F, -thick * 0.8F}})
        shape.push_back(Vector2{isLeft ? -corner.x : corner.x, corner.y + corner.x * _look.eyeTilt} * _r);
    _body.AddPatch(
        {_look.brow, std::move(shape), At(isLeft ? -0.4F : 0.4F, 0.27F), 0.008F}, _head,
        Moved(isLeft ? Joint::LeftBrow : Joint::RightBrow));
}

void FacePainter::AddNose(std::uint8_t skin) const
{
    const auto [wide, length] = _look.noseShape;
    const Solid bridge =
        Rod(_middle + Vector3{0, 0.02F, 0.93F} * _r, 0.05F * _r, _middle + Vector3{0, -0.25F * length, 1} * _r,
            0.1F * _r * wide);
    const Solid wings = Doubled(
        Ball(_middle + Vector3{0.08F * wide, -0.28F * length, 0.95F} * _r, Vector3{0.08F * wide, 0.07F, 0.08F} * _r));
    _body.Add(
        skin, SmoothUnion(bridge, wings, 0.04F * _r), {Joint::Head},
        {.detail = {0.007F, 0.001F}, .ink = 0, .isSeamless = true});
    // Lines below the nose, and along one side.
    const float tip = -0.27F * length;
    Draw(
        {{-0.13F * wide, tip - 0.02F}, {-0.02F, tip - 0.085F}, {0.13F * wide, tip - 0.02F}}, 0.0055F,
        Union(_head, bridge), Joint::Head);
    Draw({{0.1F, 0.2F}, {0.07F, 0.04F}}, 0.004F, _head, Joint::Head);
}

constexpr float k_mouthHeight = -0.53F;

// Adds a part of the mouth, such as the teeth. A closed mouth is a line. Clips open it by moving the lower lip and the
// corners, which stretches the parts. `top` and `bottom` are the part's edges: 0 is the upper lip, 1 the lower one.
void FacePainter::AddMouthPart(std::uint8_t color, float width, float top, float bottom, float edge, float lift) const
{
    constexpr std::size_t k_columns = 11;
    std::vector<Sculptor::Point> points;
    for (const float row : {0.0F, 0.5F, 1.0F})
        for (std::size_t i = 0; i < k_columns; i++)
        {
            const float u = static_cast<float>(i) * 2 / (k_columns - 1) - 1;
            const float share = std::abs(u) * width; // 0 in the middle of the mouth, 1 at its corner
            const float corner = std::pow(share, 2.4F);
            const float jaw = (top + (bottom - top) * row) * (1 - corner);
            const Joint side = u < 0 ? Joint::LeftMouth : Joint::RightMouth;
            points.push_back(
                {At(u * width * 0.27F, k_mouthHeight + (0.5F - row) * 2 * edge * (1 - 0.55F * u * u)),
                 {{{Joint::Mouth, jaw}, {side, corner}, {Joint::Head, 1 - jaw - corner}}}});
        }
    _body.AddSheet(color, points, k_columns, Ground(), lift);
}

void FacePainter::AddMouth() const
{
    const std::uint8_t gum = _body.Paint("Gum", ZUB::Palette::Hex(0x7A1730), true);
    const std::uint8_t tongue = _body.Paint("Tongue", ZUB::Palette::Hex(0xE8584A), true);
    const std::uint8_t teeth = _body.Paint("Teeth", ZUB::Palette::Hex(0xFFF8E8), true);
    AddMouthPart(_body.Ink(), 1.08F, 0, 1, 0.03F, 0.003F);
    AddMouthPart(gum, 0.97F, 0, 1, 0, 0.0045F);
    AddMouthPart(tongue, 0.62F, 0.62F, 0.97F, 0, 0.0058F);
    AddMouthPart(teeth, 0.88F, 0.02F, 0.3F, 0, 0.007F);
    Draw({{-0.08F, k_mouthHeight - 0.15F}, {0.08F, k_mouthHeight - 0.15F}}, 0.005F, Ground(), Joint::Mouth);
}

void FacePainter::AddStillMouth() const
{
    Shape smile;
    for (const Vector2 corner :
         {Vector2{-0.29F, 0.07F}, Vector2{0, 0.005F}, Vector2{0.29F, 0.07F}, Vector2{0.2F, -0.01F}, Vector2{0, -0.04F},
          Vector2{-0.2F, -0.01F}})
        smile.push_back(corner * _r);
    _body.AddPatch({_body.Ink(), std::move(smile), At(0, -0.55F), 0.002F}, Ground(), Joint::Head);
}

} // namespace

void AddFace(Sculptor& body, std::uint8_t skin, const Face& look)
{
    const FacePainter face(body, look);
    for (const bool isLeft : {true, false})
    {
        face.AddEye(isLeft);
        face.AddBrow(isLeft);
    }
    if (look.hasNose)
        face.AddNose(skin);
    if (look.hasMouth && look.isStill)
        face.AddStillMouth();
    else if (look.hasMouth)
        face.AddMouth();
}

} // namespace Art
