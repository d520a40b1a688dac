#pragma once

#include "views/widgets/SkewAndGradient.h"

#include <vector>

namespace ZUB
{

// A row of dots that light up one after the other, once a second.
class LoadingElement : public Platform::Component
{
public:
    std::vector<Platform::Ref<Platform::Graphic>> images;
    std::vector<Platform::Ref<SkewAndGradient>> imagesSkewAndGradient;

    void SetTime(double time);

protected:
    void OnUpdate() override;
};

} // namespace ZUB
