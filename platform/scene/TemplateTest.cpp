#include "platform/scene/Template.h"

#include "platform/scene/ComponentPool.h"
#include "platform/scene/Event.h"
#include "platform/scene/Place.h"
#include "platform/scene/TestScene.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;

struct Label : Component
{
    std::string text;
};

struct Button : Component
{
    Event<> onClick;
};

Label& AddLabel(SceneObject& parent, const Place& place, std::string text = "")
{
    SceneObject& object = parent.AddChild("Label");
    place.Apply(object);
    auto& label = object.Add<Label>();
    label.text = std::move(text);
    return label;
}

Button& AddButton(SceneObject& parent, const Place& place, std::function<void()> clicked)
{
    SceneObject& object = parent.AddChild("Button");
    place.Apply(object);
    auto& button = object.Add<Button>();
    button.onClick.Add(std::move(clicked));
    return button;
}

struct InviteView : Component
{
    void AcceptClicked() { ++accepted; }
    void CloseClicked() { Destroy(*this); }

    Ref<Label> name;
    Ref<Button> accept;
    Ref<Button> close;
    std::string nameWhenCreated;
    int accepted = 0;
    int updates = 0;

protected:
    void OnCreate() override { nameWhenCreated = name->text; }
    void OnUpdate() override { ++updates; }
};

struct InvitePresenter : Component
{
    Ref<InviteView> view;
};

InvitePresenter& BuildInvite(SceneObject& root)
{
    auto& view = root.Add<InviteView>();

    view.name = AddLabel(root, Centre(700, 60).Up(110), "Somebody");
    view.accept = AddButton(root, Bottom(140), Call<&InviteView::AcceptClicked>(view));
    view.close = AddButton(root, At({1, 1}, 80, 80), Call<&InviteView::CloseClicked>(view));

    auto& presenter = root.Add<InvitePresenter>();
    presenter.view = view;
    return presenter;
}
constexpr Template<InvitePresenter> k_invite{"Invite", BuildInvite};

struct TemplateTest : TestScene
{};

TEST_F(TemplateTest, AViewIsWiredWhenItsTemplateReturns)
{
    InvitePresenter& invite = Instantiate(k_invite);
    EXPECT_EQ(invite.Object().Name(), "Invite");
    InviteView& view = *invite.view;
    EXPECT_EQ(view.nameWhenCreated, "Somebody");

    view.accept->onClick.Raise();
    EXPECT_EQ(view.accepted, 1);

    Frame();
    EXPECT_EQ(view.updates, 1);

    const Ref<InviteView> ref = view;
    view.close->onClick.Raise(); // destroys the panel that the button is on
    EXPECT_FALSE(ref);
    Frame();
    EXPECT_TRUE(scenes.Active().Objects().empty());
}

struct Order : Component
{
    explicit Order(std::vector<int>& order, int number) : order(order), number(number) {}
    void OnCreate() override { order.push_back(number); }
    void OnEnable() override { order.push_back(-number); }
    std::vector<int>& order;
    int number;
};
std::vector<int> s_order;

TEST_F(TemplateTest, NestedTemplatesAreCreatedWithTheOutermostOne)
{
    s_order.clear();
    constexpr Template<Order> inner{"Inner", [](SceneObject& root) -> Order& { return root.Add<Order>(s_order, 2); }};
    static constexpr auto k_inner = inner;
    constexpr Template<Order> outer{"Outer", [](SceneObject& root) -> Order& {
                                        auto& first = root.Add<Order>(s_order, 1);
                                        Instantiate(k_inner, root);
                                        root.Add<Order>(s_order, 3);
                                        EXPECT_TRUE(s_order.empty());
                                        return first;
                                    }};
    Instantiate(outer);
    EXPECT_THAT(s_order, ElementsAre(1, 2, 3, -1, -2, -3));
}

