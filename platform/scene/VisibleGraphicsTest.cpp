#include "platform/scene/VisibleGraphics.h"

#include "platform/scene/Place.h"
#include "platform/scene/TestScene.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

struct Spot : Component
{
    Spot() : Component(Role::Graphic) {}
};

struct VisibleGraphicsTest : TestScene
{
    SceneObject& Add(SceneObject& parent, std::string name)
    {
        SceneObject& object = parent.AddChild(std::move(name));
        Centre(100, 100).Apply(object);
        object.Add<Spot>();
        return object;
    }
    std::string Seen()
    {
        graphics.Refresh();
        std::string names;
        for (const auto& entry : graphics.Entries())
            names += entry.object->Name();
        return names;
    }
    const VisibleGraphics::Entry& Entry(const SceneObject& object)
    {
        graphics.Refresh();
        return *std::ranges::find(graphics.Entries(), &object, &VisibleGraphics::Entry::object);
    }

    VisibleGraphics graphics;
    SceneObject& screen = Object("screen");
    Canvas& canvas = screen.Add<Canvas>();
};

TEST_F(VisibleGraphicsTest, LaterAndDeeperIsInFront)
{
    SceneObject& a = Add(screen, "a");
    Add(a, "b");
    SceneObject& c = Add(screen, "c");
    Add(Object("without canvas"), "x");
    EXPECT_EQ(Seen(), "abc");
    a.MoveLast();
    EXPECT_EQ(Seen(), "cab");

    a.Add<Canvas>();
    EXPECT_EQ(Seen(), "cab"); // a nested canvas is drawn in tree order
    a.Find<Canvas>()->SetSortingOrder(-1);
    EXPECT_EQ(Seen(), "cab");
    a.Find<Canvas>()->SetOverridesSorting(true); // now it is sorted by its order, -1
    EXPECT_EQ(Seen(), "abc");
    c.SetActive(false);
    EXPECT_EQ(Seen(), "ab");
    a.SetParent(nullptr, Keep::Place);
    c.SetActive(true);
    EXPECT_EQ(Seen(), "abc");

    a.Find<Canvas>()->SetSortingOrder(0);
    EXPECT_EQ(Seen(), "cab");
    screen.SurviveSceneLoads(); // surviving objects are drawn in front of the active scene
    EXPECT_EQ(Seen(), "abc");
}

TEST_F(VisibleGraphicsTest, HandsDownWhatCanvasesGroupsAndMasksSay)
{
    canvas.SetScaleFactor(1.5F);
    SceneObject& faded = Add(screen, "faded");
    faded.Add<CanvasGroup>().SetAlpha(0.5F);
    SceneObject& list = Add(faded, "list");
    list.Add<Mask>();
    list.Add<CanvasGroup>().SetAlpha(0.5F);
    SceneObject& row = Add(list, "row");
    row.SetLocalScale(3);
    EXPECT_EQ(Entry(row).alpha, 0.25F);
    EXPECT_EQ(Entry(row).scaleFactor, 1.5F);
    EXPECT_TRUE(Entry(row).takesTouches);
    ASSERT_EQ(Entry(row).cut, 0);
    EXPECT_EQ(graphics.ClipRegions()[0].object, &list);
    EXPECT_EQ(Entry(list).cut, VisibleGraphics::k_none);
    EXPECT_EQ(Entry(row).toWorld, row.ToWorld());

    list.Find<CanvasGroup>()->SetIgnoresParents(true);
    EXPECT_EQ(Entry(row).alpha, 0.5F);
    EXPECT_EQ(GroupStateOf(row).alpha, 0.5F);
    faded.Find<CanvasGroup>()->SetTakesTouches(false);
    EXPECT_FALSE(Entry(faded).takesTouches);
    EXPECT_TRUE(Entry(row).takesTouches);
    canvas.SetTakesTouches(false);
    EXPECT_FALSE(Entry(row).takesTouches);
}

TEST_F(VisibleGraphicsTest, WhatChangesNothingIsNoWork)
{
    SceneObject& a = Add(screen, "a");
    Frame();
    const std::uint64_t revision = SceneObject::Revision();
    Frame();
    a.SetAnchoredPosition(a.AnchoredPosition());
    a.SetSize(a.Size());
    a.SetActive(true);
    a.SetSiblingIndex(0);
    a.SetParent(&screen, Keep::Place);
    a.ToWorld();
    EXPECT_EQ(SceneObject::Revision(), revision);
    a.SetAnchoredPosition({1, 0});
    EXPECT_NE(SceneObject::Revision(), revision);
}

TEST_F(VisibleGraphicsTest, LayoutIsToldOnlyOfWhatConcernsIt)
{
    SceneObject& list = Add(screen, "list");
    SceneObject& row = Add(list, "row");
    SceneObject& other = Add(screen, "other");
    SceneObject* const all[] = {&screen, &list, &row, &other};
    const auto marked = [&](const std::function<void()>& change) {
        for (SceneObject* object : all)
            object->Layout().hasChanged = false;
        change();
        std::string names;
        for (SceneObject* object : all)
            if (object->Layout().hasChanged)
                names += object->Name() + " ";
        return names;
    };
    EXPECT_EQ(marked([&] { row.SetAnchoredPosition({0, 5}); }), "");
    EXPECT_EQ(marked([&] { row.SetSize({10, 20}); }), "screen list row ");
    EXPECT_EQ(marked([&] { row.SetActive(false); }), "screen list row ");
    EXPECT_EQ(marked([&] { row.SetParent(&other, Keep::Values); }), "screen list other ");
    EXPECT_EQ(marked([&] { Destroy(row); }), "screen other ");
}

} // namespace
} // namespace Platform
