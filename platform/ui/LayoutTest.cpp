#include "platform/scene/Place.h"
#include "platform/scene/TestScene.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/SizeFitter.h"

#include <gmock/gmock.h>

#include <ostream>

namespace Platform
{

void PrintTo(const Rect& rect, std::ostream* stream)
{
    *stream << "x " << rect.min.x << " to " << rect.max.x << ", y " << rect.min.y << " to " << rect.max.y;
}

namespace
{

using testing::ElementsAre;

constexpr float k_nothing = -1;

// Like a text, requests a height that depends on its width, so that its area is 10,000.
struct Prose : Component, ILayoutElement
{
    Sizes LayoutWidth() const override { return {.preferred = 200}; }
    Sizes LayoutHeight() const override { return {.preferred = 10000 / Object().Size().x}; }
};

struct Counter : Component, ILayoutController
{
    void ArrangeWidths() override { ++count; }
    void ArrangeHeights() override {}
    int count = 0;
};

struct LayoutTest : TestScene
{
    LayoutTest() { root.SetSizeDelta({400, 300}); }

    static SceneObject& AddChild(SceneObject& parent, float width = 0, float height = 0)
    {
        SceneObject& child = parent.AddChild("Child");
        child.SetSizeDelta({width, height});
        return child;
    }

    static LayoutElement& AddElement(SceneObject& parent, const ILayoutElement::Sizes& width, float height = k_nothing)
    {
        auto& element = AddChild(parent).Add<LayoutElement>();
        element.SetWidth(width);
        element.SetHeight({.preferred = height});
        return element;
    }

    // Where an object lies, from its parent's upper left corner, y downwards.
    static Rect Area(const SceneObject& object)
    {
        const Vector2 parent = object.Parent()->LocalRect().min + Vector2{0, object.Parent()->Size().y};
        const Vector2 pivot = object.LocalPosition().XY() - parent;
        const Rect rect = object.LocalRect();
        return {{pivot.x + rect.min.x, -pivot.y - rect.max.y}, {pivot.x + rect.max.x, -pivot.y - rect.min.y}};
    }
    static std::vector<Rect> Areas(const SceneObject& parent)
    {
        std::vector<Rect> areas;
        for (const auto& child : parent.Children())
            areas.push_back(Area(*child));
        return areas;
    }

