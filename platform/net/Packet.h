#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// Serialises a message, with integers and floats in little-endian order.
class PacketWriter
{
public:
    void Byte(std::uint8_t value) { _bytes.push_back(value); }
    void Bytes(std::span<const std::uint8_t> values) { _bytes.insert(_bytes.end(), values.begin(), values.end()); }
    void Int(std::int32_t value);
    void Float(float value);
    // Length-prefixed UTF-8. A text that is too long is truncated at a character boundary.
    void Text(std::string_view text, std::size_t mostBytes);

    const std::vector<std::uint8_t>& Written() const { return _bytes; }
    void Clear() { _bytes.clear(); }

private:
    std::vector<std::uint8_t> _bytes;
};

// Deserialises a message. Missing data reads as zero or empty; check IsWhole at the end.
class PacketReader
{
public:
    explicit PacketReader(std::span<const std::uint8_t> bytes) : _rest(bytes) {}

    std::uint8_t Byte();
    std::vector<std::uint8_t> Bytes(std::int64_t count);
    std::int32_t Int();
    float Float();
    std::string Text(std::size_t mostBytes);

    // Marks the message as malformed, for values that can be read but make no sense.
    void Reject() { _isMalformed = true; }
    // Whether everything was valid, and no bytes are left.
    bool IsWhole() const { return !_isMalformed && _rest.empty(); }
    bool IsMalformed() const { return _isMalformed; }

private:
    std::span<const std::uint8_t> Take(std::int64_t count);

    std::span<const std::uint8_t> _rest;
    bool _isMalformed = false;
};

} // namespace Platform
