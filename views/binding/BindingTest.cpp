#include "platform/base/LogCapture.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "propagator/ModelBase.h"
#include "propagator/ValueExtensions.h"
#include "views/binding/Bind.h"
#include "views/binding/ConstantVariable.h"
#include "views/binding/PropagatorValueSource.h"
#include "views/binding/TestView.h"
#include "views/binding/VariableBehaviour.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace std::chrono_literals;
using Platform::Log::Level;
using testing::ElementsAre;
using testing::StartsWith;

// The model of the test's screens.
struct HeroModel final : Propagator::ModelBase
{
    using ModelBase::ModelBase;
    Field<std::optional<std::string>> name{*this, "Ryu"};
    Field<int> wins{*this, 3};
    Field<float> share{*this, 2.5F};
};

class HeroGroup final : public PropagatorGroupSource
{
public:
    static inline int s_made = 0;
    HeroGroup() { ++s_made; }

private:
    template <typename T>
    static std::shared_ptr<Platform::IBindingVariable>
    Follow(const std::shared_ptr<Propagator::IValue<T>>& (*field)(HeroModel&))
    {
        return std::make_shared<PropagatorValueSource<T>>(
            [field](Propagator::NodeGroupComposer& composer, const DataScope& context) {
                return Propagator::ExtractFromNotNullToValue(
                    GetObservableModel<HeroModel>(context, composer), composer,
                    [field](const auto& hero) { return field(*hero); });
            });
    }

    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override
    {
        if (key == "name")
            return Follow<std::optional<std::string>>([](HeroModel& hero) -> auto& { return hero.name.Value(); });
        if (key == "wins")
            return Follow<int>([](HeroModel& hero) -> auto& { return hero.wins.Value(); });
        if (key == "share")
            return Follow<float>([](HeroModel& hero) -> auto& { return hero.share.Value(); });
        if (key == "time")
            return std::make_shared<ConstantVariable<Platform::TimeSpan>>(90min);
        if (key == "twelve")
            return std::make_shared<ConstantVariable<std::string>>("12");
        if (key == "yes")
            return std::make_shared<ConstantVariable<std::string>>("yes");
        if (key == "true")
            return std::make_shared<ConstantVariable<bool>>(true);
        if (key == "red")
            return std::make_shared<ConstantVariable<Platform::Color>>(Platform::Color{1, 0, 0, 1});
        if (key == "huge")
            return std::make_shared<ConstantVariable<float>>(1e20F);
        return nullptr;
    }
};

constexpr RootPropagatorGroupSource::Entry k_groups[] = {{"hero", RootPropagatorGroupSource::Make<HeroGroup>}};

struct BindingTest : TestView
{
    BindingTest()
    {
        RootPropagatorGroupSource::SetGroups(k_groups);
        HeroGroup::s_made = 0;
    }
    ~BindingTest() override { hero->Dispose(); }

    void PresentHero()
    {
        Present(Screen([this](Platform::ScopeBuilder& builder) { builder.RegisterInstance(hero); }));
        Pass();
    }

    std::shared_ptr<HeroModel> hero =
        std::make_shared<HeroModel>(graph.graph, Propagator::PriorityInterval(1000, 9000));
};

TEST_F(BindingTest, FillsElementsAndFollowsTheirValues)
{
    auto& text = BindText(root.AddChild("Name").Add<Platform::Text>(), "hero.name");
    std::vector<int> wins;
    Bind<int>(root.AddChild("Wins"), "hero.wins", [&](int value) { wins.push_back(value); });
    EXPECT_EQ(text.GetText(), "");

    PresentHero();
    EXPECT_EQ(text.GetText(), "Ryu");
    hero->name.Set("Ken");
    hero->wins.Set(4);
    Pass();
    Pass(); // nothing has changed
    EXPECT_EQ(text.GetText(), "Ken");
    EXPECT_THAT(wins, ElementsAre(0, 3, 4));
    EXPECT_EQ(HeroGroup::s_made, 1);

    Hide();
    hero->name.Set("Guile");
    Pass();
    EXPECT_EQ(text.GetText(), "Ken"); // keeps its last value while the view is hidden

    PresentHero();
    EXPECT_EQ(text.GetText(), "Guile");
    screen->SetValue(Screen([](auto&) {})); // a screen without a hero
    Pass();
    EXPECT_EQ(text.GetText(), "Guile");
}

TEST_F(BindingTest, FollowsTheScreenThatTheViewShows)
{
    auto& text = BindText(root.AddChild("Name").Add<Platform::Text>(), "hero.name");
    PresentHero();
    const auto other = std::make_shared<HeroModel>(graph.graph, Propagator::PriorityInterval(1000, 9000));
    other->name.Set("Sakura");
    screen->SetValue(Screen([&](Platform::ScopeBuilder& builder) { builder.RegisterInstance(other); }));
    Pass();
    EXPECT_EQ(text.GetText(), "Sakura");
    other->Dispose();
}

