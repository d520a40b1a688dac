#include "views/common/BlurredBackground.h"

#include "platform/drawing/Image.h"
#include "platform/drawing/Renderer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pictures/Material.h"
#include "platform/scene/Place.h"
#include "platform/scene/Screen.h"

#include <algorithm>
#include <array>

namespace ZUB
{

using namespace Platform;

namespace
{

// Each texel is the mean of four that lie between its neighbours.
const Material& Blur()
{
    static const Material blur("Blur", {R"(
vec4 Shade()
{
    vec2 texel = 1.0 / vec2(textureSize(image, 0).xy);
    vec2 other = vec2(texel.x, -texel.y);
    vec2 place = channel0.xy;
    return (Texel(place + texel) + Texel(place - texel) + Texel(place + other) + Texel(place - other)) / 4.0;
})"});
    return blur;
}

// Down to a sixteenth and back up, to half the size: nobody sees the difference.
std::shared_ptr<const Texture> TakeBlurredPicture()
{
    auto& renderer = Renderer::Current();
    const Vector2 size = CurrentScreen().size;
    std::array<std::shared_ptr<RenderTexture>, 5> levels;
    for (std::size_t i = 0; i < levels.size(); ++i)
        levels[i] =
            renderer.Temporary(std::max(static_cast<int>(size.x) >> i, 1), std::max(static_cast<int>(size.y) >> i, 1));
    renderer.CaptureInto(*levels[0]);
    for (std::size_t i = 1; i < levels.size(); ++i)
        renderer.Blit(*levels[i - 1], *levels[i], &Blur());
    for (std::size_t i = levels.size() - 1; i > 1; --i)
        renderer.Blit(*levels[i], *levels[i - 1], &Blur());
    return levels[1];
}

} // namespace

void BlurredBackground::OnStart() { _showing = Show(*this, Frames(), UntilDestroyed()); }

Task<> BlurredBackground::Show(Ref<BlurredBackground> background, FrameLoop& frames, CancellationToken token)
{
    co_await frames.EndOfFrame(token); // the screen itself is still faded out, or beyond the edge
    auto& image = background->Object().Add<RawImage>();
    image.SetTexture(TakeBlurredPicture());
}

BlurredBackground& AddBlurredBackground(SceneObject& parent)
{
    return parent.AddChild("Blurred background", Fill()).Add<BlurredBackground>();
}

} // namespace ZUB
