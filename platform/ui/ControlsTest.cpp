#include "platform/scene/Template.h"
#include "platform/text/FontFamily.h"
#include "platform/text/Text.h"
#include "platform/ui/Container.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TestInput.h"
#include "platform/ui/TextField.h"
#include "platform/window/Window.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

struct SliderTest : TestInput
{
    SliderTest()
    {
        SceneObject& track = slider.Object().AddChild("Track");
        Fill().Inset(50, 0).Apply(track); // 1,000 pixels wide, from x = 50 on
        slider.handle = track.AddChild("Handle");
        slider.handle->SetSizeDelta({100, 100});
        slider.fill = track.AddChild("Fill");
        slider.SetRange(0, 100);
        slider.onValueChanged.Add([this](float value) { told.push_back(value); });
    }

    Slider& slider = AddArea("Slider", {0, 0}, {1100, 100}).Add<Slider>();
    std::vector<float> told;
};

TEST_F(SliderTest, FollowsTheFinger)
{
    slider.SetWholeNumbers(true);
    Down({251, 50}); // the handle jumps there
    EXPECT_EQ(slider.State(), ControlState::Pressed);
    Move({253, 50}); // still the same whole number
    Move({700, 500});
    Move({5000, 50});
    Up({5000, 50});
    EXPECT_THAT(std::exchange(told, {}), ElementsAre(20, 65, 100));
    EXPECT_EQ(slider.State(), ControlState::Normal);
    EXPECT_EQ(slider.fill->AnchorMax().x, 1);

    Down({1030, 50}); // grabs the handle off-centre, so it doesn't jump
    Move({930, 50});
    Up({930, 50});
    EXPECT_THAT(told, ElementsAre(90));
}

TEST_F(SliderTest, MayBeSetSilently)
{
    slider.SetValueWithoutNotify(40);
    EXPECT_EQ(slider.handle->AnchorMin().x, 0.4F);
    slider.SetValue(40);
    EXPECT_THAT(told, IsEmpty());
    slider.SetValue(400);
    EXPECT_THAT(told, ElementsAre(100));

    slider.SetInteractive(false);
    Tap({300, 50});
    EXPECT_EQ(slider.Value(), 100);
}

using ContainerTest = TestInput;

TEST_F(ContainerTest, AContainerGoesAndComesBackFromWhereverItIs)
{
    SceneObject& bar = AddArea("Bar", {0, 0}, {1080, 200});
    const Vector2 place = bar.AnchoredPosition();
    std::optional<Building> building(std::in_place); // delays OnCreate, as in a scene template
    auto& container = bar.Add<Container>();
    container.hiddenOffset = {0, -200};
    container.seconds = 0.5F;
    const auto wait = [this](int frameCount) {
        for (int i = 0; i < frameCount; ++i)
            Frame(0.125);
    };
    container.InstantHide();
    building.reset();
    EXPECT_EQ(bar.AnchoredPosition().y, place.y - 200);
    EXPECT_EQ(GroupStateOf(bar).alpha, 0);
    EXPECT_FALSE(GroupStateOf(bar).takesTouches);

    container.Show();
    wait(2);
    const float halfway = GroupStateOf(bar).alpha;
    EXPECT_GT(halfway, 0);
    EXPECT_LT(halfway, 1);
    container.Hide();
    wait(10);
    EXPECT_EQ(bar.AnchoredPosition().y, place.y - 200);
    container.Show();
    wait(1);
    container.InstantShow(); // stops the animation
    wait(10);
    EXPECT_EQ(bar.AnchoredPosition(), place);
    EXPECT_EQ(GroupStateOf(bar).alpha, 1);
    EXPECT_TRUE(GroupStateOf(bar).takesTouches);
}

TEST(LineEditorTest, Edits)
{
    LineEditor line;
    line.SetText("Zoë 武");
    EXPECT_EQ(line.Caret(), 5);
    line.EraseBefore();
    line.EraseBefore();
    line.EraseBefore();
    line.Insert("e\r\n\x07\xFF\U0001F94A"); // pasted: with a line end, a control character and an invalid byte
    EXPECT_EQ(line.Text(), "Zoe \uFFFD\U0001F94A");
    line.MoveTo(1);
    line.MoveTo(3, true);
    EXPECT_EQ(line.Selection(), "oe");
    line.Insert("ap");
    EXPECT_EQ(line.Text(), "Zap \uFFFD\U0001F94A");
    line.EraseAfter();
    line.MoveTo(-5);
    line.EraseBefore();
    EXPECT_EQ(line.Text(), "Zap\uFFFD\U0001F94A");
    line.SetLimit(4);
    EXPECT_EQ(line.Text(), "Zap\uFFFD");
    line.Insert("more");
    EXPECT_EQ(line.Length(), 4);
}

