#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace ZUB
{

// "2026-12-25T10:00:00Z" for seconds since 1970, UTC.
std::string DateText(std::int64_t time);

// 32 hexadecimal digits from a cryptographic random generator.
std::string RandomId();

// The SHA-256 hash, in hexadecimal digits. Secrets are stored only as this hash.
std::string Digest(std::string_view secret);

// HMAC-SHA256, in hexadecimal digits.
std::string HmacSha256(std::string_view key, std::string_view text);

// Returns the text, or throws a BackendException if it is too long to be stored.
const std::string& Bounded(const std::string& text);

} // namespace ZUB
