#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/ScrollBar.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/SizeFitter.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

constexpr int k_players = 1000;
constexpr float k_rowHeight = 132;

std::string NameOf(int rank)
{
    constexpr const char* k_first[] = {"Iron", "Quiet", "Red", "Lucky", "Old", "Flying", "Late", "Lone", "Salty"};
    constexpr const char* k_second[] = {"Heron", "Hammer", "Monk", "Otter", "Tiger", "Baker", "Comet"};
    return std::string(k_first[rank * 5 % std::size(k_first)]) + " " + k_second[rank * 3 % std::size(k_second)];
}

void AddPlayer(SceneObject& list, int rank, Text& answer)
{
    Plate::Style surface = Surface::quiet;
    if (rank <= 3) // the podium
    {
        surface.fill = Palette::gold;
        surface.ink = Palette::ink;
    }
    Plate& row = AddPanel(list, Top(k_rowHeight), surface);
    row.SetTakesTouches(false);
    AddText(row, Left(150).Right(40), Type::heading.Left()).SetText(std::to_string(rank));
    AddText(row, Left(400).Right(190), Type::strong.Left()).SetText(NameOf(rank));
    AddButton(row, At({1, 0.5F}, 280, 100).Left(46), Look::quiet, "Fight", [answer = Ref(answer), rank] {
        answer->SetText(NameOf(rank) + " will be told.");
    });
}

} // namespace

void BuildList(SceneObject& page)
{
    Text& answer = AddText(page, Bottom(70), Type::body);
    answer.SetText("A thousand players, one of them for you.");

    SceneObject& frame = page.AddChild("Frame", Fill());
    frame.SetOffsets({Space::wide, 100}, {-Space::wide, 0});
    ScrollView& view = AddScrollView(frame, Fill());
    view.Object().SetOffsets({}, {-40, 0});
    auto& list = view.content->Add<VerticalGroup>();
    list.SetSpacing(Space::tight);
    list.SetChildSizes(ChildSize::Share, ChildSize::Keep);
    view.content->Add<SizeFitter>();
    for (int rank = 1; rank <= k_players; ++rank)
        AddPlayer(list, rank, answer);

    auto& bar = AddPicture(frame, Right(12)).Object().Add<ScrollBar>();
    bar.Object().Find<Image>()->SetColor(Palette::dusk);
    Image& handle = AddPicture(bar, Fill());
    handle.SetColor(Palette::gold);
    bar.handle = handle;
    bar.SetAxis(Axis::Vertical);
    view.verticalBar = bar;
}

} // namespace Gallery
