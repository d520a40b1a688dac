#include "platform/text/FontFamily.h"

#include "platform/text/Font.h"

#include <stdexcept>

namespace Platform
{

FontFamily::FontFamily(const std::vector<std::string>& paths)
{
    if (paths.empty())
        throw std::runtime_error("A font family needs a font");
    for (const std::string& path : paths)
        _fonts.push_back(Font::Load(path));
}

FontFamily::~FontFamily() = default;

} // namespace Platform
