#include "platform/drawing/Image.h"
#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Container.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/ScrollBar.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TextField.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

#include <cmath>

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

// Follows the finger while it's dragged.
class Token : public Component, public IDragHandler
{
public:
    void OnBeginDrag(const PointerEvent& /*event*/) override
    {
        Object().FindOrAdd<CanvasGroup>().SetTakesTouches(false); // so that the target below it receives the drop
        Raise(true);
        StopTweens(Object()); // it may still be moving back to its place
        Tween(Object(), k_scale, {1.2F, 1.2F, 1}, 0.1F);
    }
    void OnDrag(const PointerEvent& event) override
    {
        Object().SetWorldPosition({event.position.x, event.position.y, 0});
    }
    void OnEndDrag(const PointerEvent& /*event*/) override
    {
        Object().Find<CanvasGroup>()->SetTakesTouches(true);
        Tween(Object(), k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutBack);
        Tween(Object(), k_anchoredPosition, {}, 0.3F).Easing(Ease::OutCubic).Then([token = Ref(*this)] {
            token->Raise(false);
        });
    }

private:
    void Raise(bool isAbove)
    {
        auto& canvas = Object().FindOrAdd<Canvas>();
        canvas.SetOverridesSorting(isAbove);
        canvas.SetSortingOrder(1);
    }
};

class Slot : public Component, public IDropHandler
{
public:
    void OnDrop(const PointerEvent& event) override
    {
        if (event.dragged && event.dragged->Find<Token>())
            event.dragged->SetParent(&Object(), Keep::Place);
    }
};

void AddSlots(SceneObject& parent, const Place& place)
{
    auto& row = AddRow(parent, place, Space::usual);
    for (int i = 0; i < 4; ++i)
        AddPanel(row, Fill(), Surface::quiet).Object().Add<Slot>();
    Plate& token = AddPanel(*row.Object().Children()[0], Centre(130, 130), Surface::chili);
    AddText(token, Fill(), Type::heading, "7");
    token.Object().Add<Token>();
}

} // namespace

void BuildControls(SceneObject& page)
{
    SceneObject& all = page.AddChild("Controls", Top(1400).Inset(Space::wide, 0));

    auto& row = AddRow(all, Top(Space::touch), Space::usual);
    Button& asleep = AddButton(row, Look::quiet, "Asleep");
    asleep.SetInteractive(false);
    AddButton(
        row, Look::reward, "Wake it", [asleep = Ref(asleep)] { asleep->SetInteractive(!asleep->IsInteractive()); });

    Plate& panel = AddPanel(all, Top(420).Down(200));
    AddText(panel, Top(90).Inset(50, 0).Down(20), Type::strong.Left(), "Volume");
    Text& percent = AddText(panel, Top(90).Inset(50, 0).Down(20), Type::heading.Right());
    Slider& volume = AddSlider(panel, Top(110).Inset(50, 0).Down(110));
    volume.SetRange(0, 100);
    volume.SetWholeNumbers(true);

    Plate::Style bar{.fill = Palette::sand, .line = Palette::ink, .ink = Palette::ink, .lineWidth = 6, .lean = k_lean};
    auto& progress = AddPanel(panel, Top(44).Inset(86, 0).Down(236), bar).Object().Add<ScrollBar>();
    bar.fill = Palette::mint;
    progress.handle = AddPanel(progress, Fill(), bar);
    volume.onValueChanged.Add([percent = Ref(percent), progress = Ref(progress)](float value) {
        percent->SetText(std::to_string(std::lround(value)) + "%");
        progress->SetSize(value / 100);
    });
    volume.SetValue(60);

    Text& greeting = AddText(panel, Bottom(90).Inset(50, 0).Up(20), Type::body.Left());
    greeting.SetText("Nobody is here.");
    greeting.SetRich(false);
    TextField& name = AddField(all, Top(120).Down(670), "Your name");
    name.SetLimit(16);
    name.onTextChanged.Add([greeting = Ref(greeting)](const std::string& text) {
        greeting->SetText(text.empty() ? "Nobody is here." : "Hello, " + text + "!");
    });

    AddSlots(all, Top(220).Down(830));

    auto& news = AddPanel(all, Top(150).Down(1240)).Object().Add<Container>();
    AddText(news, Fill().Inset(60, 0), Type::heading.Left(), "Here one moment");
    news.hiddenOffset = {-1100, 0};
    AddButton(all, Top(Space::touch).Down(1080), Look::primary, "Show and hide", [news = Ref(news)] {
        news->IsShown() ? news->Hide() : news->Show();
    });
}

} // namespace Gallery
