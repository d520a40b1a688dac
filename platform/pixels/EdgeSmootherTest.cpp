#include "platform/pixels/EdgeSmoother.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace Platform
{
namespace
{

constexpr int k_size = 60;
constexpr std::uint32_t k_black = 0xFF000000;
constexpr std::uint32_t k_white = 0xFFFFFFFF;

// A picture that is white on one side of a line and black on the other, with samples² samples per pixel.
std::vector<std::uint32_t> Half(float slope, int samples)
{
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < k_size; ++y)
        for (int x = 0; x < k_size; ++x)
        {
            int hits = 0;
            for (int i = 0; i < samples * samples; ++i)
            {
                const auto at = [samples](int pixel, int sample) {
                    return static_cast<float>(pixel) +
                           (static_cast<float>(sample) + 0.5F) / static_cast<float>(samples);
                };
                hits += at(y, i / samples) > 15 + slope * at(x, i % samples);
            }
            const auto tone = static_cast<std::uint32_t>(hits * 255 / (samples * samples));
            pixels.push_back(0xFF000000 | tone << 16 | tone << 8 | tone);
        }
    return pixels;
}

int Difference(const std::vector<std::uint32_t>& a, const std::vector<std::uint32_t>& b)
{
    int sum = 0;
    for (std::size_t i = 0; i < a.size(); ++i)
        sum += std::abs(static_cast<int>(a[i] & 0xFF) - static_cast<int>(b[i] & 0xFF));
    return sum;
}

TEST(EdgeSmootherTest, FindsTheLineThatWasMeant)
{
    for (const float slope : {0.07F, 0.2F, 0.45F, 0.8F})
    {
        SCOPED_TRACE(slope);
        const std::vector<std::uint32_t> meant = Half(slope, 8);
        const std::vector<std::uint32_t> stepped = Half(slope, 1);
        std::vector<std::uint32_t> smoothed = stepped;
        EdgeSmoother().Smooth(smoothed, k_size, k_size);
        EXPECT_LT(Difference(smoothed, meant), Difference(stepped, meant) * 6 / 10);
    }
}

TEST(EdgeSmootherTest, LeavesStraightEdgesSharp)
{
    std::vector<std::uint32_t> pixels(k_size * k_size, k_black);
    for (int y = 10; y < 40; ++y)
        std::fill_n(pixels.begin() + y * k_size + 20, 17, k_white);
    const std::vector<std::uint32_t> former = pixels;
    EdgeSmoother().Smooth(pixels, k_size, k_size);
    int changed = 0;
    for (std::size_t i = 0; i < pixels.size(); ++i)
        changed += pixels[i] != former[i];
    EXPECT_EQ(changed, 0);
}

} // namespace
} // namespace Platform
