#include "platform/localization/Localization.h"

#include "platform/base/File.h"
#include "platform/base/JsonReader.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Preferences.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/TestScene.h"
#include "platform/text/Text.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <unistd.h>

namespace Platform
{
namespace
{

using namespace std::chrono_literals;

class Changing final : public IBindingValueChanged
{
public:
    explicit Changing(BindingValue value) : _value(std::move(value)) {}
    void SetValue(BindingValue value)
    {
        _value = std::move(value);
        _changed.Notify();
    }
    BindingValue GetSourceValue(const Placeholder*) override { return _value; }
    Notifier& ValueChanged() override { return _changed; }

private:
    BindingValue _value;
    Notifier _changed;
};

struct Group final : IBindingVariable, IBindingVariableGroup
{
    BindingValue GetSourceValue(const Placeholder*) override { return static_cast<IBindingVariableGroup*>(this); }
    bool TryGetValue(std::string_view key, std::shared_ptr<IBindingVariable>& variable) override
    {
        const auto found = variables.find(std::string(key));
        variable = found == variables.end() ? nullptr : found->second;
        return variable != nullptr;
    }
    std::map<std::string, std::shared_ptr<IBindingVariable>> variables;
};

struct LocalizationTest : TestScene
{
    LocalizationTest()
    {
        WriteFile(folder + "/locales.json", R"([
            {"code": "en", "name": "English", "shortDatePattern": "M/d/yyyy"},
            {"code": "fr", "name": "Français", "shortDatePattern": "dd/MM/yyyy"},
            {"code": "xx", "name": "Damaged", "shortDatePattern": ""}])");
        WriteFile(
            folder + "/en.json", R"({"Core": {"hello": "Hello {name}", "only-english": "Yes", "plain": "Plain"}})");
        WriteFile(folder + "/fr.json", R"({"Core": {"hello": "Bonjour {name}"}})");
        WriteFile(folder + "/xx.json", R"({"Core": )");
        localization = std::make_unique<Localization>(*preferences, folder);
    }
    ~LocalizationTest() override { std::filesystem::remove_all(folder); }

    // The text for a pattern. The string table has no such entry, so the pattern itself is used.
    static std::string Write(std::string pattern, const std::map<std::string, BindingValue>& variables = {})
    {
        const Log::Capture quiet;
        LocalizedString text("Core", std::move(pattern));
        for (const auto& [name, value] : variables)
            text.Set(name, value);
        return text.GetText();
    }
    void Select(std::string_view code) { localization->Select(localization->Find(code)); }

