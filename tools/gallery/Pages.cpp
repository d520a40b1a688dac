#include "tools/gallery/Pages.h"

#include <algorithm>

namespace Gallery
{
namespace
{

constexpr Page k_pages[] = {
    {"cover", "", BuildCover},
    {"style", "Style", BuildStyle},
    {"pictures", "Pictures", BuildPictures},
    {"stage", "The stage", BuildStage},
    {"text", "Text", BuildText},
    {"languages", "Languages", BuildLanguages},
    {"controls", "Controls", BuildControls},
    {"layout", "Layout", BuildLayout},
    {"list", "A long list", BuildList},
    {"tweens", "Motion", BuildTweens},
    {"sound", "Sound", BuildSound},
};

} // namespace

std::span<const Page> AllPages() { return k_pages; }

const Page* FindPage(std::string_view name)
{
    const auto found = std::ranges::find(k_pages, name, &Page::name);
    return found == std::end(k_pages) ? nullptr : found;
}

} // namespace Gallery
