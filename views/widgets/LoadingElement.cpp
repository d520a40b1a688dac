#include "views/widgets/LoadingElement.h"

#include "platform/frame/FrameLoop.h"

#include <cmath>

namespace ZUB
{

using namespace Platform;

void LoadingElement::OnUpdate() { SetTime(Frames().GameTime()); }

void LoadingElement::SetTime(double time)
{
    constexpr float k_leastAlpha = 0.3F;
    const auto count = static_cast<double>(images.size());
    for (std::size_t i = 0; i < images.size(); ++i)
    {
        const double turn = static_cast<double>(i) / count + time;
        const float alpha = k_leastAlpha + (1 - k_leastAlpha) * static_cast<float>(turn - std::floor(turn));
        const auto faded = [alpha](Color color) {
            color.a = alpha;
            return color;
        };
        if (images[i])
            images[i]->SetColor(faded(images[i]->GetColor()));
        if (i < imagesSkewAndGradient.size() && imagesSkewAndGradient[i])
            imagesSkewAndGradient[i]->SetGradientColor(faded(imagesSkewAndGradient[i]->GradientColor()));
    }
}

} // namespace ZUB
