#include "simulation/StateHash.h"
#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

namespace ZUB
{
namespace
{

constexpr const char* k_file = "simulation/RecordedBattles.txt";

// A moment of a battle, a line of the file.
struct Moment
{
    int seed;
    int tick;
    std::uint64_t hash; // of all ticks so far
    std::vector<StateField> fields;
};

std::vector<Moment> PlayBattles()
{
    std::vector<Moment> moments;
    for (const int seed : {1, 2, 3, 4})
    {
        TestBattle battle({}, TestContent::CreateFight(seed, 11000));
        std::uint64_t hash = 0;
        while (battle.Phase() != TickType::OutroIdle)
        {
            battle.Run(1);
            hash = hash * 31 + StateHash(battle.model.BattleState());
            if (battle.Tick() % 500 == 0 || battle.Phase() == TickType::OutroIdle)
                moments.push_back({seed, battle.Tick(), hash, DescribeState(battle.model.BattleState())});
        }
    }
    return moments;
}

void Write(std::ostream& out, const Moment& moment)
{
    out << moment.seed << ' ' << moment.tick << ' ' << moment.hash << ' ';
    for (const StateField& field : moment.fields)
        out << (field.Value == "0" ? "" : field.Value) << ',';
    out << '\n';
}

std::string DescribeMismatch(const Moment& moment, const std::string& recorded)
{
    std::istringstream line(recorded);
    int seed = 0;
    int tick = 0;
    std::uint64_t hash = 0;
    line >> seed >> tick >> hash >> std::ws;
    if (seed != moment.seed || tick != moment.tick)
        return "the recorded battle " + std::to_string(seed) + " lasts until " + std::to_string(tick);
    for (const StateField& field : moment.fields)
    {
        std::string value;
        std::getline(line, value, ',');
        if (value.empty())
            value = "0";
        if (value != field.Value)
            return field.Name + " is " + field.Value + ", and was " + value;
    }
    return hash == moment.hash ? "" : "an earlier tick since the last recorded moment";
}

// What old replays and other players' machines rely on. When the rules change on purpose, RECORD_BATTLES=1 writes the
// file anew.
TEST(RecordedBattleTest, BattlesGoAsTheyAlwaysHave)
{
    const std::vector<Moment> moments = PlayBattles();
    if (std::getenv("RECORD_BATTLES"))
    {
        std::ofstream file(k_file);
        for (const Moment& moment : moments)
            Write(file, moment);
    }

    std::ifstream file(k_file);
    ASSERT_TRUE(file) << k_file;
    std::string recorded;
    for (const Moment& moment : moments)
    {
        std::getline(file, recorded);
        ASSERT_EQ(DescribeMismatch(moment, recorded), "") << "Battle " << moment.seed << " at tick " << moment.tick;
    }
    EXPECT_FALSE(std::getline(file, recorded)) << "More is recorded than was played.";
}

} // namespace
} // namespace ZUB
