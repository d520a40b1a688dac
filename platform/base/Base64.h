#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Platform
{

// The standard alphabet, padded, without line breaks.
std::string EncodeBase64(std::string_view bytes);
// std::nullopt for anything else.
std::optional<std::string> DecodeBase64(std::string_view text);

} // namespace Platform
