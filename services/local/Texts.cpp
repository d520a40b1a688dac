#include "services/local/Texts.h"

#include "services/BackendError.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <span>

namespace ZUB
{
namespace
{

std::string Hex(std::span<const unsigned char> bytes)
{
    constexpr std::string_view k_digits = "0123456789abcdef";
    std::string text;
    for (const unsigned char byte : bytes)
        text += {k_digits[byte >> 4], k_digits[byte & 15]};
    return text;
}

} // namespace

std::string DateText(std::int64_t time)
{
    const std::chrono::sys_seconds date{std::chrono::seconds(time)};
    const auto day = std::chrono::floor<std::chrono::days>(date);
    const std::chrono::year_month_day ymd(day);
    const std::chrono::hh_mm_ss clock(date - day);

    char text[32];
    std::snprintf(
        text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02dZ", static_cast<int>(ymd.year()),
        static_cast<unsigned>(ymd.month()), static_cast<unsigned>(ymd.day()), static_cast<int>(clock.hours().count()),
        static_cast<int>(clock.minutes().count()), static_cast<int>(clock.seconds().count()));
    return text;
}

std::string RandomId()
{
    std::array<unsigned char, 16> bytes;
    if (RAND_bytes(bytes.data(), bytes.size()) != 1)
        throw std::runtime_error("The system gives no random numbers");
    return Hex(bytes);
}

std::string Digest(std::string_view secret)
{
    std::array<unsigned char, 32> digest;
    EVP_Digest(secret.data(), secret.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    return Hex(digest);
}

std::string HmacSha256(std::string_view key, std::string_view text)
{
    std::array<unsigned char, 32> code;
    HMAC(
        EVP_sha256(), key.data(), static_cast<int>(key.size()), reinterpret_cast<const unsigned char*>(text.data()),
        text.size(), code.data(), nullptr);
    return Hex(code);
}

const std::string& Bounded(const std::string& text)
{
    constexpr std::size_t k_longestText = 10'000; // bytes
    if (text.size() > k_longestText)
        throw BackendException({BackendErrorCode::InvalidRequest, "The text is too long to be stored"});
    return text;
}

} // namespace ZUB