TEST(LineEditorTest, SplitsNoEmoji)
{
    LineEditor line;
    line.SetText("a👨‍👩‍👧🇩🇪b");
    line.MoveTo(line.Length() - 1);
    line.EraseBefore();
    EXPECT_EQ(line.Text(), "a👨‍👩‍👧b");
    line.MoveTo(line.Caret() - 1);
    EXPECT_EQ(line.Caret(), 1);
    line.MoveTo(line.Caret() + 1);
    line.MoveTo(line.Caret() - 1, true);
    EXPECT_EQ(line.Selection(), "👨‍👩‍👧");
    line.MoveTo(1);
    line.EraseAfter();
    EXPECT_EQ(line.Text(), "ab");

    line.SetLimit(8);
    line.Insert("🥊👋🏽👋🏽"); // pasted, and too long: in UTF-16, the glove has 2 code units and each hand 4
    EXPECT_EQ(line.Text(), "a🥊👋🏽b");
}

struct TextFieldTest : TestInput
{
    TextFieldTest()
    {
        static const auto font =
            std::make_shared<FontFamily>(std::vector<std::string>{"content/fonts/SofiaSans-Medium.ttf"});
        field.text->SetFont(font);
        field.onTextChanged.Add([this](const std::string& text) { told.push_back(text); });
    }

    void Type(std::string text) { pointers.Handle({.kind = InputEvent::Kind::TextEntered, .text = std::move(text)}); }
    void Press(Key key) { pointers.Handle({.kind = InputEvent::Kind::KeyDown, .key = key}); }

    TextField& field = AddTextField(canvas, Centre(400, 100));
    std::vector<std::string> told;
};

TEST_F(TextFieldTest, HasTheKeyboardFromATouchOnUntilAnother)
{
    Type("nobody");
    Tap({540, 960});
    Type("Zo");
    Type("e");
    Press(Key::Backspace);
    EXPECT_THAT(told, ElementsAre("Zo", "Zoe", "Zo"));
    EXPECT_TRUE(field.caret->IsActive());
    Tap({10, 10});
    Type("nobody");
    EXPECT_EQ(field.GetText(), "Zo");
    EXPECT_FALSE(field.caret->IsActive());

    Tap({540, 960});
    std::vector<std::string> submitted;
    field.onSubmitted.Add([&](const std::string& text) { submitted.push_back(text); });
    Press(Key::Enter);
    EXPECT_FALSE(pointers.KeyboardFocus());
    field.SetText("");
    Tap({540, 960});
    Press(Key::Enter);
    EXPECT_THAT(submitted, ElementsAre("Zo")) << "an empty field isn't submitted";

    Tap({540, 960});
    field.Object().SetActive(false);
    EXPECT_FALSE(pointers.KeyboardFocus());
    field.Object().SetActive(true);
    Frame();
    EXPECT_FALSE(field.caret->IsActive());

    Tap({540, 960});
    Destroy(field);
    EXPECT_FALSE(pointers.KeyboardFocus());
    Type("nobody");
}

TEST_F(TextFieldTest, ShowsUnfinishedInputAndKeepsIt)
{
    Tap({540, 960});
    Type("ab");
    Press(Key::Left);
    pointers.Handle({.kind = InputEvent::Kind::TextComposing, .text = "x"});
    EXPECT_EQ(field.text->GetText(), "axb");
    EXPECT_EQ(field.GetText(), "ab");
    pointers.Handle({.kind = InputEvent::Kind::TextComposing, .text = "xy"});
    pointers.SetKeyboardFocus(nullptr);
    EXPECT_THAT(told, ElementsAre("ab", "axyb"));
}

TEST_F(TextFieldTest, ALongTextMovesWithTheCaret)
{
    Tap({540, 960});
    const auto caretInArea = [&] { return field.caret->LocalPosition().x + field.text->Object().LocalPosition().x; };
    Type(std::string(60, 'm'));
    EXPECT_NEAR(caretInArea(), 180, 1);
    Press(Key::Home);
    EXPECT_NEAR(caretInArea(), -184, 1);
    Press(Key::End);
    field.SetText("m");
    EXPECT_EQ(field.text->Object().AnchoredPosition().x, 0);
}

} // namespace
} // namespace Platform
