#include "platform/pixels/Pixels.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/GridGroup.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/PaddedImage.h"
#include "views/widgets/ShadowForGradient.h"
#include "views/widgets/SimpleSubImage.h"
#include "views/widgets/SkewAndGradient.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

using Direction = SkewAndGradient::DirectionType;
using Skew = SkewAndGradient::HorizontalSkewType;
using Size = SkewAndGradient::SizeType;

SkewAndGradient& AddSwatch(SceneObject& grid, const char* name, const SkewAndGradient::Settings& settings)
{
    Image& image = AddPicture(grid, Centre(0, 0));
    image.SetColor(Palette::chili);
    auto& effect = image.Object().Add<SkewAndGradient>();
    effect.SetSettings(settings);
    effect.SetGradientColor(Palette::gold);
    auto& shadow = image.Object().Add<ShadowForGradient>();
    shadow.SetEffectColor(Palette::ink);
    shadow.SetEffectDistance({10, -12});
    AddText(image, Fill(), Type::strong).SetText(name);
    return effect;
}

} // namespace

void BuildEffects(SceneObject& page)
{
    auto& grid = AddGrid(page, Top(620).Inset(80, 0).Down(10), {270, 170}, {55, 44});
    AddSwatch(grid, "Both", {});
    AddSwatch(grid, "Left", {.skewType = Skew::Left, .direction = Direction::ToTop});
    AddSwatch(grid, "Right", {.skewType = Skew::Right, .direction = Direction::ToRight});
    AddSwatch(grid, "None", {.skewType = Skew::None, .direction = Direction::ToTopRight});
    AddSwatch(grid, "Independent", {.skewType = Skew::Independent, .factor = -0.15F, .rightFactor = 0.15F});
    AddSwatch(grid, "Vertical", {.skewDirection = SkewAndGradient::SkewDirection::Vertical});
    AddSwatch(grid, "Circle", {.size = Size::ClosestSideCircle}).SetType(SkewAndGradient::GradientType::Radial);
    AddSwatch(grid, "Ellipse", {.size = Size::FarthestSideEllipse}).SetType(SkewAndGradient::GradientType::Radial);
    AddSwatch(grid, "Aside", {.center = {0.2F, 0.8F}, .size = Size::FarthestCorner})
        .SetType(SkewAndGradient::GradientType::Radial);

    // A face cropped from a card's picture, and a slanted picture whose edges stay smooth.
    Plate& panel = AddPanel(page, Top(470).Inset(Space::wide, 0).Down(680));
    auto& part = panel.Object().AddChild("Part", At({0, 0.5F}, 360, 360).Right(60)).Add<SimpleSubImage>();
    part.SetSprite(SpriteOf("cards/AxeKick"));
    part.SetExpandPivot({0.17F, 0.85F});
    part.SetExpandScale(3);
    auto& padded = panel.Object().AddChild("Padded", At({1, 0.5F}, 300, 300).Left(130)).Add<PaddedImage>();
    padded.SetSprite(SpriteOf("cards/JumpSlash"));
    auto& leaning = padded.Object().Add<SkewAndGradient>();
    leaning.SetGradientColor({1, 1, 1, 1});
}

} // namespace Gallery
