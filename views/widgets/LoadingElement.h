#pragma once

#include "views/widgets/SkewAndGradient.h"

#include <vector>

namespace ZUB
{

// A row of dots that light up one after the other, once a second. They appear after a short delay, so that quick loads
// show nothing.
class LoadingElement : public Platform::Component
{
public:
    std::vector<Platform::Ref<Platform::Graphic>> images;
    std::vector<Platform::Ref<SkewAndGradient>> imagesSkewAndGradient;

    void SetTime(double time, float opacity = 1);

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    double _waited = 0; // in seconds
};

} // namespace ZUB
