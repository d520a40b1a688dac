#include "platform/drawing/FrostedGlass.h"

#include "platform/drawing/Renderer.h"
#include "platform/pictures/Material.h"
#include "platform/scene/Screen.h"

namespace Platform
{
namespace
{

// Dual Kawase blur: pass 0 downsamples, pass 1 upsamples.
const Material& Blur()
{
    static const Material blur(
        "Blur", {R"(
vec4 Shade()
{
    vec2 a = 1.0 / vec2(textureSize(image, 0).xy);
    vec2 b = vec2(a.x, -a.y);
    vec2 at = channel0.xy;
    return (Texel(at) * 4.0 + Texel(at + a) + Texel(at - a) + Texel(at + b) + Texel(at - b)) / 8.0;
})",
                 R"(
vec4 Shade()
{
    vec2 a = 0.5 / vec2(textureSize(image, 0).xy);
    vec2 b = vec2(a.x, -a.y);
    vec2 x = vec2(2.0 * a.x, 0.0);
    vec2 y = vec2(0.0, 2.0 * a.y);
    vec2 at = channel0.xy;
    vec4 near = Texel(at + a) + Texel(at - a) + Texel(at + b) + Texel(at - b);
    vec4 far = Texel(at + x) + Texel(at - x) + Texel(at + y) + Texel(at - y);
    return (near * 2.0 + far) / 12.0;
})"});
    return blur;
}

} // namespace

std::shared_ptr<const Texture> BlurFrame()
{
    auto& renderer = Renderer::Current();
    const Vector2 screen = CurrentScreen().size;
    const auto size = [&](int level) {
        return std::pair(
            std::max(static_cast<int>(screen.x) >> level, 1), std::max(static_cast<int>(screen.y) >> level, 1));
    };
    const auto temporary = [&](int level) { return renderer.Temporary(size(level).first, size(level).second); };

    const auto half = temporary(1);
    renderer.CaptureInto(*half);
    auto result = RenderTexture::Make(size(2).first, size(2).second);
    renderer.Blit(*half, *result, &Blur(), 0);
    const auto eighth = temporary(3);
    const auto sixteenth = temporary(4);
    renderer.Blit(*result, *eighth, &Blur(), 0);
    renderer.Blit(*eighth, *sixteenth, &Blur(), 0);
    renderer.Blit(*sixteenth, *eighth, &Blur(), 1);
    renderer.Blit(*eighth, *result, &Blur(), 1);
    return result;
}

} // namespace Platform
