#include "fighters/Moment.h"

namespace Art
{

Moment::Moment(const Platform::FigureClip& clip, const Platform::Skeleton& body, int tick)
    : _body(&body), _bones(body.Size())
{
    Platform::Posture posture(body.Size());
    clip.Sample(body, static_cast<float>(tick) / 60, posture);
    ToFigure(body, posture, _bones);
}

} // namespace Art
