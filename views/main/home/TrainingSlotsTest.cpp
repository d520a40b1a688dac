#include "views/main/home/TrainingSlots.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace std::chrono_literals;

TEST(TrainingSlots, ShowOneOfThoseThatClaimThem)
{
    const auto idle = [](const char* id) { return OwnedTraining{.itemInstanceId = id, .slot = 1}; };
    const auto running = [&](const char* id, std::chrono::hours end) {
        OwnedTraining training = idle(id);
        training.completionTime = DateTime() + end;
        return training;
    };
    struct Case
    {
        std::vector<OwnedTraining> trainings;
        const char* shown;
    };
    for (const auto& [trainings, shown] : std::initializer_list<Case>{
             {{idle("b"), idle("a")}, "a"},
             {{idle("a"), idle("b")}, "a"},
             {{running("a", 10h), running("b", 9h)}, "b"},
             {{running("b", 9h), running("a", 9h)}, "b"},
             {{running("b", 9h), idle("a")}, "b"},
             {{idle("a"), running("b", 9h)}, "b"}})
    {
        const auto chosen = ChooseTrainings(trainings);
        ASSERT_EQ(chosen.size(), 1);
        EXPECT_EQ(chosen.at(1).itemInstanceId, shown);
    }
}

} // namespace
} // namespace ZUB
