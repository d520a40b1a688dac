#include "platform/text/FontFamily.h"

#include "platform/base/Log.h"
#include "platform/text/Font.h"

#include <filesystem>
#include <stdexcept>

namespace Platform
{

FontFamily::FontFamily(const std::vector<std::string>& paths)
{
    if (paths.empty())
        throw std::runtime_error("A font family needs a font");
    for (const std::string& path : paths)
        _fonts.push_back(Font::Load(path));
    if (const char* emoji = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf"; std::filesystem::exists(emoji))
        try
        {
            _emoji = Font::Load(emoji);
        }
        catch (const std::exception& damage) // not fatal, because this font comes from the system, not with the app
        {
            Log::Warning("There are no emoji: " + std::string(damage.what()));
        }
}

FontFamily::~FontFamily() = default;

} // namespace Platform
