#pragma once

#include "platform/figure/FigureClip.h"

#include <string_view>
#include <vector>

namespace Art
{

// A body's bones, as posed by a clip at one tick.
class Moment
{
public:
    Moment(const Platform::FigureClip& clip, const Platform::Skeleton& body, int tick);

    const Platform::Matrix& BoneOf(Platform::Joint joint) const { return At(_body->Find(joint)); }
    const Platform::Matrix& BoneOf(std::string_view name) const { return At(_body->Find(name)); }
    Platform::Vector3 PlaceOf(Platform::Joint joint) const { return BoneOf(joint).origin; }

private:
    const Platform::Matrix& At(int bone) const { return _bones[static_cast<std::size_t>(bone)]; }

    const Platform::Skeleton* _body;
    std::vector<Platform::Matrix> _bones;
};

} // namespace Art
