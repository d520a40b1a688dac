#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// Writes a message's bytes, whole numbers and floats in little-endian order.
class PacketWriter
{
public:
    void Byte(std::uint8_t value) { _bytes.push_back(value); }
    void Bytes(std::span<const std::uint8_t> values) { _bytes.insert(_bytes.end(), values.begin(), values.end()); }
    void Int(std::int32_t value);
    void Float(float value);
    // UTF-8 with its length in front. What doesn't fit is cut off between two characters.
    void Text(std::string_view text, std::size_t mostBytes);

    const std::vector<std::uint8_t>& Written() const { return _bytes; }
    void Clear() { _bytes.clear(); }

private:
    std::vector<std::uint8_t> _bytes;
};

// Reads them back. What isn't there reads as nothing; look at the end whether all was well.
class PacketReader
{
public:
    explicit PacketReader(std::span<const std::uint8_t> bytes) : _rest(bytes) {}

    std::uint8_t Byte();
    std::vector<std::uint8_t> Bytes(std::int64_t count);
    std::int32_t Int();
    float Float();
    std::string Text(std::size_t mostBytes);

    // For what is of the right length and still makes no sense.
    void Reject() { _isMalformed = true; }
    // Everything made sense, and nothing is left.
    bool IsWhole() const { return !_isMalformed && _rest.empty(); }
    bool IsMalformed() const { return _isMalformed; }

private:
    std::span<const std::uint8_t> Take(std::int64_t count);

    std::span<const std::uint8_t> _rest;
    bool _isMalformed = false;
};

} // namespace Platform
