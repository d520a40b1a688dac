#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
#include "platform/ui/GridGroup.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

void BuildAreas(SceneObject& page)
{
    struct Entry
    {
        const char* name;
        const Area& area;
    };
    auto& grid = AddGrid(page, Fill().Inset(Space::wide, 0), {234, 700}, {16, 24});
    for (const auto& [name, area] : std::initializer_list<Entry>{
             {"Home", Area::home},
             {"Store", Area::store},
             {"Cards", Area::cards},
             {"Trainings", Area::trainings},
             {"Friends", Area::friends},
             {"Rankings", Area::rankings},
             {"Settings", Area::settings},
             {"Avatar", Area::avatar}})
    {
        // A whole screen, scaled down.
        SceneObject& cell = grid.Object().AddChild(name);
        SceneObject& screen = cell.AddChild("Screen", At({0, 1}, 1080, 3230));
        screen.SetLocalScale(234.0F / 1080);
        SceneObject& room = AddSpotlight(screen, area, 1750);
        AddPicture(room, At({0.5F, 0}, 700, 700).Up(1780), "Fang");
        AddPanel(screen, Bottom(500).Inset(60, 0).Up(1080));
        AddPanel(screen, Bottom(400).Inset(60, 0).Up(600), Surface::quiet);
        AddButton(screen, Bottom(320).Inset(60, 0).Up(200), Look::reward, "");
        AddText(screen, Top(500), {Type::Face::Display, 260}, name);
    }
}

} // namespace Gallery
