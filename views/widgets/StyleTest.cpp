#include "views/widgets/Style.h"

#include "platform/scene/Template.h"
#include "platform/text/Text.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TestInput.h"
#include "views/widgets/Keycap.h"

namespace ZUB
{
namespace
{

using namespace Platform;

struct InviteView : Component
{
    void AcceptClicked()
    {
        ++accepted;
        Destroy(*this); // which also destroys the button that was clicked
    }
    void LaterClicked() { ++later; }

    Ref<Text> name;
    Ref<Button> accept;
    Ref<Button> laterButton;
    static inline int accepted;
    static inline int later;
};

InviteView& BuildInvite(SceneObject& root)
{
    auto& view = root.Add<InviteView>();

    auto& panel = AddPanel(root, Centre(860, 620));
    AddText(panel, Top(96), Type::title, "invite.title");
    view.name = AddText(panel, Centre(700, 60).Up(-110), Type::body);

    auto& buttons = AddRow(panel, Bottom(140), 24);
    view.accept = AddButton(buttons, Look::primary, "invite.accept", Call<&InviteView::AcceptClicked>(view));
    view.laterButton = AddButton(buttons, Look::quiet, "invite.later", Call<&InviteView::LaterClicked>(view));
    return view;
}
constexpr Template<InviteView> k_invite{"Invite", BuildInvite};

struct StyleTest : TestInput
{
    StyleTest()
    {
        InviteView::accepted = InviteView::later = 0;
        Fill().Apply(invite);
        Frame();
    }
    static Vector2 MiddleOf(SceneObject& object) { return object.ToWorld().Point(object.LocalRect().Centre()).XY(); }

    InviteView& invite = Instantiate(k_invite, canvas);
};

TEST_F(StyleTest, AScreenReadsAsItShould)
{
    const Ref<InviteView> view = invite;
    Tap(MiddleOf(*invite.laterButton));
    EXPECT_EQ(InviteView::later, 1);
    Tap(MiddleOf(*invite.accept));
    EXPECT_EQ(InviteView::accepted, 1);
    EXPECT_FALSE(view);
    Frame();
}

TEST_F(StyleTest, InkFollowsTheSurface)
{
    EXPECT_EQ(invite.name->GetColor(), Palette::ink);
    EXPECT_EQ(AddText(canvas, Fill(), Type::body).GetColor(), Palette::bone);
    EXPECT_EQ(invite.accept->Object().Find<Keycap>()->label->GetColor(), Look::primary.ink);
}

TEST_F(StyleTest, PanelsTakeTheColourOfWhereTheyAppear)
{
    SceneObject& friends = canvas.AddChild("Friends", Fill());
    SceneObject& store = canvas.AddChild("Store", Fill());
    Plate& panel = AddPanel(friends, Centre(100, 100), Surface::quiet);
    AddBackdrop(friends, Area::friends); // after the panel, because templates may add them in any order
    AddBackdrop(store, Area::store);
    const auto middleColor = [&] {
        panel.Object().SetActive(false);
        panel.Object().SetActive(true);
        const Mesh& mesh = panel.MeshFor({panel.Object().LocalRect(), 1, 100}, 1);
        return mesh.vertices[12].color; // the first vertex of the fill, after the outline's vertices
    };
    EXPECT_EQ(middleColor(), ColorBytes(Area::friends.panel));
    panel.Object().SetParent(&store, Keep::Values);
    EXPECT_EQ(middleColor(), ColorBytes(Area::store.panel));
}

TEST_F(StyleTest, AKeyGoesDownAndComesBack)
{
    const SceneObject& face = *invite.accept->Object().Find<Keycap>()->face;
    const auto wait = [this] {
        for (int i = 0; i < 30; ++i)
            Frame();
    };
    const Vector2 middle = MiddleOf(*invite.accept);
    Down(middle);
    wait();
    EXPECT_EQ(face.AnchoredPosition().y, -Keycap::k_travel);
    Lose(middle);
    wait();
    EXPECT_EQ(face.AnchoredPosition().y, 0);

    // A button that is hidden while its face moves down is back in its raised position when it is shown again.
    Down(middle);
    Frame();
    invite.Object().SetActive(false);
    invite.Object().SetActive(true);
    wait();
    EXPECT_EQ(face.AnchoredPosition().y, 0);
    Lose(middle);

    invite.accept->SetInteractive(false);
    Tap(middle);
    wait();
    EXPECT_EQ(face.AnchoredPosition().y, -Keycap::k_travel);
    EXPECT_EQ(InviteView::accepted, 0);
}

TEST_F(StyleTest, ASliderCanBeDragged)
{
    Slider& slider = AddSlider(canvas, Bottom(120));
    EXPECT_EQ(slider.handle->AnchorMin().x, 0) << "it shows its value from the start, also outside of a template";
    Frame();
    const Vector2 middle = MiddleOf(slider);
    Down({middle.x - 500, middle.y});
    Move({middle.x - 300, middle.y});
    Move({middle.x, middle.y});
    Up({middle.x, middle.y});
    EXPECT_NEAR(slider.Value(), 0.5, 0.1);
}

} // namespace
} // namespace ZUB