TEST_F(BindingTest, ConvertsWhatFitsAndLogsTheRest)
{
    PresentHero();
    const Platform::Log::Capture log;
    const auto whole = [this](const char* path) {
        int bound = -1;
        Bind<int>(root.AddChild("Element"), path, [&](int value) { bound = value; });
        return bound;
    };
    const auto text = [this](const char* path) {
        return BindText(root.AddChild("Element").Add<Platform::Text>(), path).GetText();
    };
    Read("hero.share"); // creates the variable; the next pass fills it
    Read("hero.name");
    hero->name.Set(std::nullopt);
    Pass();

    EXPECT_EQ(whole("hero.share"), 2);
    EXPECT_EQ(whole("hero.twelve"), 12);
    EXPECT_EQ(whole("hero.true"), 1);
    EXPECT_EQ(whole("hero.name"), 0); // the default for an empty value
    EXPECT_EQ(text("hero.share"), "2.5");
    EXPECT_EQ(text("hero.true"), "True");
    EXPECT_EQ(text("hero.time"), "01:30:00");
    EXPECT_EQ(text("hero.name"), "");
    EXPECT_TRUE(log.entries.empty());

    EXPECT_EQ(whole("hero.red"), -1);
    EXPECT_EQ(whole("hero.huge"), -1);
    bool isOn = true;
    Bind<bool>(root.AddChild("Switch"), "hero.yes", [&](bool value) { isOn = value; });
    EXPECT_TRUE(isOn);
    EXPECT_THAT(
        log.Texts(Level::Error),
        ElementsAre(
            StartsWith("Final value  is not convertible to int"), StartsWith("Final value 1e+20 is not convertible"),
            StartsWith("Final value yes is not convertible to bool")));
}

TEST_F(BindingTest, LogsPathsThatLeadNowhere)
{
    const Platform::Log::Capture log;
    const auto bind = [this](const char* path) { Bind<int>(root.AddChild("Element"), path, [](int) {}); };
    bind("villain.name");
    bind("hero..name");
    bind("hero.time.seconds");
    bind("");
    Bind<int>(Object("Elsewhere"), "", [](int) {});
    EXPECT_THAT(
        log.Texts(Level::Error), ElementsAre(
                                     StartsWith("Path index 0 key villain not found in DataSource"),
                                     StartsWith("Path index 1 key  not found in HeroGroup"),
                                     StartsWith("Path index 2 key seconds not found in 01:30:00"),
                                     StartsWith("Path is not set"), StartsWith("DataSource is not set")));
}

TEST_F(BindingTest, ListensOnceHoweverOftenItIsSwitchedOn)
{
    int calls = 0;
    auto& element = root.AddChild("Element");
    Bind<int>(element, "hero.wins", [&](int) { ++calls; });
    PresentHero();
    for (int i = 0; i < 3; ++i)
    {
        element.SetActive(false);
        element.SetActive(true);
    }
    calls = 0;
    hero->wins.Set(9);
    Pass();
    EXPECT_EQ(calls, 1);

    element.SetActive(false);
    hero->wins.Set(10);
    Pass();
    EXPECT_EQ(calls, 1);
}

// A variable in the middle of a path, whose group can be replaced.
struct ChangingGroup final : Platform::IBindingValueChanged
{
    Platform::BindingValue GetSourceValue(const Platform::Placeholder*) override { return current; }
    Platform::Notifier& ValueChanged() override { return changed; }
    Platform::IBindingVariableGroup* current = nullptr;
    Platform::Notifier changed;
};

TEST_F(BindingTest, WalksAgainWhenTheMiddleOfThePathChanges)
{
    static std::shared_ptr<ChangingGroup> s_middle;
    struct Outer final : PropagatorGroupSource
    {
        std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view) override { return s_middle; }
    };
    static constexpr RootPropagatorGroupSource::Entry k_outer[] = {{"outer", RootPropagatorGroupSource::Make<Outer>}};
    RootPropagatorGroupSource::SetGroups(k_outer);
    s_middle = std::make_shared<ChangingGroup>();
    auto& first = Object("First").Add<StringVariableBehaviour>();
    auto& second = Object("Second").Add<StringVariableBehaviour>();
    first.SetValue("one");
    second.SetValue("two");

    const Platform::Log::Capture log;
    auto& text = BindText(root.AddChild("Name").Add<Platform::Text>(), "outer.middle.value");
    EXPECT_EQ(log.entries.size(), 1U); // the path can't be resolved yet
    s_middle->current = &first;
    s_middle->changed.Notify();
    EXPECT_EQ(text.GetText(), "one");
    s_middle->current = &second;
    s_middle->changed.Notify();
    first.SetValue("three");
    EXPECT_EQ(text.GetText(), "two");
    second.SetValue("four");
    EXPECT_EQ(text.GetText(), "four");
    s_middle = nullptr;
}

TEST_F(BindingTest, FillsLocalisedTextsAndSwitches)
{
    const Platform::Log::Capture quiet; // hides the warning that the table lacks the label's entry
    auto& label = root.AddChild("Label").Add<Platform::Text>();
    Platform::Localized(label).SetReference("Core", "{hero.name} won {hero.wins}");
    BindTexts(label, {"hero"});
    auto& medal = root.AddChild("Medal");
    auto& gap = root.AddChild("Gap");
    BindActive(medal, "hero.wins");
    BindInactive(gap, "hero.wins");
    PresentHero();
    EXPECT_TRUE(medal.IsActive());
    EXPECT_FALSE(gap.IsActive());
    hero->wins.Set(0);
    Pass();
    EXPECT_FALSE(medal.IsActive());
    EXPECT_TRUE(gap.IsActive());
    Frame();
    hero->wins.Set(7);
    Pass();
    EXPECT_TRUE(medal.IsActive());
}

} // namespace
} // namespace ZUB
