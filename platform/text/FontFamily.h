#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Platform
{

class Font;

// A main font and its fallbacks for other scripts, in the order in which they are searched for a character. Emoji come
// from the system's font: if that is missing or damaged, emoji are shown as boxes.
class FontFamily
{
public:
    // Throws std::runtime_error that names the file if one of these files is damaged.
    explicit FontFamily(const std::vector<std::string>& paths);
    ~FontFamily();

    const std::vector<std::shared_ptr<const Font>>& Fonts() const { return _fonts; }
    const Font* Emoji() const { return _emoji.get(); } // may be null

private:
    std::vector<std::shared_ptr<const Font>> _fonts;
    std::shared_ptr<const Font> _emoji;
};

} // namespace Platform
