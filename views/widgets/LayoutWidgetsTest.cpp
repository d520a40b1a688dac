#include "platform/scene/Canvas.h"
#include "platform/ui/TestInput.h"
#include "views/widgets/CanvasScalerForSafeArea.h"
#include "views/widgets/FlexibleGridLayoutGroup.h"
#include "views/widgets/SafeArea.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using namespace Platform;

struct LayoutWidgetsTest : TestInput
{};

TEST_F(LayoutWidgetsTest, TheDesignFitsIntoTheSafeArea)
{
    canvas.Add<CanvasScalerForSafeArea>();
    struct Case
    {
        Vector2 safeSize;
        float scale;
    };
    for (const auto& [size, scale] :
         std::initializer_list<Case>{{{1080, 2200}, 1}, {{1440, 2560}, 1440.0F / 1080}, {{1536, 2048}, 2048.0F / 1920}})
    {
        SetScreen({.size = size + Vector2{0, 100}, .safeArea = {{0, 50}, size + Vector2{0, 50}}});
        Frame();
        EXPECT_FLOAT_EQ(canvas.Find<Canvas>()->ScaleFactor(), scale);
    }
}

TEST_F(LayoutWidgetsTest, PanelsKeepClearOfNotches)
{
    auto& area = canvas.Add<SafeArea>();
    const auto add = [&](SafeArea::Panels& panels) {
        SceneObject& panel = canvas.AddChild("Panel", Fill());
        panels.emplace_back(panel);
        return Ref(panel);
    };
    const auto panel = add(area.panels);
    const auto stretched = add(area.stretchHorizontalPanels);
    const auto top = add(area.topPanels);
    const auto bottom = add(area.bottomPanels);
    area.panels.emplace_back(nullptr);
    SetScreen({.size = {1000, 2000}, .safeArea = {{100, 200}, {900, 1800}}});
    Frame();
    EXPECT_EQ(panel->AnchorMin(), (Vector2{0.1F, 0.1F}));
    EXPECT_EQ(panel->AnchorMax(), (Vector2{0.9F, 0.9F}));
    EXPECT_EQ(stretched->AnchorMin(), (Vector2{0, 0.1F}));
    EXPECT_EQ(stretched->AnchorMax(), (Vector2{1, 0.9F}));
    EXPECT_EQ(top->AnchorMin(), (Vector2{0, 0.9F}));
    EXPECT_EQ(bottom->AnchorMax(), (Vector2{1, 0.1F}));
}

TEST_F(LayoutWidgetsTest, CellsStretchToFillTheGrid)
{
    using Fit = FlexibleGridLayoutGroup::FitType;
    SceneObject& object = canvas.AddChild("Grid", Centre(330, 220));
    auto& grid = object.Add<FlexibleGridLayoutGroup>();
    Frame(); // mustn't fail without a child
    for (int i = 0; i < 7; ++i)
        object.AddChild("Cell");
    grid.SetSpacing({10, 10});
    struct Case
    {
        Fit fit;
        Vector2 cell;
        int count;
        Vector2 size;
        Vector2 last; // the upper left corner of the seventh cell
    };
    for (const auto& [fit, cell, count, size, last] : std::initializer_list<Case>{
             {Fit::Width, {100, 50}, 0, {340 / 3.0F - 10, 50}, {0, 120}},
             {Fit::Height, {40, 100}, 0, {40, 105}, {100, 115}},
             {Fit::FixedColumns, {0, 50}, 3, {340 / 3.0F - 10, 50}, {0, 120}},
             {Fit::FixedRows, {40, 0}, 2, {40, 105}, {100, 115}},
             {Fit::FixedColumns, {0, 20}, 0, {330, 20}, {0, 180}}}) // 0 columns count as 1
    {
        grid.SetFitType(fit);
        grid.SetCellSize(cell);
        grid.SetConstraintCount(count);
        Frame();
        const SceneObject& seventh = *object.Children()[6];
        EXPECT_FLOAT_EQ(seventh.Size().x, size.x);
        EXPECT_FLOAT_EQ(seventh.Size().y, size.y);
        EXPECT_FLOAT_EQ(seventh.OffsetMin().x, last.x);
        EXPECT_FLOAT_EQ(-seventh.OffsetMax().y, last.y);
    }
    grid.SetSpacing({-40, 0}); // mustn't fail for cells without a size
    grid.SetFitType(Fit::Height);
    grid.SetCellSize({});
    Frame();
}

} // namespace
} // namespace ZUB
