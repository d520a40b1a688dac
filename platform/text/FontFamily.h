#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Platform
{

class Font;

// Fonts in the order in which they are asked for a character: the one that gives the look, then those for other
// scripts.
class FontFamily
{
public:
    // Throws std::runtime_error that names the file when one is damaged.
    explicit FontFamily(const std::vector<std::string>& paths);
    ~FontFamily();

    const std::vector<std::shared_ptr<const Font>>& Fonts() const { return _fonts; }

private:
    std::vector<std::shared_ptr<const Font>> _fonts;
};

} // namespace Platform
