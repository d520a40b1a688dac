#include "views/widgets/LoadingElement.h"

#include "platform/frame/FrameLoop.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{

using namespace Platform;

void LoadingElement::OnEnable()
{
    _waited = 0;
    SetTime(0, 0);
}

void LoadingElement::OnUpdate()
{
    constexpr double k_fadeInDelay = 0.15; // seconds before the dots fade in; the fade takes as long
    _waited += Frames().FrameDuration();
    SetTime(Frames().GameTime(), static_cast<float>(std::clamp(_waited / k_fadeInDelay - 1, 0.0, 1.0)));
}

void LoadingElement::SetTime(double time, float opacity)
{
    constexpr float k_minAlpha = 0.3F;
    const auto count = static_cast<double>(images.size());
    for (std::size_t i = 0; i < images.size(); ++i)
    {
        const double turn = static_cast<double>(i) / count + time;
        const float alpha = opacity * (k_minAlpha + (1 - k_minAlpha) * static_cast<float>(turn - std::floor(turn)));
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
