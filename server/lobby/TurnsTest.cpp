#include "server/lobby/Turns.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(TurnsTest, WhoAsksForMuchWaitsForHimself)
{
    Turns turns;
    const auto canGo = [&](const char* name) { return turns.Do(name, {}, [] {}); };
    EXPECT_THROW(
        turns.Do(
            "Ada", {},
            [&] {
                EXPECT_FALSE(canGo("Ada"));
                EXPECT_TRUE(canGo("Ben"));
                throw std::runtime_error("It didn't work");
            }),
        std::runtime_error);
    EXPECT_TRUE(canGo("Ada"));
}

} // namespace
} // namespace ZUB
