#include "views/main/debug/DebugMenu.h"

#include "framework/screens/SettingsModel.h"
#include "metagame/IPlayerData.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/SizeFitter.h"
#include "platform/ui/TextField.h"
#include "player/settings/DemoConnectionSettings.h"
#include "views/main/debug/BuildTexts.h"
#include "views/widgets/Style.h"

#include <charconv>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_width = 900; // the content's width
constexpr float k_row = 110;

Text& AddLine(SceneObject& content, const Type& type, std::string_view line)
{
    Text& text = AddText(content, Top(0), type);
    text.SetText(std::string(line));
    return text;
}

SceneObject& AddRowOf(SceneObject& content, float height)
{
    SceneObject& row = content.AddChild("Row");
    row.Add<LayoutElement>().SetHeight({height, height, 0});
    return row;
}

Button& AddKey(SceneObject& parent, const Place& place, std::string_view label, std::function<void()> click)
{
    Button& key = AddButton(parent, place, Look::quiet, "", std::move(click));
    LabelOf(key).SetFontSize(46);
    LabelOf(key).SetText(std::string(label));
    return key;
}

} // namespace

std::uint16_t PortFrom(std::string_view text)
{
    std::uint16_t port = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, port);
    return error == std::errc() && stop == end ? port : 0;
}

void DebugMenu::Initialize(const Subjects& subjects)
{
    while (!content->Children().empty())
        Destroy(*content->Children().back());
    _options = std::make_shared<DebugOptions>(subjects.preferences, subjects.battleSettings, subjects.aiSettings);

    const BuildTexts build = BuildTexts::OfThisGame();
    AddLine(*content, Type::strong, "Ver. " + build.version);
    if (!build.build.empty())
        AddLine(*content, Type::small, build.build);
    AddKey(AddRowOf(*content, k_row), Fill(), "CLOSE", [&model = subjects.settingsModel] { model.ToggleDebugMenu(); });

    if (subjects.battleSettings)
    {
        AddLine(*content, Type::heading, "Offline Testing Options");
        AddOption("Fixed Deck Order", DebugOption::FixedDeckOrder, 2);
        AddOption("Initial Health", DebugOption::InitialHealth, 3);
        AddOption("Initial Stamina", DebugOption::InitialStamina, 3);
        AddOption("Time Limit", DebugOption::TimeLimit, 3);
    }
    if (subjects.aiSettings)
    {
        AddLine(*content, Type::heading, "AI Settings");
        AddOption("AI Inputs", DebugOption::AIInputMax, 3);
        AddOption("AI Input Frequency", DebugOption::AIInputFrequency, 3);
    }
    if (subjects.demoConnection)
        AddDemoConnection(subjects);
}

void DebugMenu::AddOption(std::string_view label, DebugOption option, int columns)
{
    AddLine(*content, Type::strong, label);
    const auto count = static_cast<float>(columns);
    auto& grid = AddGrid(
        *content, Top(0), {(k_width - (count - 1) * Space::tight) / count, k_row}, {Space::tight, Space::tight});
    grid.SetLines(Axis::Horizontal, columns);

    const auto keys = std::make_shared<std::vector<Ref<Button>>>();
    const auto mark = [keys, options = _options, option] {
        for (std::size_t i = 0; i < keys->size(); ++i)
            SetLook(*(*keys)[i], static_cast<int>(i) == options->Chosen(option) ? Look::reward : Look::quiet);
    };
    int index = 0;
    for (const auto& [value, name] : DebugOptions::Choices(option))
        keys->emplace_back(AddKey(grid, Fill(), name, [=, options = _options, chosen = index++] {
            options->Choose(option, chosen);
            mark();
        }));
    mark();
}

void DebugMenu::AddDemoConnection(const Subjects& subjects)
{
    DemoConnectionSettings& demo = *subjects.demoConnection;
    const auto save = [&demo, &preferences = subjects.preferences] { demo.SaveToPreferences(preferences); };

    AddLine(*content, Type::heading, "Demo Player ID");
    const Ref id = AddLine(*content, Type::small, demo.playerId);
    AddKey(AddRowOf(*content, k_row), Fill(), "Regenerate", [=, &demo] {
        demo.RegeneratePlayerId();
        save();
        id->SetText(demo.playerId);
    });

    AddLine(*content, Type::heading, "Demo Server IP and Port");
    SceneObject& server = AddRowOf(*content, k_row);
    TextField& address = AddField(server, Left(k_width - 212));
    address.SetText(demo.serverIP);
    address.onTextChanged.Add([=, &demo](const std::string& text) {
        demo.serverIP = text;
        save();
    });
    TextField& port = AddField(server, Right(200));
    port.SetText(std::to_string(demo.port));
    port.onTextChanged.Add([=, &demo](const std::string& text) {
        demo.port = PortFrom(text);
        save();
    });

    AddLine(*content, Type::heading, "Demo Ready Player Me");
    const auto state = [&demo] { return demo.disableReadyPlayerMe ? "Disabled" : "Enabled"; };
    Button& avatars = AddKey(AddRowOf(*content, k_row), Fill(), state(), {});
    avatars.onClick.Add([=, &demo, key = Ref(avatars), player = subjects.playerData] {
        demo.disableReadyPlayerMe = !demo.disableReadyPlayerMe;
        save();
        if (demo.disableReadyPlayerMe && player)
            player->LoadBattlerViewData("DefaultAvatar0");
        LabelOf(*key).SetText(state());
    });
}

DebugMenu& BuildDebugMenu(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Image>().SetColor({0, 0, 0, 0}); // blocks touches on the screen below
    auto& menu = root.Add<DebugMenu>();
    SceneObject& panel = root.AddChild("Panel", {{0.05F, 0.1F}, {0.95F, 0.9F}, {0.5F, 0.5F}, {}, {}});
    panel.Add<Plate>().SetStyle(
        {.fill = Palette::night, .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::panel});
    ScrollView& view = AddScrollView(panel, Fill().Inset(36, 36));
    auto& column = view.content->Add<VerticalGroup>();
    column.SetSpacing(Space::usual);
    view.content->Add<SizeFitter>();
    menu.content = column;
    root.SetActive(false);
    return menu;
}

} // namespace ZUB
