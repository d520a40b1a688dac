#include "platform/net/Packet.h"

#include <algorithm>
#include <bit>

namespace Platform
{
namespace
{

bool IsInsideCharacter(char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; }

// The longest prefix that fits and doesn't split a character.
std::string_view Cut(std::string_view text, std::size_t mostBytes)
{
    if (text.size() <= mostBytes)
        return text;
    std::size_t length = mostBytes;
    while (length > 0 && IsInsideCharacter(text[length]))
        length--;
    return text.substr(0, length);
}

} // namespace

void PacketWriter::Int(std::int32_t value)
{
    const auto bits = static_cast<std::uint32_t>(value);
    for (int shift = 0; shift < 32; shift += 8)
        Byte(static_cast<std::uint8_t>(bits >> shift));
}

void PacketWriter::Float(float value) { Int(std::bit_cast<std::int32_t>(value)); }

void PacketWriter::Text(std::string_view text, std::size_t mostBytes)
{
    const std::string_view written = Cut(text, mostBytes);
    Byte(static_cast<std::uint8_t>(written.size()));
    Byte(static_cast<std::uint8_t>(written.size() >> 8));
    _bytes.insert(_bytes.end(), written.begin(), written.end());
}

std::span<const std::uint8_t> PacketReader::Take(std::int64_t count)
{
    if (_isMalformed || count < 0 || count > std::ssize(_rest))
    {
        _isMalformed = true;
        return {};
    }
    const auto taken = _rest.first(static_cast<std::size_t>(count));
    _rest = _rest.subspan(taken.size());
    return taken;
}

std::uint8_t PacketReader::Byte()
{
    const auto byte = Take(1);
    return byte.empty() ? std::uint8_t{0} : byte[0];
}

std::vector<std::uint8_t> PacketReader::Bytes(std::int64_t count)
{
    const auto bytes = Take(count);
    return {bytes.begin(), bytes.end()};
}

std::int32_t PacketReader::Int()
{
    std::uint32_t bits = 0;
    int shift = 0;
    for (const std::uint8_t byte : Take(4))
    {
        bits |= static_cast<std::uint32_t>(byte) << shift;
        shift += 8;
    }
    return static_cast<std::int32_t>(bits);
}

float PacketReader::Float() { return std::bit_cast<float>(Int()); }

std::string PacketReader::Text(std::size_t mostBytes)
{
    const std::uint8_t low = Byte();
    const auto length = static_cast<std::size_t>(low | Byte() << 8);
    if (length > mostBytes)
        _isMalformed = true;
    const auto text = Take(static_cast<std::int64_t>(length));
    return {text.begin(), text.end()};
}

} // namespace Platform
