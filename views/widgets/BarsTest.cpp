#include "platform/drawing/Image.h"
#include "platform/ui/TestInput.h"
#include "views/widgets/SegmentBar.h"
#include "views/widgets/UIFilledBar.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using Direction = UIFilledBar::Direction;
using testing::ElementsAre;

struct UIFilledBarTest : TestInput
{
    SceneObject& object = canvas.AddChild("Bar", Centre(200, 40));
    SceneObject& fill = object.AddChild("Fill", Fill());
    SceneObject& handle = object.AddChild("Handle", Centre(20, 60));
    UIFilledBar& bar = [this]() -> UIFilledBar& {
        auto& added = object.Add<UIFilledBar>();
        added.SetFillRect(fill);
        added.SetHandleRect(handle);
        return added;
    }();
};

TEST_F(UIFilledBarTest, FillsInEveryDirection)
{
    struct Case
    {
        Direction direction;
        Vector2 min;
        Vector2 max;
        Vector2 handle;
    };
    bar.SetValue(0.25F);
    for (const auto& [direction, min, max, handleMin] : std::initializer_list<Case>{
             {Direction::LeftToRight, {0, 0}, {0.25F, 1}, {0.25F, 0}},
             {Direction::RightToLeft, {0.75F, 0}, {1, 1}, {0.75F, 0}},
             {Direction::BottomToTop, {0, 0}, {1, 0.25F}, {0, 0.25F}},
             {Direction::TopToBottom, {0, 0.75F}, {1, 1}, {0, 0.75F}}})
    {
        bar.SetDirection(direction);
        EXPECT_EQ(fill.AnchorMin(), min);
        EXPECT_EQ(fill.AnchorMax(), max);
        EXPECT_EQ(handle.AnchorMin(), handleMin);
    }
}

TEST_F(UIFilledBarTest, KeepsItsValueInRange)
{
    bar.SetMaxValue(10);
    bar.SetValue(99);
    EXPECT_EQ(bar.Value(), 10);
    bar.SetWholeNumbers(true);
    bar.SetValue(2.5F);
    EXPECT_EQ(bar.Value(), 2);
    bar.SetValue(3.5F);
    EXPECT_EQ(bar.Value(), 4);
    bar.SetMinValue(10);
    EXPECT_EQ(bar.Value(), 10);
    EXPECT_EQ(bar.NormalizedValue(), 0) << "there is nothing between 10 and 10";
    EXPECT_EQ(fill.AnchorMax().x, 0);
}

TEST_F(UIFilledBarTest, FillsAFilledImageInsteadOfMovingIt)
{
    auto& image = fill.Add<Image>();
    image.SetKind(Image::Kind::Filled);
    image.SetFill(Image::Fill::Horizontal);
    bar.SetValue(0.5F);
    EXPECT_EQ(fill.AnchorMax(), (Vector2{1, 1}));
    const Mesh& mesh = image.MeshFor({{{0, 0}, {100, 10}}, 1, 100}, 1);
    float right = 0;
    for (const std::uint32_t index : mesh.indices)
        right = std::max(right, mesh.vertices[index].position.x);
    EXPECT_EQ(right, 50);
}

TEST_F(UIFilledBarTest, TurnsWithAllThatIsInIt)
{
    handle.SetAnchoredPosition({5, 3});
    bar.SetDirection(Direction::TopToBottom, true);
    EXPECT_EQ(object.Size(), (Vector2{40, 200}));
    EXPECT_EQ(handle.SizeDelta(), (Vector2{60, 20}));
    EXPECT_EQ(handle.AnchoredPosition(), (Vector2{3, -5}));
    bar.SetDirection(Direction::LeftToRight, true);
    EXPECT_EQ(handle.AnchoredPosition(), (Vector2{5, 3}));
}

struct SegmentBarTest : TestInput
{
    SegmentBarTest()
    {
        bar.segmentTemplate = {"Segment", [](SceneObject& segment) -> SceneObject& { return segment; }};
        bar.SetSegmentSpacing(2);
    }

    std::vector<float> Widths()
    {
        Frame();
        std::vector<float> widths;
        for (const auto& segment : bar.Object().Children())
            if (segment->IsActive())
                widths.push_back(std::round(segment->Size().x * 100) / 100);
        return widths;
    }

    SegmentBar& bar = canvas.AddChild("Bar", Centre(98, 20)).Add<SegmentBar>();
};

TEST_F(SegmentBarTest, CutsTheLastSegmentShort)
{
    bar.SetMaxValue(5);
    EXPECT_THAT(Widths(), ElementsAre());
    bar.SetValue(2.5F);
    EXPECT_THAT(Widths(), ElementsAre(18, 18, 9));
    EXPECT_EQ(bar.Object().Children()[2]->AnchoredPosition().x, 40);
    bar.SetValue(99);
    EXPECT_THAT(Widths(), ElementsAre(18, 18, 18, 18, 18));
    bar.Object().SetWidth(48);
    EXPECT_THAT(Widths(), ElementsAre(8, 8, 8, 8, 8));
    bar.SetMaxValue(2);
    EXPECT_EQ(bar.Object().Children().size(), 2U);
}

TEST_F(SegmentBarTest, HasAHundredSegmentsAtMost)
{
    bar.SetMaxValue(3000);
    EXPECT_EQ(bar.Object().Children().size(), 100U);
    bar.SetValuePerSegment(0);
    EXPECT_EQ(bar.ValuePerSegment(), 30);
    bar.SetMaxValue(-1);
    bar.SetValue(1);
    EXPECT_EQ(Widths().size(), 1U);
}

} // namespace
} // namespace ZUB
