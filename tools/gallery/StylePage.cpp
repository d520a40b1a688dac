#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/LinearGroup.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

struct Swatch
{
    const char* name;
    Color color;
    Color ink;
};
constexpr Swatch k_swatches[] = {
    {"ink", Palette::ink, Palette::bone},    {"night", Palette::night, Palette::bone},
    {"dusk", Palette::dusk, Palette::bone},  {"haze", Palette::haze, Palette::ink},
    {"bone", Palette::bone, Palette::ink},   {"sand", Palette::sand, Palette::ink},
    {"chili", Palette::chili, Palette::ink}, {"ember", Palette::ember, Palette::bone},
    {"gold", Palette::gold, Palette::ink},   {"amber", Palette::amber, Palette::ink},
    {"mint", Palette::mint, Palette::ink},   {"pine", Palette::pine, Palette::ink},
    {"sky", Palette::sky, Palette::ink},     {"deep", Palette::deep, Palette::bone},
};

void AddSample(SceneObject& column, const Type& type, const char* text)
{
    AddText(column, Top(1.12F * type.size), type.Left(), text);
}

} // namespace

void BuildStyle(SceneObject& page)
{
    auto& colors = AddGrid(page, Top(250).Inset(60, 0).Down(20), {128, 112}, {9, 18});
    for (const Swatch& swatch : k_swatches)
    {
        Plate& plate = AddPanel(
            colors, Centre(0, 0),
            {.fill = swatch.color, .line = Palette::ink, .ink = swatch.ink, .lineWidth = 5, .lean = k_lean});
        AddText(plate, Fill(), Type::small).SetText(std::string(swatch.name));
    }

    Plate& letters = AddPanel(page, Top(570).Inset(60, 0).Down(310));
    auto& column = AddColumn(letters, Fill().Inset(56, 36), 8);
    AddSample(column, Type::title, "Title: Round one!");
    AddSample(column, Type::heading, "Heading: your deck is ready");
    AddSample(column, Type::label, "Label: Accept");
    AddSample(column, Type::strong, "Strong: Ada the Unbeaten");
    AddSample(column, Type::body, "Body: land three hits in a row.");
    AddSample(column, Type::small, "Small: nothing is smaller than this.");

    auto& icons = AddGrid(page, Top(84).Inset(60, 0).Down(938), {76, 84}, {4.3F, 0});
    for (const char* name :
         {"Fang", "Coin", "Drop", "Trophy", "Bolt", "Heart", "Shield", "Lock", "Heron", "Anvil", "Lantern", "Thorn"})
        AddPicture(icons, Centre(0, 0), name);

    auto& buttons = AddGrid(page, Bottom(340).Inset(60, 0).Up(60), {464, Space::touch}, {32, 32});
    AddButton(buttons, Look::primary, "Fight!");
    AddButton(buttons, Look::quiet, "Later");
    AddButton(buttons, Look::reward, "Claim");
    AddButton(buttons, Look::primary, "Not yet").SetInteractive(false);
}

} // namespace Gallery
