#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "platform/drawing/FrostedGlass.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "views/elements/Card.h"
#include "views/elements/RarityBorder.h"
#include "views/main/cardinfo/CardInfo.h"
#include "views/main/cardinfo/InfoList.h"
#include "views/main/cardinfo/RevealEffects.h"
#include "views/main/cardinfo/SuperPartners.h"
#include "views/main/common/MenuBars.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"
#include "views/widgets/UIFilledBar.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_headerHeight = 700;
constexpr Vector2 k_cardSize{492, 680}; // including the border
constexpr float k_hint = 64;
constexpr float k_lists = 2 * InfoPresenter::k_entryHeight + k_hint + 36;
constexpr float k_listsTop = k_headerHeight + Space::touch + 2 * Space::usual;
constexpr float k_partnersTop = k_listsTop + k_lists + Space::usual;

// The pivot is the card's centre, where all effects start.
constexpr Place k_cardPlace{{0, 0.5F}, {0, 0.5F}, {0.5F, 0.5F}, {k_cardSize.x / 2, 0}, k_cardSize};

void AddCard(SceneObject& header, CardInfoPresenter& view)
{
    SceneObject& root = header.AddChild("Card", k_cardPlace);
    view.cardImageRoot = root;
    view.landing = root.AddChild("Landing", Fill());
    view.rarityBorder = AddRarityBorder(*view.landing);

    view.cardPresenter = Instantiate(k_card, view.landing->AddChild("Face", Fill().Inset(20, 20)));
    // Covers the card's own picture with a larger one, which can turn white.
    SceneObject& picture = view.cardPresenter->view->cardImage->Object();
    picture.Add<Mask>();
    view.cardImage = AddPicture(picture, Fill());
    view.whiteDots = picture.AddChild("Dots", Fill()).Add<PrintDots>();
    view.whiteDots->SetColor({1, 1, 1, 1});
    view.whiteDots->SetTakesTouches(false);

    view.shreds = root.AddChild("Shreds", Fill()).Add<PaperShreds>();
    view.shreds->SetTakesTouches(false);
}

void AddCoreInfo(SceneObject& header, CardInfoPresenter& view)
{
    constexpr float k_outline = 7;
    SceneObject& core = header.AddChild("Core", At({1, 0.5F}, 450, k_cardSize.y));
    Text& name = AddText(core, Top(230), {Type::Face::Display, 100, TextAlign::Start});
    name.SetSmallestSize(54);
    name.SetOutline(k_outline, Palette::ink); // keeps the name readable in front of the star effect
    view.name = Localized(name);

    Plate& rarity = AddPanel(
        core, At({0, 1}, 300, 84).Down(250),
        {.fill = Palette::bone, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::panel, .lean = k_lean});
    rarity.SetTakesTouches(false);
    view.rarityBackground = rarity;
    Text& rarityName = AddText(rarity, Fill().Inset(24, 0), {Type::Face::Display, 56});
    rarityName.SetWraps(false);
    view.rarity = Localized(rarityName);

    Text& level = AddText(core, Top(120).Down(390), Type::title.Left(), "card.level");
    level.SetWraps(false);
    level.SetOutline(k_outline, Palette::ink);
    level.SetSmallestSize(Type::heading.size);
    view.level = Localized(level);

    UIFilledBar& bar = AddBar(core, Top(92).Down(530), Palette::sky);
    view.amountScrollbar = bar;
    view.amountFill = bar.Object().Children().back()->Find<Plate>();
    view.amountLabel = AddText(core, Top(92).Down(530), {Type::Face::Display, 60});
    view.amountLabel->SetOutline(6, Palette::ink);
}

void AddTabs(SceneObject& content, CardInfoPresenter& view)
{
    constexpr const char* k_names[] = {"Special", "Starter", "Linker", "Finisher"};
    constexpr const char* k_entries[] = {"card.special", "card.starter", "card.linker", "card.finisher"};
    SceneObject& tabs = content.AddChild("Tabs", Top(Space::touch).Down(k_headerHeight + Space::usual));
    for (int i = 0; i < 4; ++i)
    {
        const float left = static_cast<float>(i) / 4;
        Plate& tab = AddPanel(tabs, {{left, 0}, {left + 0.25F, 1}, {0.5F, 0.5F}, {}, {14, 0}});
        tab.Object().SetName(std::string("Tab ") + k_names[i]);
        tab.Object().Add<Button>().onClick.Add(Publish(view, OpenCardInfoTabMessage{static_cast<CardInfoTabs>(i)}));
        Text& label = AddText(tab, Fill().Inset(26, 0), {Type::Face::Display, 54}, k_entries[i]);
        label.SetWraps(false);
        label.SetSmallestSize(Type::small.size);
        view.buttons[static_cast<std::size_t>(i)] = tab;
    }

    constexpr Plate::Style k_panel{
        .fill = Palette::Hex(0x17101F, 0.75F), .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::panel};
    Plate& panel = AddPanel(content, Top(k_lists).Down(k_listsTop), k_panel);
    panel.SetTakesTouches(false);
    Text& hint = AddText(panel, Top(k_hint).Inset(44, 0).Down(16), {Type::Face::Body, 38, TextAlign::Start});
    hint.SetWraps(false);
    hint.SetSmallestSize(Type::small.size);
    view.tabHint = Localized(hint);
    view.infoTabsRoot = panel.Object().AddChild(
        "Lists", Bottom(2 * InfoPresenter::k_entryHeight).Inset(Line::panel, 0).Up(Line::panel));
    view.infoTabsRoot->Add<Mask>();

    Plate& partners = AddPanel(content, Top(SuperPartnersPresenter::k_height).Down(k_partnersTop), k_panel);
    partners.SetTakesTouches(false);
    view.partners = Instantiate(k_superPartners, partners);
}

