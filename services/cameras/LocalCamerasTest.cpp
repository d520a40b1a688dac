#include "services/cameras/LocalCameras.h"

#include "platform/base/File.h"
#include "platform/base/Jobs.h"
#include "platform/base/LogCapture.h"
#include "platform/pixels/Pixels.h"
#include "services/cameras/PhotoOrientation.h"
#include "services/cameras/VideoFeed.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace ZUB
{
namespace
{

using namespace std::string_literals;
using Platform::Pixels;

// A JPEG header with an Exif orientation, in either byte order.
std::string HeadOf(char orientation, bool isBigEndian)
{
    const std::string tiff = isBigEndian ? "MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0"s + orientation + "\0\0"s
                                         : "II*\0\x08\0\0\0\x01\0\x12\x01\x03\0\x01\0\0\0"s + orientation + "\0\0\0"s;
    const std::string exif = "Exif\0\0"s + tiff;
    return "\xFF\xD8\xFF\xE0\0\x04xx\xFF\xE1\0"s + static_cast<char>(exif.size() + 2) + exif + "\xFF\xDA"s;
}

TEST(LocalCamerasTest, ReadsHowAPhoneWasHeld)
{
    for (const bool isBigEndian : {true, false})
    {
        EXPECT_EQ(OrientationOf(HeadOf(1, isBigEndian)), PhotoOrientation());
        EXPECT_EQ(OrientationOf(HeadOf(6, isBigEndian)), (PhotoOrientation{false, 90}));
        EXPECT_EQ(OrientationOf(HeadOf(5, isBigEndian)), (PhotoOrientation{true, 90}));
        EXPECT_EQ(OrientationOf(HeadOf(77, isBigEndian)), PhotoOrientation());
    }
    // Truncated and corrupted files must not crash or hang the reader.
    const std::string whole = HeadOf(6, true);
    for (std::size_t i = 0; i < whole.size(); i++)
    {
        OrientationOf(std::string_view(whole).substr(0, i));
        std::string damaged = whole;
        damaged[i] = '\xFF';
        OrientationOf(damaged);
    }
}

TEST(LocalCamerasTest, APictureStandsInForACamera)
{
    const TestFolder folder;
    const Platform::Log::Capture log;
    const std::string path = folder.File("me.png");
    Pixels picture{400, 300, std::vector<std::uint8_t>(std::size_t{4} * 400 * 300, 200)};
    Platform::WriteFile(path, EncodePng(picture));

    Platform::Jobs jobs(1);
    jobs.RunInPlace();
    LocalCameras cameras(jobs);
    const auto hasPicture = [&] { return std::ranges::any_of(cameras.Devices(), &CameraDevice::isPicture); };
    cameras.DropPicture(path);
    EXPECT_FALSE(hasPicture()) << "nobody has asked for one";
    std::string added;
    const auto dialog = cameras.Added().Subscribe([&](const CameraDevice& device) { added = device.name; });
    cameras.DropPicture(path);
    EXPECT_TRUE(hasPicture());

    const auto feed = cameras.Open(added, 150, 200);
    ASSERT_TRUE(feed);
    const auto frame = feed->TakeFrame();
    ASSERT_TRUE(frame);
    EXPECT_EQ(frame->pixels->width, 200);
    EXPECT_EQ(frame->pixels->height, 150);
    EXPECT_EQ(frame->pixels->rgba[0], 200);
    EXPECT_FALSE(feed->TakeFrame()) << "it doesn't change";
    EXPECT_FALSE(feed->HasFailed());

    EXPECT_FALSE(cameras.Open("nobody's", 150, 200));
    Platform::WriteFile(path, "no picture");
    EXPECT_TRUE(cameras.Open(path, 150, 200)->HasFailed());
}

TEST(LocalCamerasTest, ReadsWhatCamerasSend)
{
    const std::vector<std::uint8_t> redAndBlack{81, 90, 81, 240, 16, 128, 16, 128};
    const Pixels pixels = FromYuyv(redAndBlack, 2, 2, 4);
    EXPECT_GE(pixels.rgba[0], 250);
    EXPECT_LE(pixels.rgba[1], 5);
    EXPECT_EQ(pixels.rgba[8], 0);
    EXPECT_THROW(FromYuyv(redAndBlack, 2, 3, 4), std::runtime_error);
}

} // namespace
} // namespace ZUB
