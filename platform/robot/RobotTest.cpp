#include "platform/robot/Robot.h"

#include "platform/base/File.h"
#include "platform/commands/Program.h"
#include "platform/drawing/FrostedGlass.h"
#include "platform/drawing/Image.h"
#include "platform/frame/FrameLoop.h"
#include "platform/robot/Touch.h"
#include "platform/scene/Place.h"
#include "platform/ui/Button.h"
#include "platform/ui/Interface.h"

#include <gmock/gmock.h>

#include <CLI/CLI.hpp>
#include <filesystem>
#include <unistd.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;

RobotOptions Parse(const std::vector<std::string>& given, const std::string& otherSteps = "")
{
    CLI::App app;
    RobotOptions options;
    AddRobotOptions(app, options, otherSteps);
    ReadArguments(app, given);
    return options;
}

TEST(RobotOptionsTest, AreRead)
{
    const RobotOptions options = Parse(
        {"--size", "1080x1920", "--frames", "5", "--screenshot", "a.png", "--touch",
         R"(Reject; 5,6 ;OpenMessage {"id": "a;\"b"})"},
        "and names");
    EXPECT_EQ(options.width, 1080);
    EXPECT_EQ(options.height, 1920);
    EXPECT_EQ(options.frames, 5);
    EXPECT_EQ(options.screenshot, "a.png");
    EXPECT_THAT(options.steps, ElementsAre("Reject", "5,6", R"(OpenMessage {"id": "a;\"b"})"));

    EXPECT_EQ(ParseTouch("540,300"), (Touch{{540, 300}, {540, 300}}));
    EXPECT_EQ(ParseTouch("100,900-100,200 1.5s"), (Touch{{100, 900}, {100, 200}, 1.5}));
    EXPECT_EQ(ParseTouch("1,2 kept"), (Touch{{1, 2}, {1, 2}, 0, true}));
}

TEST(RobotOptionsTest, SayWhatIsWrongInOneLine)
{
    const std::vector<std::string> cases[] = {
        {"--pages"},
        {"cover"},
        {"--size"},
        {"--size", "1080"},
        {"--size", "0x10"},
        {"--size", "9x9x9"},
        {"--size", "99999x1"},
        {"--frames", "0"},
        {"--frames", "many"},
        {"--frames", "99999999999"},
        {"--screenshot", "a.jpg"},
        {"--strip", "a.jpg,1-2"},
        {"--strip", ",1-2"},
        {"--strip", "a.png,9"},
        {"--strip", "a.png,9-3"},
        {"--touch", ""},
        {"--touch", "1"},
        {"--touch", "1,2;"},
        {"--touch", "1,2 3,4"},
        {"--touch", "1,2-"},
        {"--touch", "1,2 3"},
        {"--touch", "nan,1"},
        {"--touch", "Reject"}, // this program has no named steps
        {"--touch", "-1,2"}};
    for (const auto& wrong : cases)
        EXPECT_THAT(
            [&] { Parse(wrong); }, testing::ThrowsMessage<UsageError>(testing::AllOf(
                                       testing::HasSubstr(wrong[0]), testing::Not(testing::HasSubstr("\n")))))
            << testing::PrintToString(wrong);
}

struct RobotTest : testing::Test
{
    Button& AddButton(const Place& place)
    {
        SceneObject& object = scene.AddChild("Button", place);
        object.Add<Image>();
        return object.Add<Button>();
    }

    FrameLoop frames;
    Interface interface{frames, "Test", 200, 400};
    SceneObject& scene = [this]() -> SceneObject& {
        SceneObject& canvas = interface.scenes.Active().AddObject("Canvas");
        canvas.Add<Canvas>().SetFillsScreen(true);
        return canvas;
    }();
    Robot robot{frames, interface};
};

TEST_F(RobotTest, MakesAStripOfSmallPictures)
{
    const std::string file = std::filesystem::temp_directory_path() / ("strip." + std::to_string(::getpid()) + ".png");
    RobotOptions options;
    options.frames = 12;
    options.strip = ParseStrip(file + ",3-13"); // frame 13 is never reached
    robot.Run(options);
    const Pixels sheet = DecodeImage(ReadFile(file), file);
    std::filesystem::remove(file);
    EXPECT_EQ(sheet.width, 10 * 144 + 9 * 4);
    EXPECT_EQ(sheet.height, 288);
}

// Most frames aren't drawn, but frosted glass needs a picture of what is behind it.
TEST_F(RobotTest, ShowsInItsPictureWhatLiesBehindGlass)
{
    scene.AddChild("Red", Fill()).Add<Image>().SetColor({1, 0, 0, 1});
    AddButton(Top(100)).onClick.Add([&] { scene.AddChild("Glass", Fill()).Add<FrostedGlass>(); });
    RobotOptions options;
    options.steps = {"100,50"};
    options.screenshot = std::filesystem::temp_directory_path() / ("glass." + std::to_string(::getpid()) + ".png");
    robot.Run(options);
    const Pixels picture = DecodeImage(ReadFile(options.screenshot), options.screenshot);
    std::filesystem::remove(options.screenshot);
    EXPECT_GT(picture.rgba[std::size_t{4} * picture.width * (picture.height - 1)], 200);
}

TEST_F(RobotTest, WaitsUntilWhatItTouchesCanBePressed)
{
    Button& button = AddButton(Top(100));
    button.SetInteractive(false);
    int clicks = 0;
    button.onClick.Add([&] { ++clicks; });
    const DisposableHandle later = frames.On(FrameEvent::Update, [&] {
        if (frames.FrameCount() == 50)
            button.SetInteractive(true);
    });
    robot.Take("100,50");
    EXPECT_EQ(clicks, 1);
    EXPECT_GE(frames.FrameCount(), 50);

    EXPECT_THAT(
        [&] { robot.Take("100,350"); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("100,350")));
    EXPECT_LT(frames.RealTime(), 15);
}

TEST_F(RobotTest, AFingerRestsOrStays)
{
    Button& kept = AddButton(Top(100));
    Button& rested = AddButton(Bottom(100));
    double pressed = 0;
    double lifted = 0;
    rested.onStateChanged.Add(
        [&](ControlState state, bool) { (state == ControlState::Pressed ? pressed : lifted) = frames.RealTime(); });
    robot.Take("100,50 kept");
    robot.Take("100,350 2s");
    EXPECT_EQ(kept.State(), ControlState::Pressed);
    EXPECT_NEAR(lifted - pressed, 2, 0.05);
}

TEST_F(RobotTest, OffersNamedStepsUntilTheyAreTaken)
{
    int offers = 0;
    robot.takeStep = [&](const std::string& step) { return step == "Reject" && ++offers == 20; };
    robot.Take("Reject");
    EXPECT_EQ(offers, 20);
    robot.namesNow = [] { return std::vector<std::string>{"Reject", "Card AxeKick"}; };
    EXPECT_THAT(
        [&] { robot.Take("Accept"); },
        testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("Reject; Card AxeKick.")));
}

} // namespace
} // namespace Platform
