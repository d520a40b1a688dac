#include "battle/content/MoveDamage.h"

#include "battle/content/ChaseStates.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

TEST(MoveDamageTest, EndsAlthoughStatesFollowEachOtherInACircle)
{
    SpecialChaseState there;
    SpecialChaseState back;
    there.nextState = &back;
    back.nextState = &there;
    EXPECT_EQ(MoveDamage::Of(there).hits, 0);
}

} // namespace
} // namespace ZUB