    SceneObject& root = Object("Root");
};

TEST_F(LayoutTest, ARowSharesItsWidth)
{
    auto& row = AddRow(root, Fill(), 20);
    row.SetPadding({.left = 10, .right = 30, .top = 5});
    AddChild(row).SetPivot({0, 0});
    AddChild(row, 7, 7);
    ArrangeLayouts();
    EXPECT_THAT(Areas(row), ElementsAre(Rect{{10, 5}, {180, 300}}, Rect{{200, 5}, {370, 300}}));
}

TEST_F(LayoutTest, ChildrenGetWhatTheyAskForAsFarAsThereIsRoom)
{
    auto& row = AddRow(root, Fill());
    row.SetChildSizes(ChildSize::Fit, ChildSize::Fit);
    AddChild(row, 50, 40); // requests no size, so it keeps its own
    AddElement(row, {.least = 50, .preferred = 150}, 60);
    auto& rest = AddElement(row, {.least = 0, .flexible = 1});
    const auto widths = [&] {
        ArrangeLayouts();
        std::vector<float> widths;
        for (const auto& child : row.Object().Children())
            widths.push_back(child->Size().x);
        return widths;
    };
    EXPECT_THAT(widths(), ElementsAre(50, 150, 200));
    EXPECT_EQ(row.Object().Children()[0]->Size().y, 40);
    EXPECT_EQ(row.Object().Children()[1]->Size().y, 60);

    root.SetSizeDelta({150, 300});
    EXPECT_THAT(widths(), ElementsAre(50, 100, 0));

    root.SetSizeDelta({400, 300});
    rest.SetIgnored(true);
    row.SetAlignment({1, 0.5F});
    ArrangeLayouts();
    EXPECT_EQ(Area(*row.Object().Children()[0]), (Rect{{200, 130}, {250, 170}}));
    EXPECT_EQ(Area(*row.Object().Children()[1]), (Rect{{250, 120}, {400, 180}}));
}

TEST_F(LayoutTest, HeightsFollowWidths)
{
    // The root sets the width of the texts; their heights then determine the heights of both columns.
    auto& outer = AddColumn(root, Top(0), 10);
    outer.Object().Add<SizeFitter>();
    auto& inner = AddColumn(outer, Top(0));
    AddChild(inner).Add<Prose>();
    AddChild(inner).Add<Prose>();
    AddChild(outer, 0, 30);
    ArrangeLayouts();
    EXPECT_EQ(outer.Object().Size().y, 25 + 25 + 10 + 30);

    root.SetSizeDelta({200, 300});
    ArrangeLayouts();
    EXPECT_EQ(outer.Object().Size().y, 50 + 50 + 10 + 30);
    EXPECT_THAT(Areas(outer), ElementsAre(Rect{{0, 0}, {200, 100}}, Rect{{0, 110}, {200, 140}}));
}

TEST_F(LayoutTest, GridsFillRowsOrColumns)
{
    struct Case
    {
        Axis direction;
        int cells;
        Rect fifth;
    };
    auto& grid = AddGrid(root, Fill(), {90, 60}, {10, 20});
    for (int i = 0; i < 5; ++i)
        AddChild(grid);
    for (const Case& expected :
         {Case{Axis::Horizontal, GridGroup::k_asManyAsFit, {{0, 80}, {90, 140}}},
          Case{Axis::Horizontal, 3, {{100, 80}, {190, 140}}},
          Case{Axis::Vertical, GridGroup::k_asManyAsFit, {{100, 0}, {190, 60}}},
          Case{Axis::Vertical, 1, {{400, 0}, {490, 60}}}})
    {
        grid.SetLines(expected.direction, expected.cells);
        ArrangeLayouts();
        EXPECT_EQ(Area(*grid.Object().Children()[4]), expected.fifth);
    }

    grid.SetLines(Axis::Horizontal, 2);
    grid.SetAlignment({0.5F, 1});
    EXPECT_EQ(grid.LayoutHeight().preferred, 220);
    ArrangeLayouts();
    EXPECT_EQ(Area(*grid.Object().Children()[0]), (Rect{{105, 0}, {195, 60}}));
}

TEST_F(LayoutTest, OnlyWhatHasChangedIsArranged)
{
    auto& changing = AddRow(root, Fill()).Object();
    auto& changingCounter = changing.Add<Counter>();
    auto& still = AddRow(root, Fill()).Object();
    auto& stillCounter = still.Add<Counter>();
    SceneObject& child = AddChild(changing);
    AddChild(still);
    ArrangeLayouts();
    changingCounter.count = stillCounter.count = 0;
    const auto revision = SceneObject::Revision();

    ArrangeLayouts();
    child.SetAnchoredPosition({5, 5}); // as scrolling does
    ArrangeLayouts();
    EXPECT_EQ(changingCounter.count, 0);
    EXPECT_EQ(SceneObject::Revision(), revision + 1);

    child.MarkLayoutChanged();
    ArrangeLayouts();
    EXPECT_EQ(changingCounter.count, 1);
    EXPECT_EQ(stillCounter.count, 0);

    root.SetSizeDelta({500, 300});
    ArrangeLayouts();
    EXPECT_GE(stillCounter.count, 1);
    EXPECT_EQ(still.Children()[0]->Size().x, 500);
}

TEST_F(LayoutTest, WhatChangesWhileHiddenIsArrangedWhenItComesBack)
{
    auto& column = AddColumn(root, Fill());
    SceneObject& panel = AddChild(column);
    auto& row = AddRow(panel, Fill());
    auto& element = AddElement(row, {}, 10);
    panel.SetActive(false);
    ArrangeLayouts();
    element.SetHeight({.preferred = 20});
    AddChild(row);
    ArrangeLayouts();
    panel.SetActive(true);
    ArrangeLayouts();
    EXPECT_EQ(element.Object().Size().x, 200);
    // Later changes still cause a new layout.
    AddChild(row);
    AddChild(row);
    ArrangeLayouts();
    EXPECT_EQ(element.Object().Size().x, 100);
}

TEST_F(LayoutTest, RebuildingAtOnceLeavesNothingOut)
{
    auto& column = AddColumn(root, Fill());
    auto& row = AddRow(column, Top(50));
    AddChild(row);
    RebuildLayout(row);
    EXPECT_EQ(row.Object().Children()[0]->Size(), row.Object().Size());
    ArrangeLayouts();
    AddChild(row);
    RebuildLayout(row);
    EXPECT_EQ(row.Object().Children()[0]->Size().x, 200);
    root.SetSizeDelta({800, 300});
    RebuildLayout(row);
    ArrangeLayouts();
    EXPECT_EQ(row.Object().Children()[0]->Size().x, 400);
}

TEST_F(LayoutTest, ControllersMayChangeTheTree)
{
    // Creates and destroys its children, and destroys its sibling.
    struct Rebuilder : Component, ILayoutController
    {
        void ArrangeWidths() override
        {
            while (!Object().Children().empty())
                Destroy(*Object().Children()[0]);
            AddRow(Object(), Fill()).Object().AddChild("New");
            if (SceneObject* neighbour = Object().Parent()->Children()[0].get(); neighbour != &Object())
                Destroy(*neighbour);
        }
        void ArrangeHeights() override {}
    };
    AddRow(root, Fill());
    SceneObject& object = AddChild(root, 100, 100);
    object.Add<Rebuilder>();
    Frame();
    ArrangeLayouts();
    ASSERT_EQ(root.Children().size(), 1U);
    EXPECT_EQ(object.Children()[0]->Children()[0]->Size(), (Vector2{100, 100}));
    Frame();
}

} // namespace
} // namespace Platform