TEST_F(TemplateTest, ATemplateThatFailsLeavesNothingBehind)
{
    s_order.clear();
    constexpr Template<Order> broken{"Broken", [](SceneObject& root) -> Order& {
                                         root.Add<Order>(s_order, 1);
                                         throw std::runtime_error("no such picture");
                                     }};
    EXPECT_THROW(Instantiate(broken), std::runtime_error);
    EXPECT_TRUE(s_order.empty());
    EXPECT_TRUE(scenes.Active().Objects().empty());
    Object("next").Add<Order>(s_order, 2);
    EXPECT_THAT(s_order, ElementsAre(2, -2));
}

TEST_F(TemplateTest, DataLiveAsLongAsATemplateThatCarriesThem)
{
    auto model = std::make_shared<std::string>("a sword");
    const std::weak_ptr<std::string> watched = model;
    Template<Label> kept;
    EXPECT_FALSE(kept);
    {
        const Template<Label> sword(std::string("Sword"), [model = std::move(model)](SceneObject& root) -> Label& {
            auto& label = root.Add<Label>();
            label.text = *model;
            return label;
        });
        kept = sword;
    }
    const Label& label = Instantiate(kept);
    EXPECT_EQ(label.Object().Name(), "Sword");
    EXPECT_EQ(label.text, "a sword");
    EXPECT_FALSE(watched.expired());
    kept = {};
    EXPECT_TRUE(watched.expired());
}

constexpr Template<Label> k_label{"Label", [](SceneObject& root) -> Label& { return root.Add<Label>(); }};

TEST_F(TemplateTest, APoolHandsOutWhatCameBackLast)
{
    SceneObject& hand = Object("Hand");
    ComponentPool<Label> pool(k_label, hand, 2);
    SceneObject& idle = *hand.Children()[0];
    EXPECT_EQ(idle.Name(), "Label Pool");
    EXPECT_EQ(idle.Children().size(), 2U);

    Label& first = pool.Take(hand);
    Label& second = pool.Take(hand);
    Label& third = pool.Take(hand); // the pool is empty, so it creates one
    for (Label* label : {&first, &second, &third})
    {
        EXPECT_FALSE(label->Object().IsSwitchedOn());
        EXPECT_EQ(label->Object().Parent(), &hand);
        label->Object().SetActive(true);
    }

    const Ref<Label> lost = second;
    Destroy(second);
    pool.Return(lost);
    pool.Return(third);
    EXPECT_FALSE(third.Object().IsSwitchedOn());
    EXPECT_EQ(third.Object().Parent(), &idle);
    EXPECT_EQ(&pool.Take(hand), &third);

    pool.Return(third);
    pool.Clear();
    EXPECT_TRUE(idle.Children().empty());
    EXPECT_TRUE(first.Object().IsAlive());

    const std::size_t count = hand.Children().size();
    std::optional<ComponentPool<Label>> other(std::in_place, k_label, hand, 2);
    other.reset();
    EXPECT_EQ(hand.Children().size(), count);
}

TEST_F(TemplateTest, ListenersMayChangeTheirEvent)
{
    Event<int> event;
    std::vector<int> heard;
    int second = 0;
    event.Add([&](int value) {
        heard.push_back(value);
        event.Remove(second);
        event.Add([&](int) { heard.push_back(100); });
    });
    second = event.Add([&](int value) { heard.push_back(value + 1); });
    event.Raise(1);
    EXPECT_THAT(heard, ElementsAre(1, 2)); // Raise keeps the listeners that it began with
    heard.clear();
    event.Raise(5);
    EXPECT_THAT(heard, ElementsAre(5, 100));
}

TEST_F(TemplateTest, CallsPassBoundValuesFirstAndDropWhatIsntTaken)
{
    struct View : Component
    {
        void SlotClicked(int slot) { got = slot; }
        void Moved(int slot, float position) { got = slot * 10 + static_cast<int>(position); }
        int got = 0;
    };
    auto& view = Object("View").Add<View>();
    Event<float> event;
    event.Add(Call<&View::SlotClicked>(view, 3));
    event.Raise(7);
    EXPECT_EQ(view.got, 3);
    event.Add(Call<&View::Moved>(view, 4));
    event.Raise(7);
    EXPECT_EQ(view.got, 47);
    Destroy(view);
    event.Raise(1);
    EXPECT_EQ(view.got, 47);
}

} // namespace
} // namespace Platform