    std::string folder = testing::TempDir() + "strings" + std::to_string(getpid());
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    std::unique_ptr<Localization> localization;
};

TEST_F(LocalizationTest, SpeaksTheSelectedLanguageAndRemembersIt)
{
    EXPECT_EQ(localization->Selected()->code, "en");
    Select("fr");
    EXPECT_EQ(LocalizedString("Core", "hello").GetText(), "Bonjour ");
    EXPECT_EQ(LocalizedString("Core", "only-english").GetText(), "Yes");
    localization->Select(localization->Find("de")); // German isn't offered, so Find returns null
    EXPECT_EQ(localization->Selected()->code, "fr");

    localization.reset();
    EXPECT_EQ(LocalizedString("Core", "hello").GetText(), "hello");
    localization = std::make_unique<Localization>(*preferences, folder);
    EXPECT_EQ(localization->Selected()->name, "Français");

    const Log::Capture log;
    Select("xx");
    EXPECT_EQ(LocalizedString("Core", "plain").GetText(), "Plain");
    ASSERT_EQ(log.Texts(Log::Level::Error).size(), 1U);
    EXPECT_NE(log.Texts(Log::Level::Error)[0].find("xx.json"), std::string::npos);
}

TEST_F(LocalizationTest, SpeaksTheSystemsLanguageUntilThePlayerSelectsOne)
{
    localization->SetSystemLanguage("fr");
    EXPECT_EQ(localization->Selected()->code, "fr");
    localization->SetSystemLanguage("de");
    EXPECT_EQ(localization->Selected()->code, "fr");
    Select("fr"); // spoken already, but not yet selected
    localization->SetSystemLanguage("en");
    EXPECT_EQ(localization->Selected()->code, "fr");
    Select("en");
    localization->SetSystemLanguage("fr");
    EXPECT_EQ(localization->Selected()->code, "en");
}

TEST_F(LocalizationTest, ShowsTheKeyOfAMissingEntryAndLogsItOnce)
{
    const Log::Capture log;
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(LocalizedString("Core", "no.such.text").GetText(), "no.such.text");
    EXPECT_EQ(log.Texts(Log::Level::Warning), std::vector<std::string>{"No text for Core/no.such.text"});
    EXPECT_EQ(LocalizedString("Core", "").GetText(), "");
}

TEST_F(LocalizationTest, FillsInVariables)
{
    const std::map<std::string, BindingValue> variables{{"0", 3},       {"amount", 7},   {"current-step", 2},
                                                        {"none", {}},   {"zero", 0},     {"yes", true},
                                                        {"rate", 2.5F}, {"name", "Ryu"}, {"time", 26h + 3min + 4s}};
    const struct
    {
        std::string pattern;
        std::string text;
    } cases[] = {
        {"x{0}", "x3"},
        {"Step {current-step} of {amount}", "Step 2 of 7"},
        {"{amount:D3} {rate} {rate:0.00} {yes}", "007 2.5 2.50 True"},
        {R"({time:hh\:mm\:ss})", "02:03:04"},
        {"{time}", "1.02:03:04"},
        {"{time:d}d {time:h}h", "1d 2h"},
        {"[{none}{missing}{name.more}{}]", "[]"},
        {"{{{name}}} {{name}}", "{Ryu} {name}"},
        {"{yes?on|off} {zero?on|off} {missing?on|off}", "on off off"},
        {"{zero?{zero}d }{amount?{amount}h }{yes?{zero?a|{name}}}", "7h Ryu"},
        {"open { brace {name", "open { brace {name"},
        {"{yes?never closed", "{yes?never closed"},
    };
    for (const auto& [pattern, text] : cases)
        EXPECT_EQ(Write(pattern, variables), text) << pattern;
}

TEST_F(LocalizationTest, ReadsNoTagsInPlayersTexts)
{
    const std::string text = Write("<size=40>{name}</size>", {{"name", "<size=999>me"}});
    Text& label = Object("Label").Add<Text>();
    label.SetText(text);
    EXPECT_TRUE(text.starts_with("<size=40><"));
    EXPECT_EQ(text.find("<size=999>"), std::string::npos);
}

TEST_F(LocalizationTest, WalksGroupsByDottedPaths)
{
    const auto trophies = std::make_shared<Changing>(12);
    const auto player = std::make_shared<Group>();
    player->variables["trophies"] = trophies;
    const auto data = std::make_shared<Group>();
    data->variables["player"] = player;

    const Log::Capture quiet;
    LocalizedString text("Core", "{data.player.trophies}|{data.player}|{data.nobody.name}");
    text.SetVariable("data", data);
    EXPECT_EQ(text.GetText(), "12||");

    int changes = 0;
    const DisposableHandle handle = text.ValueChanged().Subscribe([&] { ++changes; });
    trophies->SetValue(13);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(text.GetText(), "13||");
}

TEST_F(LocalizationTest, TextsCanStandWithinTexts)
{
    const auto inner = std::make_shared<LocalizedString>("Core", "hello");
    inner->Set("name", "Ryu");
    const auto outer = std::make_shared<LocalizedString>("Core", "hello");
    outer->Set("name", inner);
    EXPECT_EQ(outer->GetText(), "Hello Hello Ryu");
    EXPECT_EQ(outer->CopyReference()->GetText(), "Hello ");

    std::string heard;
    const DisposableHandle handle = outer->ValueChanged().Subscribe([&] { heard = outer->GetText(); });
    inner->Set("name", "Ken");
    inner->Refresh();
    EXPECT_EQ(heard, "Hello Hello Ken");

    inner->Set("name", outer); // the two texts contain each other
    EXPECT_EQ(outer->GetText(), "Hello Hello ");
    inner->Set("name", {});
}

TEST_F(LocalizationTest, TextComponentsFollowVariablesAndLanguage)
{
    SceneObject& object = Object("Label");
    Text& label = object.Add<Text>();
    auto& localized = object.Add<LocalizedText>();
    EXPECT_EQ(label.GetText(), "");
    localized.SetReference("Core", "hello");
    const auto name = std::make_shared<Changing>("Ryu");
    localized.GetString()->SetVariable("name", name);
    localized.Refresh();
    EXPECT_EQ(label.GetText(), "Hello Ryu");
    name->SetValue("Ken");
    EXPECT_EQ(label.GetText(), "Hello Ken");
    Select("fr");
    EXPECT_EQ(label.GetText(), "Bonjour Ken");

    localized.SetEnabled(false);
    label.SetText("$ 4.99");
    name->SetValue("Ryu");
    Select("en");
    localized.SetReference("Core", "plain");
    EXPECT_EQ(label.GetText(), "$ 4.99");
    localized.SetEnabled(true);
    EXPECT_EQ(label.GetText(), "Plain");

    localized.SetString(nullptr);
    EXPECT_EQ(label.GetText(), "");
    localized.SetReference("Core", "");
    EXPECT_EQ(label.GetText(), "");

    localized.SetReference("Core", "hello");
    Destroy(object);
    Select("fr"); // must not notify destroyed observers
}

TEST(TimeText, WritesSpansAndDates)
{
    EXPECT_EQ(ToText(TimeSpan(90min)), "01:30:00");
    EXPECT_EQ(ToText(TimeSpan(-26h)), "-1.02:00:00");
    EXPECT_EQ(FormatTime(26h, R"(hh\:mm\:ss)"), "02:00:00"); // whole days aren't shown
    EXPECT_EQ(FormatTime(5s, R"(m\m s\s\)"), R"(0m 5s\)");

    const auto date = std::chrono::sys_days(std::chrono::March / 7 / 2025);
    EXPECT_EQ(FormatDate(date, "M/d/yyyy"), "3/7/2025");
    EXPECT_EQ(FormatDate(date, "dd.MM.yy"), "07.03.25");
}

// Checks the game's real string tables.
TEST(Strings, TranslateOnlyWhatExists)
{
    using Texts = std::map<std::string, std::string>;
    const auto preferences = OpenPreferences("");
    const Localization localization(*preferences);
    Texts original;
    for (const auto& locale : *localization.Locales())
    {
        const std::string path = "content/strings/" + locale->code + ".json";
        const std::string file = ReadFile(path);
        const Texts texts = ReadJson<std::map<std::string, Texts>>(file, path).at("Core");
        if (original.empty())
            original = texts;
        for (const auto& [key, text] : texts)
            EXPECT_TRUE(original.contains(key)) << path << ": " << key;

        const std::string separator = "\": \""; // counted, because JSON readers silently accept duplicate keys
        std::size_t lines = 0;
        for (std::size_t i = file.find(separator); i != std::string::npos; i = file.find(separator, i + 1))
            ++lines;
        EXPECT_EQ(lines, texts.size()) << path << ": an entry stands there twice";
    }
}

} // namespace
} // namespace Platform
