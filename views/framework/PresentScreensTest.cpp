#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/Screens.h"
#include "views/framework/ScreenPresenter.h"
#include "views/framework/TestScreens.h"
#include "views/framework/WidgetTransition.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;
using testing::ElementsAre;

struct NoteInput
{
    SharedValue<Slot> slot;
    SharedValue<std::string> text;
};

// A screen that requests the shared widget: in its own slot, with the screen's name as the text.
struct Page : ScreenPresenter
{
    void OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen) override
    {
        screen.Request(
            composer,
            NoteInput{
                ConstantValue::Create(Slot(Object().Children()[0].get())), ConstantValue::Create(Object().Name())});
    }
};

Page& BuildPage(SceneObject& root)
{
    auto& page = AddScreen<Page>(root);
    page.slots = {root.AddChild("Slot", At({0, 0}, 100, 100).Right(root.Name() == "Home" ? 40 : 600).Up(40))};
    return page;
}
constexpr Template<Page> k_home{"Home", BuildPage};
constexpr Template<Page> k_friends{"Friends", BuildPage};
constexpr Template<Page> k_dialog{"Dialog", BuildPage};

ScreenPresenter& BuildPlain(SceneObject& root) { return AddScreen<ScreenPresenter>(root); }
constexpr Template<ScreenPresenter> k_plain{"Plain", BuildPlain};

struct Note : Component
{
    std::string text;
    int shows = 0;
};
Note& BuildNote(SceneObject& root)
{
    root.Add<Canvas>();
    return root.Add<Note>();
}
constexpr Template<Note> k_note{"Note", BuildNote};

struct PresentScreensTest : TestScreens
{
    PresentScreensTest()
    {
        canvas.Add<Canvas>().SetFillsScreen(true);
        Build([&](NodeGroupComposer& composer) {
            WidgetChannel<NoteInput> notes(composer);
            const auto scope =
                root->CreateChild("Host", [&](Scope&, ScopeBuilder& builder) { builder.RegisterInstance(notes); });
            PresentScreens(
                composer, stack.ScreenStack(),
                {{Keys<HomeScreen>(), ViewTransition::Horizontal, Show<k_home>, 2},
                 {Keys<FriendsListScreen>(), ViewTransition::Horizontal, Show<k_friends>, 3},
                 {Keys<OptionsDialogScreen>(), ViewTransition::Overlay, Show<k_dialog>}},
                scope, canvas);
            notes.Show(composer, [this](NodeGroupComposer& child, const auto& input) {
                note = Instantiate(child, k_note);
                PresentTransition(
                    child, note, {}, ConstantValue::False(), Follow(child, input, &NoteInput::slot), 0.3F);
                const auto text = Follow(child, input, &NoteInput::text);
                child.SmartFunctionNode([=, this](auto& subscriptions) {
                    note->text = GetValue(subscriptions, text);
                    ++note->shows;
                });
            });
        });
    }

    std::vector<std::string> Seen() const
    {
        std::vector<std::string> names;
        for (const auto& layer : canvas.Children())
            for (const auto& child : layer->Children())
                names.push_back(child->Name());
        return names;
    }
    SceneObject* Find(std::string_view name) const
    {
        for (const auto& layer : canvas.Children())
            for (const auto& child : layer->Children())
                if (child->Name() == name)
                    return child.get();
        return nullptr;
    }

    SceneObject& canvas = scenes.Active().AddObject("Canvas");
    Ref<Note> note;
};

TEST_F(PresentScreensTest, SlidesOneScreenOutAndTheNextOneIn)
{
    Push<HomeScreen>();
    Pass(0.1);
    const Ref home = Find("Home");
    EXPECT_EQ(home->AnchorMin(), Vector2(0, 0));

    Push<FriendsListScreen>();
    Pass(0.1);
    const Ref friends = Find("Friends");
    EXPECT_EQ(friends->AnchorMin(), Vector2(1, 0));
    EXPECT_EQ(friends->AnchorMax(), Vector2(2, 1));
    Pass(0.2);
    EXPECT_FLOAT_EQ(friends->AnchorMin().x - home->AnchorMin().x, 1) << "they stay side by side";
    EXPECT_GT(home->AnchorMin().x, -1);
    Pass(0.2);
    EXPECT_FALSE(home);
    EXPECT_EQ(friends->AnchorMin(), Vector2(0, 0));
}

