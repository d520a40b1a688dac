#include "platform/pictures/PictureParts.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

TEST(PicturePartsTest, OnlyWhatDiffersIsDrawnAgain)
{
    const Vector2 size{1000, 1000};
    const PicturePart ground{{{0, 0}, {1000, 1000}}, 1};
    const PicturePart left{{{10, 10}, {19.5F, 20}}, 2};
    const PicturePart right{{{900, 10}, {910, 20}}, 3};
    const Rect aroundLeft{{9, 9}, {21, 21}};
    const Rect aroundRight{{899, 9}, {911, 21}};
    const std::vector all{ground, left, right};

    EXPECT_THAT(ChangedAreas(all, all, size), IsEmpty());
    EXPECT_THAT(ChangedAreas(all, std::vector{ground, right}, size), ElementsAre(aroundLeft)) << "gone";
    EXPECT_THAT(ChangedAreas(std::vector{ground, right}, all, size), ElementsAre(aroundLeft)) << "new";
    const PicturePart otherLeft{left.area, 4};
    const PicturePart otherRight{right.area, 5};
    EXPECT_THAT(
        ChangedAreas(all, std::vector{ground, otherLeft, otherRight}, size),
        UnorderedElementsAre(aroundLeft, aroundRight));
    EXPECT_THAT(ChangedAreas(all, std::vector{left, ground, right}, size), testing::Not(IsEmpty()))
        << "what lay above lies below";
}

TEST(PicturePartsTest, OppositeNumbersLookDifferent)
{
    const auto look = [](const std::vector<float>& numbers) { return HashOf(std::as_bytes(std::span(numbers))); };
    EXPECT_NE(look({1, 1, 1, 1, 1, 1, 1, 1}), look({-1, -1, -1, -1, -1, -1, -1, -1}));
    EXPECT_NE(look({0, 1}), look({1, 0}));
}

} // namespace
} // namespace Platform
