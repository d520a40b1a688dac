#include "simulation/HitDefData.h"

#include "simulation/Trigonometry.h"

namespace ZUB
{

HitBox::HitBox(Float2 offset, float angle, float minDistance, float maxDistance)
    : offset(offset), angle(angle), minDistance(minDistance), maxDistance(maxDistance),
      angleCosine(CosineOfDegrees(angle))
{}

} // namespace ZUB
