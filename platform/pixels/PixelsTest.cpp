#include "platform/pixels/Pixels.h"

#include "platform/base/Random.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <turbojpeg.h>

namespace Platform
{
namespace
{

using testing::HasSubstr;
using testing::ThrowsMessage;

Pixels Picture(int width, int height)
{
    Pixels pixels{width, height, {}};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            for (const int value : {x * 5, y * 7, (x * y) % 251, 255 - (x ^ y)})
                pixels.rgba.push_back(static_cast<std::uint8_t>(value));
    return pixels;
}

std::string EncodeJpeg(const Pixels& pixels)
{
    const tjhandle encoder = tjInitCompress();
    unsigned char* data = nullptr;
    unsigned long size = 0;
    tjCompress2(
        encoder, pixels.rgba.data(), pixels.width, 0, pixels.height, TJPF_RGBA, &data, &size, TJSAMP_420, 90, 0);
    std::string jpeg(reinterpret_cast<char*>(data), size);
    tjFree(data);
    tjDestroy(encoder);
    return jpeg;
}

TEST(PixelsTest, PngKeepsEveryPixel)
{
    const Pixels picture = Picture(37, 21);
    EXPECT_EQ(DecodeImage(EncodePng(picture), "a.png"), picture);
}

TEST(PixelsTest, JpegIsReadFromTheTop)
{
    Pixels picture{16, 16, std::vector<std::uint8_t>(16 * 16 * 4, 255)};
    std::fill_n(picture.rgba.begin(), 16 * 8 * 4, 0);
    const Pixels read = DecodeImage(EncodeJpeg(picture), "a.jpg");
    ASSERT_EQ(read.width, 16);
    EXPECT_LT(read.rgba[0], 10);
    EXPECT_EQ(read.rgba[3], 255);
    EXPECT_GT(read.rgba[16 * 15 * 4], 245);
}

TEST(PixelsTest, ErrorsNameTheSource)
{
    std::string huge = EncodePng(Picture(4, 4));
    huge.replace(16, 8, std::string_view("\0\xff\xff\xff\0\xff\xff\xff", 8)); // 16 million pixels wide and high
    for (const std::string& bytes :
         {std::string(), std::string("GIF89a"), huge, EncodePng(Picture(9, 9)).substr(0, 60)})
        EXPECT_THAT(
            [&] { DecodeImage(bytes, "portraits/Ada.png"); },
            ThrowsMessage<std::runtime_error>(HasSubstr("portraits/Ada.png")));
}

// Pictures come from players and services. A damaged file may still give a picture or throw, but never crash.
TEST(PixelsTest, DamagedImagesNeverCrash)
{
    const Pixels picture = Picture(64, 48);
    Random random(1);
    int failures = 0;
    for (const std::string& whole : {EncodePng(picture), EncodeJpeg(picture)})
    {
        const int size = static_cast<int>(whole.size());
        for (int i = 0; i < 1000; ++i)
        {
            std::string damaged = whole;
            if (i % 4 == 0)
                damaged.resize(static_cast<std::size_t>(random.Range(0, size)));
            else
                for (int flips = random.Range(1, 5); flips > 0; --flips)
                    damaged[static_cast<std::size_t>(random.Range(0, i % 2 ? size : 200))] ^=
                        static_cast<char>(1 << random.Range(0, 8));
            try
            {
                const Pixels read = DecodeImage(damaged, "damaged");
                ASSERT_EQ(read.rgba.size(), std::size_t{4} * read.width * read.height);
            }
            catch (const std::runtime_error& error)
            {
                ASSERT_THAT(error.what(), HasSubstr("damaged"));
                ++failures;
            }
        }
    }
    EXPECT_GT(failures, 1000);
}

} // namespace
} // namespace Platform
