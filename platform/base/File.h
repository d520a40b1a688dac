#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace Platform
{

constexpr std::size_t k_usualFileLimit = std::size_t{64} << 20; // bytes

// The whole file. Throws std::runtime_error, naming the file, when it can't be read or is larger than the limit.
std::string ReadFile(const std::string& path, std::size_t limit = k_usualFileLimit);

// Replaces the file in one step and makes its folder if needed: after a crash either the old or the new content is
// there, whole. Throws std::runtime_error, naming the file, when that fails; the old content then stands.
void WriteFile(const std::string& path, std::string_view content);

// Removes what a program left beside the file when it was killed while it wrote. Files of the last minute may still be
// written by another one.
void RemoveLeftovers(const std::string& path);

} // namespace Platform
