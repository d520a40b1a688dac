#include "platform/base/File.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Screen.h"
#include "platform/ui/Interface.h"
#include "tools/gallery/Booklet.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Showcase.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace Gallery
{
namespace
{

using namespace Platform;

constexpr int k_width = 360;
constexpr int k_height = 640;
constexpr int k_tolerance = 2; // of 255: processors round a little differently

// Describes the differences; empty if there are none.
std::string Differences(const Pixels& expected, const Pixels& actual)
{
    if (expected.width != actual.width || expected.height != actual.height)
        return Format("is {0}x{1} instead of {2}x{3}", actual.width, actual.height, expected.width, expected.height);
    int count = 0;
    int left = actual.width;
    int top = actual.height;
    int right = 0;
    int bottom = 0;
    for (int y = 0; y < actual.height; ++y)
        for (int x = 0; x < actual.width; ++x)
        {
            const std::size_t pixel = std::size_t{4} * (y * actual.width + x);
            int difference = 0;
            for (std::size_t part = pixel; part < pixel + 4; ++part)
                difference = std::max(difference, std::abs(expected.rgba[part] - actual.rgba[part]));
            if (difference <= k_tolerance)
                continue;
            ++count;
            left = std::min(left, x);
            top = std::min(top, y);
            right = std::max(right, x);
            bottom = std::max(bottom, y);
        }
    return count == 0 ? ""
                      : Format("differs in {0} pixels from ({1}, {2}) to ({3}, {4})", count, left, top, right, bottom);
}

struct PicturesTest : testing::TestWithParam<const char*>
{};

TEST_P(PicturesTest, APageLooksAsItDid)
{
    FrameLoop frames;
    Interface interface(frames, "Gallery", k_width, k_height);
    Showcase& showcase = ShowcaseOf(AddBooklet(*FindPage(GetParam())));
    while (showcase.IsLoading())
        frames.Step(0);
    for (int i = 0; i < 60; ++i)
        frames.Step(1.0 / 60);
    const Pixels actual = interface.renderer.Capture();

    const std::string path = Format("tools/gallery/pictures/{0}.png", GetParam());
    if (std::getenv("RENEW_PICTURES"))
        return WriteFile(path, EncodePng(actual));
    const std::string differences = Differences(DecodeImage(ReadFile(path), path), actual);
    if (differences.empty())
        return;
    const std::string now = std::filesystem::temp_directory_path() / (std::string(GetParam()) + ".png");
    WriteFile(now, EncodePng(actual));
    FAIL() << path << " " << differences << ". It looks like " << now
           << " now. If that is better: RENEW_PICTURES=1 ./test gallery";
}

INSTANTIATE_TEST_SUITE_P(
    , PicturesTest, testing::Values("style", "pictures", "stage", "text", "layout"),
    [](const auto& info) { return std::string(info.param); });

} // namespace
} // namespace Gallery
