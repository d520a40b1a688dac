#include "views/main/cardinfo/InfoList.h"

#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "views/framework/Instances.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

InfoEntryPresenter& BuildInfoEntry(SceneObject& root)
{
    Fill().Apply(root);
    auto& view = root.Add<InfoEntryPresenter>();
    Text& name = AddText(root, Fill().Inset(230, 0).Left(190), Type::strong.Left());
    name.SetWraps(false);
    name.SetSmallestSize(Type::small.size);
    view.name = Localized(name);
    view.entryValue = AddText(root, {{1, 0}, {1, 1}, {1, 0.5F}, {-230, 0}, {250, 0}}, Type::heading.Right());
    view.entryValue->SetWraps(false);
    Plate& upgrade = AddPanel(
        root, At({1, 0.5F}, 170, 72).Left(36),
        {.fill = Palette::mint, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::inner, .lean = k_lean});
    upgrade.SetTakesTouches(false);
    view.upgradeArea = upgrade;
    view.entryUpgrade = AddText(upgrade, Fill().Inset(14, 0), {Type::Face::Display, 52});
    view.entryUpgrade->SetWraps(false);
    view.entryUpgrade->SetSmallestSize(Type::small.size);
    AddPicture(root, Bottom(Line::inner).Inset(36, 0)).SetColor(Palette::Hex(0x17101F, 0.5F));
    return view;
}
constexpr Template<InfoEntryPresenter> k_infoEntry{"Entry", BuildInfoEntry};

} // namespace

void InfoEntryPresenter::Present(NodeGroupComposer& composer, const InfoEntry& entry, const InfoInput& input)
{
    name->SetReference("Core", entry.name);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const int level = GetValue(subscriptions, input.level);
        const int startingLevel = GetValue(subscriptions, input.startingLevel);
        const bool canRise = GetValue(subscriptions, input.canRise);
        const float progress = GetValue(subscriptions, input.progress);
        if (!view)
            return;
        view->entryValue->SetText(
            progress >= 1 ? entry.CalculateValueString(level)
                          : entry.CalculateInterpolatedValueString(startingLevel, level, progress));
        const std::string upgrade = canRise ? entry.CalculateUpgradeString(startingLevel).value_or("") : "";
        view->upgradeArea->SetActive(!upgrade.empty());
        view->entryUpgrade->SetText(upgrade.empty() ? "" : "+" + upgrade);
    });
}

SharedValue<bool> InfoPresenter::Present(
    NodeGroupComposer& composer, std::span<const InfoEntry> entries, const InfoInput& input,
    const SharedValue<bool>& shouldDispose, const SharedValue<ViewTransition>& transition)
{
    const ScreenExit exit =
        PresentTransition(composer, {Object(), Object(), Object().Find<CanvasGroup>()}, shouldDispose, transition);
    float down = 0;
    for (const InfoEntry& entry : entries)
    {
        SceneObject& slot = Object().AddChild("Slot", Top(k_entryHeight).Down(down));
        Instantiate(k_infoEntry, slot).Present(composer, entry, input);
        down += k_entryHeight;
    }
    return exit.readyToDispose;
}

InfoPresenter& BuildInfo(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<CanvasGroup>();
    return root.Add<InfoPresenter>();
}

} // namespace ZUB
