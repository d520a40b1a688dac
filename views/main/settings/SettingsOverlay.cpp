#include "views/main/settings/SettingsOverlay.h"

#include "framework/messaging/DialogMessages.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "views/framework/ScreenPresenter.h"
#include "views/main/common/FighterAboveList.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

namespace ZUB
{

using namespace Platform;

Plate& AddSettingsPanel(ScreenPresenter& view, float height, std::string_view title)
{
    SceneObject& root = view;
    root.Add<AreaColors>(Area::settings);
    root.Add<Touchable>(); // blocks touches on the screen below
    AddPicture(root, {{0, 0}, {1, k_listTop}, {0.5F, 0}, {}, {0, 12}}).SetColor(Area::settings.ground);
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};

    constexpr float k_width = 1000;
    SceneObject& content = safe.AddChild("Content", {{0.5F, k_listTop}, {0.5F, k_listTop}, {0.5F, 1}, {}, {}});
    content.SetSizeDelta({k_width, height});
    view.content = content;
    Plate& panel = AddPanel(content, Fill());

    Plate& banner = AddPanel(
        content, At({0, 1}, 620, 112).Left(12).Up(52),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean});
    Text& text = AddText(banner, Fill().Inset(44, 0), Type::heading.Left(), title);
    text.SetWraps(false);
    text.SetSmallestSize(Type::small.size);
    LabelOf(
        AddButton(content, At({1, 1}, 150, Space::touch).Up(66).Right(6), Look::quiet, "", Publish<BackMessage>(view)))
        .SetText("X");
    return panel;
}

} // namespace ZUB
