#include "tools/gallery/Pages.h"

#include <algorithm>

namespace Gallery
{
using ZUB::Area;

namespace
{

constexpr Page k_pages[] = {
    {"cover", "", BuildCover},
    {"style", "Style", BuildStyle},
    {"areas", "Areas", BuildAreas},
    {"pictures", "Pictures", BuildPictures, Area::store},
    {"stage", "The stage", BuildStage},
    {"text", "Text", BuildText, Area::rankings},
    {"languages", "Languages", BuildLanguages, Area::friends},
    {"controls", "Controls", BuildControls, Area::trainings},
    {"bars", "Bars", BuildBars, Area::home},
    {"effects", "Effects", BuildEffects, Area::store},
    {"small", "Small things", BuildSmall, Area::trainings},
    {"notices", "Notices", BuildNotices, Area::home},
    {"layout", "Layout", BuildLayout, Area::avatar},
    {"list", "A long list", BuildList, Area::cards},
    {"tweens", "Motion", BuildTweens, Area::home},
    {"sound", "Sound", BuildSound, Area::friends},
    {"cards", "Cards", BuildCards, Area::cards},
    {"collection", "The collection", BuildCollection, Area::cards},
    {"movesets", "Move sets", BuildMoveSets, Area::cards},
    {"reveal", "", BuildReveal, Area::cards},
    {"fight", "", BuildFight},
    {"lessons", "", BuildLessons},
    {"rewards", "Rewards", BuildRewards, Area::trainings},
};

} // namespace

std::span<const Page> AllPages() { return k_pages; }

const Page* FindPage(std::string_view name)
{
    const auto found = std::ranges::find(k_pages, name, &Page::name);
    return found == std::end(k_pages) ? nullptr : found;
}

} // namespace Gallery
