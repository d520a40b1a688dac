#include "simulation/Trigonometry.h"

#include <cmath>

namespace ZUB
{
namespace
{

// Taylor series for angles up to an eighth of a turn, in radians. The error is far below a double's precision.
double SineOfSmall(double x)
{
    const double s = x * x;
    double sum = -1.0 / 1307674368000.0;
    sum = sum * s + 1.0 / 6227020800.0;
    sum = sum * s - 1.0 / 39916800.0;
    sum = sum * s + 1.0 / 362880.0;
    sum = sum * s - 1.0 / 5040.0;
    sum = sum * s + 1.0 / 120.0;
    sum = sum * s - 1.0 / 6.0;
    return x + x * s * sum;
}

double CosineOfSmall(double x)
{
    const double s = x * x;
    double sum = 1.0 / 20922789888000.0;
    sum = sum * s - 1.0 / 87178291200.0;
    sum = sum * s + 1.0 / 479001600.0;
    sum = sum * s - 1.0 / 3628800.0;
    sum = sum * s + 1.0 / 40320.0;
    sum = sum * s - 1.0 / 720.0;
    sum = sum * s + 1.0 / 24.0;
    sum = sum * s - 1.0 / 2.0;
    return 1.0 + s * sum;
}

// The sine of the angle plus `quarterTurnsAhead` quarter turns.
float SineOf(float degrees, double quarterTurnsAhead)
{
    if (!(std::abs(degrees) < 0x1p24f))
        degrees = 0; // above this, floats can't represent every whole degree

    const float radians = degrees * 0.017453292f; // has to be a float: its rounding affects the result
    const double quarters = std::floor(radians * 0x1.45f306dc9c883p-1 + 0.5);

    // Cody-Waite range reduction: pi / 2 in three parts, so that the first subtraction is exact.
    const double rest =
        radians - quarters * 0x1.921fb544p+0 - quarters * 0x1.0b4611a6p-34 - quarters * 0x1.3198a2e037073p-69;

    const double turned = quarters + quarterTurnsAhead;
    switch (static_cast<int>(turned - 4 * std::floor(turned / 4)))
    {
    case 0:
        return static_cast<float>(SineOfSmall(rest));
    case 1:
        return static_cast<float>(CosineOfSmall(rest));
    case 2:
        return static_cast<float>(-SineOfSmall(rest));
    default:
        return static_cast<float>(-CosineOfSmall(rest));
    }
}

} // namespace

float SineOfDegrees(float degrees) { return SineOf(degrees, 0); }
float CosineOfDegrees(float degrees) { return SineOf(degrees, 1); }

} // namespace ZUB