TEST_F(PresentScreensTest, TakesAScreenBackFromWhereItIs)
{
    Push<HomeScreen>();
    Pass(0.1);
    const Ref home = Find("Home");
    Push<FriendsListScreen>();
    Pass(0.3);
    Pop();
    Pass(0.1);
    const float left = home->AnchorMin().x;
    EXPECT_LT(left, -0.5F);
    Pass(0.1);
    EXPECT_FLOAT_EQ(home->AnchorMin().x, left) << "no jump";
    Pass(1);
    ASSERT_TRUE(home);
    EXPECT_EQ(home->AnchorMin(), Vector2(0, 0));
    EXPECT_THAT(Seen(), ElementsAre("Home"));
}

TEST_F(PresentScreensTest, DrawsWhatComesInBelowADialogBelowIt)
{
    Push<HomeScreen>();
    Push<FriendsListScreen>();
    Pass(0.1);
    auto friends = std::move(pushed.back());
    Push<OptionsDialogScreen>();
    Pass(1);
    EXPECT_THAT(Seen(), ElementsAre("Friends", "Dialog"));

    friends.Dispose();
    Pass(1);
    EXPECT_THAT(Seen(), ElementsAre("Home", "Dialog"));
}

TEST_F(PresentScreensTest, OverlaysCanLieAboveTheWidgets)
{
    SceneObject& above = scenes.Active().AddObject("Above");
    Build([&](NodeGroupComposer& composer) {
        PresentScreens(
            composer, stack.ScreenStack(),
            {{Keys<StoreScreen>(), ViewTransition::Cover, Show<k_plain>},
             {Keys<AudioSettingsScreen>(), ViewTransition::Overlay, Show<k_plain>}},
            root, canvas, above);
    });
    Push<StoreScreen>();
    Push<AudioSettingsScreen>();
    Pass(0.1);
    EXPECT_EQ(canvas.Children().size(), 1);
    EXPECT_EQ(above.Children().size(), 1);
}

TEST_F(PresentScreensTest, SharedWidgetsGoFromScreenToScreen)
{
    const auto pixels = [&] { return note->Object().ToWorld({}); };
    Push<HomeScreen>();
    Pass(0.1);
    EXPECT_EQ(note->text, "Home");
    EXPECT_EQ(pixels(), Vector3(90, 90, 0));
    const Ref first = note;

    // The new screen's request wins at once, so the widget moves to a slot that is still sliding in.
    Push<FriendsListScreen>();
    Pass(0.1);
    EXPECT_EQ(note->text, "Friends");
    EXPECT_EQ(pixels(), Vector3(90, 90, 0));
    Pass(0.4);
    EXPECT_EQ(note, first);
    EXPECT_EQ(pixels(), Vector3(650, 90, 0));

    // The widget is destroyed once no screen requests it.
    Pop();
    Pop();
    Pass(1);
    EXPECT_FALSE(first);
}

TEST_F(PresentScreensTest, AWidgetStaysInPlaceWhenItsScreenEnds)
{
    Push<HomeScreen>();
    Pass(0.1);
    const Vector3 place = note->Object().ToWorld({});
    Destroy(*Find("Home"));
    ASSERT_TRUE(note);
    EXPECT_EQ(note->Object().ToWorld({}), place);
}

TEST_F(PresentScreensTest, ALeavingScreenPublishesNothing)
{
    int answers = 0;
    const auto subscription = bus.Subscribe<AcceptMessage>([&](const AcceptMessage&) { ++answers; });
    Push<HomeScreen>();
    Pass(0.1);
    const auto press = Publish<AcceptMessage>(*Find("Home")->Find<Page>());
    press();
    EXPECT_EQ(answers, 1);
    Push<FriendsListScreen>();
    Pass(0.1);
    press();
    EXPECT_EQ(answers, 1);
}

} // namespace
} // namespace ZUB
