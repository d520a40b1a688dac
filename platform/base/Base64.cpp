#include "platform/base/Base64.h"

#include <cstdint>

namespace Platform
{
namespace
{

constexpr std::string_view k_alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

} // namespace

std::string EncodeBase64(std::string_view bytes)
{
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3)
    {
        const std::string_view group = bytes.substr(i, 3);
        std::uint32_t bits = 0;
        for (std::size_t byte = 0; byte < 3; ++byte)
            bits = bits << 8 | (byte < group.size() ? static_cast<unsigned char>(group[byte]) : 0U);
        for (std::size_t letter = 0; letter < 4; ++letter)
            text += letter <= group.size() ? k_alphabet[bits >> (18 - 6 * letter) & 63] : '=';
    }
    return text;
}

std::optional<std::string> DecodeBase64(std::string_view text)
{
    if (text.size() % 4 != 0)
        return {};
    const std::size_t end = text.find_last_not_of('=') + 1; // 0 for an empty text, because npos + 1 is 0
    if (text.size() - end > 2)
        return {};

    std::string bytes;
    std::uint32_t bits = 0;
    for (std::size_t i = 0; i < end; ++i)
    {
        const std::size_t value = k_alphabet.find(text[i]);
        if (value == std::string_view::npos)
            return {};
        bits = bits << 6 | static_cast<std::uint32_t>(value);
        if (i % 4 > 0)
            bytes += static_cast<char>(bits >> (6 - 2 * (i % 4)) & 255);
    }
    return bytes;
}

} // namespace Platform
