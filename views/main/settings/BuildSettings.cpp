#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/SizeFitter.h"
#include "platform/ui/TextField.h"
#include "views/main/common/BackButton.h"
#include "views/main/common/FighterAboveList.h"
#include "views/main/common/MenuBars.h"
#include "views/main/debug/DebugMenu.h"
#include "views/main/settings/Settings.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/SkewAndGradient.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr int k_longestName = 25;

constexpr Plate::Style k_tag{
    .fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean};
constexpr Plate::Style k_frame{
    .fill = Palette::haze, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::touch, .lean = k_lean};

// Adds a row to the list, and returns the object within it that slides in.
SceneObject& AddLine(SceneObject& list, SettingsPresenter& view, float height)
{
    SceneObject& inside = list.AddChild("Row", Top(height)).AddChild("Inside", Fill());
    view.rows.emplace_back(inside);
    return inside;
}

SceneObject& AddButtons(SceneObject& list, SettingsPresenter& view)
{
    return AddRow(AddLine(list, view, Space::touch), Fill(), Space::usual);
}

void AddPlayer(SceneObject& row, SettingsPresenter& view)
{
    constexpr float k_portrait = 200;
    Plate& panel = AddPanel(row, Fill(), Surface::quiet);
    Plate& frame = AddPanel(panel, At({0, 0.5F}, k_portrait, 212).Right(32), k_frame);
    frame.SetTakesTouches(false);
    view.avatarRenderImage = AddPicture(frame, Fill().Inset(Line::touch, Line::touch), "Glove");
    view.avatarRenderImage->Object().Add<SkewAndGradient>().SetGradientColor({1, 1, 1, 1});

    SceneObject& rest = panel.Object().AddChild("Name", Fill());
    rest.SetOffsets({k_portrait + 64, 28}, {-28, -12});
    view.playerName = AddText(rest, Top(84), {Type::Face::Display, 64, TextAlign::Start}, "settings.no-name");
    view.playerName->SetRich(false);
    view.playerName->SetWraps(false);
    view.playerName->SetSmallestSize(Type::small.size);
    view.newName = AddField(rest, {{0, 0}, {1, 0}, {0, 0}, {}, {-294, Space::touch}}, "settings.new-name");
    view.newName->SetLimit(k_longestName);
    view.newName->onSubmitted.Add(Call<&SettingsPresenter::ChangeNameButtonClicked>(view));
    AddButton(
        rest, At({1, 0}, 280, Space::touch), Look::quiet, "settings.change-name",
        Call<&SettingsPresenter::ChangeNameButtonClicked>(view));
}

template <PlainMessage TMessage>
void AddIdProvider(SceneObject& row, SettingsPresenter& view, AuthType authType, const char* name)
{
    Button& button = AddButton(row, Look::quiet, "", Publish<TMessage>(view));
    const auto addState = [&](const char* entry) -> SceneObject& {
        SceneObject& state = FaceOf(button).Object().AddChild("State", Fill());
        Text& text = AddText(state, Fill().Inset(Space::usual, 4), {Type::Face::Display, 60}, entry);
        text.SetWraps(false);
        text.SetSmallestSize(Type::small.size);
        Localized(text).Set("id-provider", std::make_shared<LocalizedString>("Core", name));
        Localized(text).Refresh();
        return state;
    };
    SceneObject& login = addState("settings.link");
    SceneObject& loggedIn = addState("settings.linked");
    AddPicture(loggedIn, At({0, 0.5F}, 72, 72).Right(40), "Check").SetColor(Palette::pine);
    view.idProviders.push_back({authType, login, loggedIn});
}

} // namespace

SettingsPresenter& BuildSettings(SceneObject& root)
{
    auto& view = AddScreen<SettingsPresenter>(root);
    root.Add<AreaColors>(Area::settings);
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};

    Plate& title = AddPanel(safe, At({0, 1}, 440, 100).Left(40).Down(36), k_tag);
    Text& titleText =
        AddText(title, Fill().Inset(44, 0).Right(36), {Type::Face::Display, 64, TextAlign::Start}, "settings.title");
    titleText.SetWraps(false);
    titleText.SetSmallestSize(Type::small.size);

    SceneObject& list = *AddScrollView(AddListGround(safe, k_barsBelow), Fill()).content;
    auto& column = list.Add<VerticalGroup>();
    column.SetPadding({.left = Space::wide, .right = Space::wide});
    column.SetSpacing(Space::usual);
    list.Add<SizeFitter>();
    AddPlayer(AddLine(list, view, 276), view);
    SceneObject& settings = AddButtons(list, view);
    AddButton(settings, Look::quiet, "settings.sound", Publish<OpenAudioSettingsMessage>(view));
    AddButton(settings, Look::quiet, "settings.picture", Publish<OpenVideoSettingsMessage>(view));
    AddButton(settings, Look::quiet, "settings.language", Publish<OpenLanguageSettingsMessage>(view));
    SceneObject& battles = AddButtons(list, view);
    AddButton(battles, Look::quiet, "settings.tutorial", Publish<RunTutorialBattleMessage>(view));
    AddButton(battles, Look::quiet, "settings.test-fight", Publish<RunTestBattleMessage>(view));
    SceneObject& accounts = AddButtons(list, view);
    AddIdProvider<LinkFacebookMessage>(accounts, view, AuthType::Facebook, "facebook.name");
    AddIdProvider<LinkPlatformMessage>(accounts, view, AuthType::Platform, "google-play.name");

    AddBackButton(safe, view);
    SceneObject& version = safe.AddChild("Version", At({1, 0}, 620, Space::touch).Left(48).Up(60));
    version.Add<Touchable>();
    version.Add<Button>().onClick.Add(Call<&SettingsPresenter::VersionTextClicked>(view));
    view.version = AddText(version, Fill(), Type::small.Right());

    view.debugMenu = Instantiate(k_debugMenu, root);
    return view;
}

} // namespace ZUB