// Adds the buttons in three groups, because each slides off the screen in its own direction during a level-up.
void AddButtons(SceneObject& safe, CardInfoPresenter& view)
{
    constexpr float k_size = 180;
    SceneObject& row = safe.AddChild("Buttons", Bottom(k_size).Inset(Space::wide, 0).Up(Space::wide));
    view.leftButtonsRoot = row.AddChild("Left", Fill());
    view.rightButtonsRoot = row.AddChild("Right", Fill());
    SceneObject& middle = row.AddChild("Middle", Fill());

    Button& back =
        AddButton(*view.leftButtonsRoot, At({0, 0}, 200, k_size), Look::quiet, "", Publish<BackMessage>(view));
    Image& arrow = AddPicture(FaceOf(back), Centre(90, 90), "Arrow");
    arrow.Object().SetLocalScale({-1, 1, 1});
    arrow.SetColor(Palette::ink);

    Plate& preview = AddPanel(
        *view.rightButtonsRoot, At({1, 0}, 200, k_size),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::inner, .lean = k_lean});
    preview.Object().SetName("Preview");
    preview.Object().Add<Button>().onClick.Add(Publish<TogglePreviewMessage>(view));
    AddPicture(preview, Centre(90, 90), "Lock");

    Button& upgrade = AddButton(
        middle, At({0.5F, 0}, 520, k_size), Look::reward, "card.upgrade", Call<&CardInfoPresenter::UpgradeCard>(view));
    upgrade.Object().SetName("Upgrade");
    view.upgradeButton = upgrade;
    Top(80).Inset(Space::usual, 0).Down(12).Apply(LabelOf(upgrade).Object());
    LabelOf(upgrade).SetFontSize(68);
    AddPicture(FaceOf(upgrade), At({0.5F, 0}, 58, 58).Left(50).Up(16), "Coin");
    Text& cost = AddText(
        FaceOf(upgrade), {{0.5F, 0}, {1, 0}, {0, 0}, {-8, 14}, {0, 60}}, Type{Type::Face::Display, 64}.Left(),
        "card.upgrade-cost");
    cost.SetWraps(false);
    view.upgradeCost = Localized(cost);
}

} // namespace

CardInfoPresenter& BuildCardInfo(SceneObject& root)
{
    constexpr float k_buttons = 240;
    auto& view = AddScreen<CardInfoPresenter>(root);
    // Draws this screen above the cards of the screen below.
    auto& canvas = root.Add<Canvas>();
    canvas.SetOverridesSorting(true);
    canvas.SetSortingOrder(50);

    auto& background = root.AddChild("Background", Fill()).Add<FrostedGlass>();
    background.SetTakesTouches(true);
    view.backgroundTint = AddPicture(background, Fill());
    view.backgroundTint->SetColor({0, 0, 0, 0.5F});
    background.Object().Add<Button>().onClick.Add(Publish<BackgroundClickedMessage>(view));

    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};
    SceneObject& room =
        safe.AddChild("Room", Fill().Inset(0, (k_barsAbove + k_buttons) / 2).Up((k_buttons - k_barsAbove) / 2));
    constexpr float k_height = k_partnersTop + SuperPartnersPresenter::k_height;
    SceneObject& content = room.AddChild("Content", Centre(984, k_height));
    SceneObject& header = content.AddChild("Header", Top(k_headerHeight));
    SceneObject& behind = content.AddChild("Behind", Top(k_headerHeight));
    behind.MoveFirst();
    view.star = behind.AddChild("Star", k_cardPlace).Add<BlastStar>();
    view.star->Object().SetSizeDelta({1250, 1250});
    view.star->SetTakesTouches(false);
    AddCoreInfo(header, view);
    AddTabs(content, view);
    AddCard(header, view);
    header.MoveLast(); // so that the paper shreds are drawn above the rest
    AddButtons(safe, view);
    return view;
}

} // namespace ZUB
