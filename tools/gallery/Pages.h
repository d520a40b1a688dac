#pragma once

#include "views/widgets/Area.h"

#include <span>
#include <string_view>

namespace Gallery
{

// A page of the gallery. `build` fills an area of 1080 x 1500 or more, below the title.
struct Page
{
    std::string_view name; // value of the option --page
    std::string_view title;
    void (*build)(Platform::SceneObject& page);
    const ZUB::Area& area = ZUB::Area::settings;
};

// In the order in which the gallery shows them.
std::span<const Page> AllPages();
const Page* FindPage(std::string_view name); // null when there is none

void BuildCover(Platform::SceneObject& page);
void BuildStyle(Platform::SceneObject& page);
void BuildAreas(Platform::SceneObject& page);
void BuildPictures(Platform::SceneObject& page);
void BuildStage(Platform::SceneObject& page);
void BuildText(Platform::SceneObject& page);
void BuildLanguages(Platform::SceneObject& page);
void BuildControls(Platform::SceneObject& page);
void BuildBars(Platform::SceneObject& page);
void BuildEffects(Platform::SceneObject& page);
void BuildSmall(Platform::SceneObject& page);
void BuildNotices(Platform::SceneObject& page);
void BuildLayout(Platform::SceneObject& page);
void BuildList(Platform::SceneObject& page);
void BuildTweens(Platform::SceneObject& page);
void BuildCards(Platform::SceneObject& page);
void BuildCollection(Platform::SceneObject& page);
void BuildMoveSets(Platform::SceneObject& page);
void BuildReveal(Platform::SceneObject& page);
void BuildRewards(Platform::SceneObject& page);
void BuildFight(Platform::SceneObject& page);
void BuildLessons(Platform::SceneObject& page);
void BuildSound(Platform::SceneObject& page);

} // namespace Gallery
