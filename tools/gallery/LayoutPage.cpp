#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/LinearGroup.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

Text& AddParagraph(SceneObject& parent, const Type& type, std::string content)
{
    Text& text = AddText(parent, Top(0), type);
    text.SetText(std::move(content));
    text.SetAlignment(TextAlign::Start, TextAlign::Start);
    return text;
}

} // namespace

// Everything is in one column whose width grows and shrinks.
void BuildLayout(SceneObject& page)
{
    auto& column = AddColumn(page, Top(1450).Inset(Space::wide, 0), Space::usual);

    Plate& speech = AddPanel(column, Top(0));
    auto& lines = speech.Object().Add<VerticalGroup>();
    lines.SetPadding({36, 36, 30, 40});
    lines.SetSpacing(Space::tight);
    AddParagraph(lines, Type::heading, "As high as its words");
    AddParagraph(
        lines, Type::body,
        "Widths are settled first, from the outside in. Then every text knows how many lines it takes, and whatever "
        "stands below makes room.");

    auto& buttons = AddRow(column, Top(Space::touch), Space::usual);
    buttons.Object().Add<LayoutElement>().SetHeight({.preferred = Space::touch});
    AddButton(buttons, Look::quiet, "Equal");
    AddButton(buttons, Look::quiet, "Shares");
    AddButton(buttons, Look::primary, "Here");

    Plate& score = AddPanel(column, Top(0), Surface::quiet);
    auto& row = score.Object().Add<HorizontalGroup>();
    row.SetPadding({36, 36, 24, 24});
    row.SetChildSizes(ChildSize::Fit, ChildSize::Fit);
    row.SetAlignment({0, 0.5F});
    AddParagraph(row, Type::strong, "What is asked");
    row.Object().AddChild("Gap").Add<LayoutElement>().SetWidth({.flexible = 1});
    AddParagraph(row, Type::heading, "4,310").SetColor(Palette::gold);

    auto& grid = AddGrid(column, Top(0), {150, 150}, {Space::usual, Space::usual});
    grid.SetAlignment({0.5F, 1});
    for (int i = 1; i <= 12; ++i)
        AddText(AddPanel(grid, Fill(), i == 5 ? Surface::chili : Surface::quiet), Fill(), Type::heading)
            .SetText(std::to_string(i));

    Tween(column.Object(), k_sizeDelta, {-400, 1450}, 2)
        .Easing(Ease::InOutCubic)
        .After(1)
        .Times(k_forever, Loop::PingPong);
}

} // namespace Gallery
