#include "platform/pixels/Pixels.h"

#include "platform/base/Text.h"

#include <png.h>

#include <memory>
#include <stdexcept>
#include <turbojpeg.h>

namespace Platform
{
namespace
{

[[noreturn]] void Fail(std::string_view source, std::string_view reason)
{
    throw std::runtime_error(Format("{0} can't be read as an image: {1}", source, reason));
}

// Checks the size before allocating memory, because the file may claim anything.
Pixels MakeImage(std::int64_t width, std::int64_t height, std::string_view source, int longestSide)
{
    if (width < 1 || height < 1 || width > longestSide || height > longestSide)
        Fail(source, Format("its size is {0} x {1}", width, height));
    Pixels pixels{static_cast<int>(width), static_cast<int>(height), {}};
    pixels.rgba.resize(static_cast<std::size_t>(4 * width * height));
    return pixels;
}

Pixels DecodePng(std::string_view bytes, std::string_view source, int longestSide)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    const std::unique_ptr<png_image, decltype(&png_image_free)> end(&image, png_image_free);

    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()))
        Fail(source, image.message);
    image.format = PNG_FORMAT_RGBA;
    Pixels pixels = MakeImage(image.width, image.height, source, longestSide);
    if (!png_image_finish_read(&image, nullptr, pixels.rgba.data(), 0, nullptr))
        Fail(source, image.message);
    return pixels;
}

Pixels DecodeJpeg(std::string_view bytes, std::string_view source, int longestSide)
{
    const std::unique_ptr<void, decltype(&tjDestroy)> decoder(tjInitDecompress(), tjDestroy);
    const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
    int width = 0;
    int height = 0;
    int subsampling = 0;
    int colours = 0;
    if (tjDecompressHeader3(decoder.get(), data, bytes.size(), &width, &height, &subsampling, &colours) != 0)
        Fail(source, tjGetErrorStr2(decoder.get()));
    Pixels pixels = MakeImage(width, height, source, longestSide);
    // Fails on warnings, too, because they mean that the rest of the picture is grey. The scan limit stops progressive
    // files with a million scans.
    if (tjDecompress2(
            decoder.get(), data, bytes.size(), pixels.rgba.data(), width, 0, height, TJPF_RGBA,
            TJFLAG_LIMITSCANS | TJFLAG_STOPONWARNING) != 0)
        Fail(source, tjGetErrorStr2(decoder.get()));
    return pixels;
}

} // namespace

Pixels DecodeImage(std::string_view bytes, std::string_view source, int longestSide)
{
    if (bytes.starts_with("\x89PNG"))
        return DecodePng(bytes, source, longestSide);
    if (bytes.starts_with("\xFF\xD8"))
        return DecodeJpeg(bytes, source, longestSide);
    Fail(source, "it is neither PNG nor JPEG");
}

std::string EncodePng(const Pixels& pixels)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(pixels.width);
    image.height = static_cast<png_uint_32>(pixels.height);
    image.format = PNG_FORMAT_RGBA;

    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string png(size, '\0');
    if (!png_image_write_to_memory(&image, png.data(), &size, 0, pixels.rgba.data(), 0, nullptr))
        throw std::runtime_error(std::string("A picture can't be written as PNG: ") + image.message);
    png.resize(size);
    return png;
}

} // namespace Platform
