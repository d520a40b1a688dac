#include "views/main/loadout/PopupMenu.h"

#include "framework/messaging/DialogMessages.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "views/framework/WidgetTransition.h"
#include "views/widgets/Disc.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_width = 440;
constexpr float k_row = Space::touch + Space::tight;

} // namespace

void PopupMenuPresenter::PopUpAt(
    Propagator::NodeGroupComposer& composer, const SharedValue<bool>& shouldFadeOut,
    const SharedValue<Vector2>& position)
{
    PresentScaleTransitionConstrained(composer, root, parent, root->Find<CanvasGroup>(), shouldFadeOut, position);
}

SceneObject& AddPopupMenu(PopupMenuPresenter& menu, int buttons, Vector2 corner)
{
    SceneObject& screen = menu;
    screen.Add<AreaColors>(Area::cards);
    screen.Add<Touchable>();
    screen.Add<Button>().onClick.Add(Publish<BackMessage>(menu));
    SceneObject& safe = screen.AddChild("Safe", Fill());
    screen.Add<SafeArea>().panels = {safe};
    menu.parent = safe.AddChild("Room", Fill().Inset(Space::usual, Space::usual));
    const float height = k_row * static_cast<float>(buttons) + 2 * Space::usual;
    SceneObject& panel = menu.parent->AddChild("Menu", Centre(k_width, height));
    panel.SetPivot(corner);
    panel.Add<CanvasGroup>().SetAlpha(0);
    AddPanel(panel, Fill(), Surface::quiet);
    menu.root = panel;
    return panel;
}

void AddMoreDots(SceneObject& parent)
{
    for (int i = -1; i <= 1; ++i)
        parent.AddChild("Dot", Centre(15, 15).Up(21 * static_cast<float>(i))).Add<Disc>().SetColor(Palette::ink);
}

Button& AddMenuButton(SceneObject& panel, int row, std::string_view entry, Click click)
{
    const Place place = Top(Space::touch).Inset(Space::usual, 0).Down(Space::usual + k_row * static_cast<float>(row));
    Button& button = AddButton(panel, place, Look::quiet, entry, std::move(click));
    LabelOf(button).SetFontSize(60);
    return button;
}

} // namespace ZUB
