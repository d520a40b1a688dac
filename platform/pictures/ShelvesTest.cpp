#include "platform/pictures/Shelves.h"

#include "platform/base/Random.h"

#include <gtest/gtest.h>

namespace Platform
{
namespace
{

// Glyphs and sprites are added and removed all the time. They must never overlap, and freed space must be used again.
TEST(ShelvesTest, PlacesNeverOverlapAndAreUsedAgain)
{
    constexpr int k_side = 256;
    struct Item
    {
        Shelves::Spot spot;
        int width;
        int height;
    };
    Shelves shelves(k_side);
    std::vector<Item> items;
    std::vector<int> taken(k_side * k_side);
    const auto fill = [&](const Item& item, int from, int to) {
        for (int y = item.spot.y; y < item.spot.y + item.height; ++y)
            for (int x = item.spot.x; x < item.spot.x + item.width; ++x)
                ASSERT_EQ(std::exchange(taken.at(static_cast<std::size_t>(y * k_side + x)), to), from);
    };

    Random random(5);
    for (int step = 0; step < 5000; ++step)
    {
        Item item{{}, random.Range(1, 40), random.Range(1, 40)};
        item.spot = shelves.Take(item.width, item.height);
        if (item.spot.x >= 0)
        {
            fill(item, 0, 1);
            items.push_back(item);
        }
        for (int i = item.spot.x >= 0 ? random.Range(0, 2) : 20; i > 0 && !items.empty(); --i)
        {
            std::swap(items.back(), items[static_cast<std::size_t>(random.Range(0, static_cast<int>(items.size())))]);
            fill(items.back(), 1, 0);
            shelves.Return(items.back().spot, items.back().width);
            items.pop_back();
        }
    }
    for (const Item& item : items)
        shelves.Return(item.spot, item.width);
    EXPECT_EQ(shelves.Take(k_side, k_side).x, 0);
    EXPECT_EQ(shelves.Take(1, 1).x, -1);
}

} // namespace
} // namespace Platform
