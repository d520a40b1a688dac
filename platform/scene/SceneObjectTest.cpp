#include "platform/scene/SceneObject.h"

#include "platform/base/LogCapture.h"
#include "platform/scene/Template.h"
#include "platform/scene/TestScene.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;

using Diary = std::vector<std::string>;

// Logs the hooks that are called on it.
struct Recorder : Component
{
    explicit Recorder(Diary& diary) : diary(diary) {}
    ~Recorder() override { Write("freed"); }

    void OnCreate() override { Write("create"); }
    void OnEnable() override { Write("enable"); }
    void OnStart() override { Write("start"); }
    void OnUpdate() override { Write("update"); }
    void OnLateUpdate() override { Write("late update"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override
    {
        Write("destroy");
        if (onDestroy)
            onDestroy();
    }

    void Write(const std::string& word) { diary.push_back(Object().Name() + " " + word); }
    Diary Take() { return std::exchange(diary, {}); }

    Diary& diary;
    std::function<void()> onDestroy;
};

class Failing final : public Component
{
    void OnUpdate() override { throw std::runtime_error("broken"); }
};

struct Shelf
{
    Diary diary;
};

// The diary is in a base class, so that it outlives the scenes.
struct SceneObjectTest : Shelf, TestScene
{
    Diary Take() { return std::exchange(diary, {}); }
};

TEST_F(SceneObjectTest, HooksComeInTheOrderOfALife)
{
    SceneObject& object = Object("a");
    auto& recorder = object.Add<Recorder>(diary);
    EXPECT_THAT(Take(), ElementsAre("a create", "a enable"));
    Frame();
    EXPECT_THAT(Take(), ElementsAre("a start", "a update", "a late update"));

    recorder.SetEnabled(false);
    object.SetActive(false);
    recorder.SetEnabled(true);
    Frame();
    EXPECT_THAT(Take(), ElementsAre("a disable"));
    object.SetActive(true);
    Frame();
    EXPECT_THAT(Take(), ElementsAre("a enable", "a update", "a late update"));

    Destroy(object);
    Destroy(object);
    EXPECT_THAT(Take(), ElementsAre("a disable", "a destroy"));
    Frame();
    EXPECT_THAT(Take(), ElementsAre("a freed"));
}

TEST_F(SceneObjectTest, StartsBeforeItIsDrawnHoweverLateItIsMade)
{
    const DisposableHandle late = frames.On(FrameEvent::PostLateUpdate, [&] { Object("late").Add<Recorder>(diary); });
    bool hasStarted = false;
    const DisposableHandle draw = frames.On(FrameEvent::Draw, [&] { hasStarted = diary.back() == "late start"; });
    Frame();
    EXPECT_TRUE(hasStarted);
}

TEST_F(SceneObjectTest, ActivityIsInherited)
{
    SceneObject& parent = Object("parent");
    parent.SetActive(false);
    SceneObject& child = parent.AddChild("child");
    child.Add<Recorder>(diary);
    EXPECT_THAT(Take(), ElementsAre("child create"));
    EXPECT_TRUE(child.IsSwitchedOn());
    EXPECT_FALSE(child.IsActive());

    child.SetParent(nullptr, Keep::Values);
    EXPECT_THAT(Take(), ElementsAre("child enable"));
    child.SetParent(&parent, Keep::Values);
    EXPECT_THAT(Take(), ElementsAre("child disable"));
    parent.SetActive(true);
    EXPECT_THAT(Take(), ElementsAre("child enable"));
}

TEST_F(SceneObjectTest, DestroyingSparesWhatAHookMovesOut)
{
    SceneObject& top = Object("top");
    SceneObject& view = top.AddChild("view");
    SceneObject& slot = view.AddChild("slot");
    SceneObject& widget = slot.AddChild("widget");
    view.Add<Recorder>(diary).onDestroy = [&] { widget.SetParent(nullptr, Keep::Place); };
    slot.Add<Recorder>(diary);
    widget.Add<Recorder>(diary);
    const Ref<SceneObject> slotRef = slot;
    const Ref<SceneObject> widgetRef = widget;
    Take();

    Destroy(view);
    EXPECT_THAT(Take(), ElementsAre("view disable", "view destroy", "slot disable", "slot destroy"));
    EXPECT_THAT(top.Children(), IsEmpty());
    EXPECT_FALSE(slotRef);
    ASSERT_TRUE(widgetRef);
    Frame();
    EXPECT_THAT(Take(), testing::Contains("widget update"));
    EXPECT_TRUE(widgetRef->IsActive());
}

TEST_F(SceneObjectTest, HooksMayDestroyWhateverTheyLike)
{
    // Each case is called by the hook of "b", while "b" or its parent is being destroyed.
    struct Case
    {
        const char* name;
        std::function<void(SceneObject& root, SceneObject& a)> inHook;
    };
    const Case cases[] = {
        {"itself and what is above", [](SceneObject& root, SceneObject&) { Destroy(root); }},
        {"a sibling before it", [](SceneObject&, SceneObject& a) { Destroy(*a.Children()[0]); }},
        {"a sibling after it", [](SceneObject&, SceneObject& a) { Destroy(*a.Children()[2]); }},
        {"a new sibling", [this](SceneObject&, SceneObject& a) { a.AddChild("new").Add<Recorder>(diary); }},
    };
    for (const Case& tried : cases)
    {
        SCOPED_TRACE(tried.name);
        SceneObject& root = Object("root");
        SceneObject& a = root.AddChild("a");
        for (const char* name : {"before", "b", "after"})
            a.AddChild(name).Add<Recorder>(diary);
        const Ref<SceneObject> aRef = a;
        a.Children()[1]->Find<Recorder>()->onDestroy = [&] { tried.inHook(root, a); };
        Take();
        Destroy(a);
        EXPECT_FALSE(aRef);
        for (const char* name : {"before", "b", "after"})
            EXPECT_EQ(std::ranges::count(diary, std::string(name) + " destroy"), 1) << name;
        Frame();
    }
}

TEST_F(SceneObjectTest, AComponentMayDestroyItsOwnObject)
{
    struct SelfDestroyer : Component
    {
        void OnUpdate() override
        {
            const Ref<SelfDestroyer> self = *this;
            Destroy(*this);
            EXPECT_FALSE(self);
            EXPECT_FALSE(Ref<SelfDestroyer>(*this)); // new references are null, too
            EXPECT_EQ(++count, 1);                   // the memory is still valid
        }
        int count = 0;
    };
    Object("a").Add<SelfDestroyer>();
    Frame();
    Frame();
    EXPECT_THAT(scenes.Active().Objects(), IsEmpty());
}

TEST_F(SceneObjectTest, ReferencesNeverMeetTheNextOwnerOfTheirPlace)
{
    Ref<SceneObject> old = Object("old");
    const Ref<SceneObject> copy = old;
    Destroy(old);
    Frame();
    SceneObject& next = Object("next");
    EXPECT_EQ(old, nullptr);
    EXPECT_EQ(old.Get(), nullptr);
    EXPECT_EQ(old, copy);
    EXPECT_NE(old, Ref<SceneObject>(next));
    Destroy(old);
    EXPECT_TRUE(next.IsAlive());
}

TEST_F(SceneObjectTest, OneFailingHookStopsNoOther)
{
    Log::Capture log;
    Object("a").Add<Failing>();
    Object("b").Add<Recorder>(diary);
    Take();
    Frame();
    EXPECT_THAT(Take(), ElementsAre("b start", "b update", "b late update"));
    EXPECT_THAT(log.Texts(Log::Level::Error), ElementsAre("Failing of \"a\": runtime_error: broken"));
}

TEST_F(SceneObjectTest, MovesToNoPlaceThatWouldLoseIt)
{
    SceneObject& a = Object("a");
    SceneObject& b = a.AddChild("b");
    a.SetParent(&b, Keep::Values);
    EXPECT_EQ(a.Parent(), nullptr);
    a.SetParent(&a, Keep::Values);
    EXPECT_EQ(a.Parent(), nullptr);

    Destroy(b);
    SceneObject& c = Object("c");
    c.SetParent(&b, Keep::Values);
    EXPECT_EQ(c.Parent(), nullptr);
}

TEST_F(SceneObjectTest, SiblingsMoveFirstAndLast)
{
    SceneObject& parent = Object("parent");
    for (const char* name : {"a", "b", "c"})
        parent.AddChild(name);
    const auto names = [&] {
        std::string all;
        for (const auto& child : parent.Children())
            all += child->Name();
        return all;
    };
    parent.Children()[0]->MoveLast();
    EXPECT_EQ(names(), "bca");
    parent.Children()[1]->MoveFirst();
    EXPECT_EQ(names(), "cba");
    parent.Children()[0]->SetSiblingIndex(1);
    EXPECT_EQ(names(), "bca");
}

TEST_F(SceneObjectTest, FindsComponentsByTypeBaseAndInterface)
{
    struct IThing
    {
        virtual ~IThing() = default;
    };
    struct Base : Component
    {};
    struct First : Base, IThing
    {};
    struct Second : Base
    {};
    SceneObject& root = Object("root");
    SceneObject& child = root.AddChild("child");
    SceneObject& grandchild = child.AddChild("grandchild");
    auto& second = child.Add<Second>();
    auto& first = child.Add<First>();
    auto& low = grandchild.Add<First>();

    EXPECT_EQ(child.Find<Base>(), &second);
    EXPECT_EQ(child.Find<IThing>(), &first);
    EXPECT_EQ(grandchild.FindAbove<Second>(), &second);
    EXPECT_EQ(root.FindBelow<First>(), &first);
    EXPECT_EQ(root.Find<Base>(), nullptr);
    EXPECT_THAT(root.FindAllBelow<Base>(), ElementsAre(&second, &first, &low));
    EXPECT_EQ(&child.FindOrAdd<First>(), &first);

    EXPECT_EQ(root.FindBelow("grandchild"), &grandchild);
    EXPECT_EQ(child.FindBelow("child"), nullptr); // a match has to be a descendant

    // A reference to an object can be set from one of its components.
    Ref<SceneObject> object = low;
    EXPECT_EQ(object, &grandchild);
    object = Ref<Base>(first);
    EXPECT_EQ(object, &child);
    object = Ref<Base>();
    EXPECT_FALSE(object);
}

} // namespace
} // namespace Platform
