#include "platform/drawing/FrostedGlass.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Particles.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pictures/Material.h"
#include "platform/scene/Canvas.h"
#include "platform/tween/Tween.h"
#include "tools/gallery/Cards.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/SkewAndGradient.h"
#include "views/widgets/Style.h"

#include <cmath>

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

// Fills up, over and over, like the cooldown of a move.
class Filling : public Component
{
public:
    float delay = 0;

protected:
    void OnUpdate() override
    {
        const double cycle = std::fmod(Frames().GameTime() + delay, 3.0) / 2.5;
        Object().Find<Image>()->SetFillAmount(static_cast<float>(cycle));
    }
};

void AddFilling(SceneObject& panel, float right, const char* name, Image::Fill fill, int origin)
{
    const Place place = At({0, 0.5F}, 150, 150).Right(right);
    AddPicture(panel, place, name).SetColor({0.55F, 0.5F, 0.5F, 0.35F});
    Image& image = AddPicture(panel, place, name);
    image.SetKind(Image::Kind::Filled);
    image.SetFill(fill, origin);
    image.Object().Add<Filling>().delay = right / 300;
}

// A card's picture, masked by the shape of another picture.
void AddWindow(SceneObject& page, float right, const char* shape, const char* card)
{
    Image& window = AddPicture(page, At({0, 1}, 300, 300).Right(right).Down(260), shape);
    auto& mask = window.Object().Add<Mask>();
    mask.SetUsesShape(true);
    mask.SetShowsShape(false);
    Image& picture = AddPicture(window, Centre(400, 400), card);
    Tween(picture.Object(), k_anchoredX, 40, 2).Easing(Ease::InOutQuad).Times(k_forever, Loop::PingPong);
}

// A halftone: an ink on paper, in dots that grow with the darkness.
std::shared_ptr<const Material> MakePrint()
{
    auto print = std::make_shared<Material>("Print", std::vector<std::string>{R"(
uniform vec4 paper;
uniform vec4 ink;
uniform vec4 dot; // x: width in pixels; y: contrast, 0 to 1
vec4 Shade()
{
    vec4 texel = Texel(channel0.xy);
    float darkness = 1.0 - dot.y * (texel.r * 0.3 + texel.g * 0.6 + texel.b * 0.1);
    vec2 turned = mat2(0.7071, 0.7071, -0.7071, 0.7071) * gl_FragCoord.xy / dot.x;
    float distance = length(fract(turned) - 0.5);
    float cover = clamp((darkness * 0.8 - distance) * dot.x + 0.5, 0.0, 1.0);
    return mix(paper, ink, cover) * texel.a * Tint().a;
})"});
    const auto vector = [](const Color& color) { return Vector4{color.r, color.g, color.b, color.a}; };
    print->Set("paper", vector(Palette::bone));
    print->Set("ink", vector(Palette::ember));
    print->Set("dot", {6, 1, 0, 0});
    return print;
}

std::shared_ptr<const ParticleRecipe> MakeSparks()
{
    ParticleRecipe sparks;
    sparks.bursts = {{0, 70}};
    sparks.isFlat = true;
    sparks.radius = 100;
    sparks.speed = {600, 2600};
    sparks.acceleration = {0, -900, 0};
    sparks.drag = 3;
    sparks.lifetime = {0.5F, 1.1F};
    sparks.size = {14, 40};
    sparks.sizeOverLife = Curve({{0, 1}, {0.6F, 0.8F}, {1, 0}});
    sparks.angle = {0, 90};
    sparks.spin = {-400, 400};
    sparks.color = ColorRamp({{0, Palette::bone}, {0.3F, Palette::gold}, {1, Palette::chili}});
    return std::make_shared<const ParticleRecipe>(std::move(sparks));
}

// Covers everything with frosted glass, until it's touched.
void AddGlass(SceneObject& canvas)
{
    SceneObject& glass = canvas.AddChild("Glass", Fill());
    glass.Add<FrostedGlass>().SetColor({0.8F, 0.75F, 0.9F, 1});
    glass.AddChild("Sparks", Centre(0, 0)).Add<Particles>(MakeSparks()).Play();
    SceneObject& card = AddCard(glass, Centre(300, 420), "UppercutSlash");
    card.SetLocalScale(1.4F);
    for (Graphic* graphic : card.FindAllBelow<Graphic>())
    {
        graphic->SetMixColor({1, 1, 1, 1});
        Tween(*graphic, k_mixColor, {1, 1, 1, 0}, 0.4F);
    }
    glass.Add<Button>().onClick.Add([glass = Ref<SceneObject>(glass)] { Destroy(glass); });
}

} // namespace

void BuildPictures(SceneObject& page)
{
    Plate& panel = AddPanel(page, Top(210).Inset(Space::wide, 0).Down(10));
    AddFilling(panel, 50, "Shield", Image::Fill::Radial360, 2);
    AddFilling(panel, 235, "Bolt", Image::Fill::Vertical, 0);
    AddFilling(panel, 420, "Heart", Image::Fill::Horizontal, 0);
    AddFilling(panel, 605, "Trophy", Image::Fill::Radial180, 0);
    AddFilling(panel, 790, "Coin", Image::Fill::Radial90, 0);

    AddWindow(page, 60, "Heart", "cards/SpinKick");
    AddWindow(page, 390, "Shield", "cards/EnergyBall");
    AddWindow(page, 720, "Drop", "cards/JumpSlash");

    AddPicture(page, At({0, 1}, 440, 440).Right(60).Down(610), "cards/GroundPound").SetMaterial(MakePrint());
    Image& sunset = AddPicture(page, At({1, 1}, 400, 440).Right(-90).Down(610));
    sunset.SetColor(Palette::chili);
    sunset.Object().Add<SkewAndGradient>().SetGradientColor(Palette::gold);
    AddPicture(sunset, Centre(300, 300), "Trophy");

    AddButton(
        page, Bottom(Space::touch).Inset(230, 0).Up(140), Look::primary, "Frost",
        [page = Ref<SceneObject>(page)] { AddGlass(*page->FindAbove<Canvas>()); });
}

} // namespace Gallery
