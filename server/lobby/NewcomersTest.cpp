#include "server/lobby/Newcomers.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(NewcomersTest, AClubComesInAndACrowdDoesnt)
{
    Newcomers newcomers;
    double now = 1000;
    const auto admitted = [&](const std::string& address) {
        int count = 0;
        for (int i = 0; i < 1000; ++i)
            count += newcomers.Admit(address, now);
        return count;
    };
    EXPECT_EQ(admitted("the crowd"), 200);
    EXPECT_EQ(admitted("a club"), 200) << "others aren't held up";
    now += 60 * 60;
    EXPECT_EQ(admitted("the crowd"), 8);
    now += 48 * 60 * 60;
    EXPECT_EQ(admitted("the crowd"), 200);
}

} // namespace
} // namespace ZUB
