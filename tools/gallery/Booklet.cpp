#include "tools/gallery/Booklet.h"

#include "platform/drawing/Image.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Showcase.h"
#include "tools/gallery/Sounds.h"
#include "views/widgets/CanvasScalerForSafeArea.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

void Booklet::Open(const Page& page)
{
    const auto pages = AllPages();
    const auto number = &page - pages.data();
    const bool isForwards = !_page || &page > _page;
    _page = &page;

    if (_sheet)
        Destroy(_sheet);
    const Building building;
    SceneObject& sheet = Object().AddChild(std::string(page.name), Fill());
    _sheet = sheet;
    SceneObject& area = sheet.AddChild("Page", Fill());
    if (!page.title.empty())
    {
        area.SetOffsets({0, 210}, {0, -230});
        AddBackdrop(sheet, page.area).Object().MoveFirst();
        // A banner whose left end is beyond the screen's edge.
        Plate& banner = AddPanel(sheet, At({0, 1}, 760, 140).Left(90).Down(48), Surface::chili);
        AddText(banner, Fill().Inset(130, 0), Type::title.Left(), page.title);
        for (const int way : {-1, 1})
        {
            const Place place = At({way < 0 ? 0.0F : 1.0F, 0}, 200, Space::touch);
            Button& button = AddButton(
                sheet, place.Left(48 * static_cast<float>(way)).Up(40), Look::quiet, "",
                Call<&Booklet::Leaf>(*this, way));
            Image& arrow = AddPicture(FaceOf(button), Centre(72, 72), "Arrow");
            arrow.SetColor(Palette::ink);
            arrow.Object().SetLocalScale({static_cast<float>(way), 1, 1});
        }
        AddText(sheet, At({0.5F, 0}, 400, Space::touch).Up(40), Type::heading, std::to_string(number));
    }
    page.build(area);

    sheet.SetAnchoredPosition({isForwards ? sheet.Size().x : -sheet.Size().x, 0});
    Tween(sheet, k_anchoredX, 0, 0.35F).Easing(Ease::OutCubic);
}

void Booklet::Leaf(int pages)
{
    _rustle->Play();
    const auto all = AllPages();
    const auto count = static_cast<std::ptrdiff_t>(all.size());
    Open(all[static_cast<std::size_t>((_page - all.data() + pages + count) % count)]);
}

Booklet& AddBooklet(const Page& first)
{
    SceneObject& canvas = Scenes::Current().Active().AddObject("Booklet");
    canvas.Add<Canvas>().SetFillsScreen(true);
    canvas.Add<CanvasScalerForSafeArea>();
    AddPicture(canvas, Fill()).SetColor(Palette::night);
    canvas.Add<Showcase>();
    auto& booklet = canvas.Add<Booklet>(AddSound(canvas, "CardSlide"));
    booklet.Open(first);
    return booklet;
}

} // namespace Gallery
