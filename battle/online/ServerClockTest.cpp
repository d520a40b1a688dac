#include "battle/online/TransportInputAndTimeUpdater.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

TEST(ServerClockTest, AveragesWithoutTheSlowestDeliveries)
{
    ServerClock clock;
    EXPECT_EQ(clock.CalculateNewOffsetTime(), std::nullopt);
    constexpr float k_differences[] = {0.5F, 0.12F, 0.1F, 0.13F, 0.11F};
    for (int id = 0; id < 5; id++)
    {
        clock.RegisterSentMessage(id, static_cast<float>(id));
        clock.RegisterReceivedAckMessage(id, static_cast<float>(id) + k_differences[id]);
    }
    EXPECT_NEAR(*clock.CalculateNewOffsetTime(), 0.115F, 1e-5F);

    clock.RegisterSentMessage(125, 125); // overwrites message 5 in the ring buffer
    clock.RegisterReceivedAckMessage(5, 1000);
    clock.RegisterReceivedAckMessage(-1, 1000);
    EXPECT_NEAR(*clock.CalculateNewOffsetTime(), 0.115F, 1e-5F);
}

TEST(ServerClockTest, MakesUpForSmallDifferencesUnseen)
{
    const std::pair<float, float> cases[] = {
        {1.2F, 1.2F}, {1.1F, 1 + 1 / 60.0F},  {1.02F, 1 + 1 / 240.0F}, {1.012F, 1 + 1 / 960.0F},
        {1.005F, 1},  {0.98F, 1 - 1 / 240.0F}};
    for (const auto& [target, next] : cases)
        EXPECT_FLOAT_EQ(ServerClock::StepTowards(1, target), next) << target;
}

} // namespace
} // namespace ZUB
