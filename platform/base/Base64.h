#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Platform
{

// The standard alphabet, padded, without line breaks.
std::string EncodeBase64(std::string_view bytes);
// std::nullopt unless the text is Base64 in exactly this form.
std::optional<std::string> DecodeBase64(std::string_view text);

} // namespace Platform
