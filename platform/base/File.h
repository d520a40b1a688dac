#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace Platform
{

constexpr std::size_t k_defaultFileLimit = std::size_t{64} << 20; // 64 MB

// The whole file. Throws std::runtime_error, naming the file, when it can't be read or is larger than the limit.
std::string ReadFile(const std::string& path, std::size_t limit = k_defaultFileLimit);

// Replaces the file atomically and creates its folder if needed: after a crash, it has either the old or the new
// content. Throws std::runtime_error, naming the file, when that fails; the old content is then kept. A file keeps its
// permissions; a new one is private to the user.
void WriteFile(const std::string& path, std::string_view content);

// Removes temporary files that WriteFile left behind when the program was killed. Keeps those of the last minute, as
// another process may still be writing them.
void RemoveLeftovers(const std::string& path);

} // namespace Platform
