#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace ZUB
{

// "2026-12-25T10:00:00Z" for seconds since 1970, UTC.
std::string DateText(std::int64_t time);

std::string Hex(std::span<const unsigned char> bytes);

// 32 hexadecimal digits that nobody can guess.
std::string RandomId();

// Tells whether a secret is the same without keeping it: SHA-256, in hexadecimal digits.
std::string Digest(std::string_view secret);

// Only who has the key can make it: HMAC with SHA-256, in hexadecimal digits.
std::string AuthenticationCode(std::string_view key, std::string_view text);

// The text, unless it is longer than what a player may store: then it is refused.
const std::string& Bounded(const std::string& text);

} // namespace ZUB
