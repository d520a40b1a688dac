#include "simulation/StateHash.h"
#include "simulation/TestBattle.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <map>
#include <sstream>

namespace ZUB
{
namespace
{

constexpr const char* k_file = "simulation/RecordedBattles.txt";

// A running hash of each field's values since the start of the battle, in the order in which the fields first appeared.
class History
{
public:
    struct Field
    {
        std::string name;
        std::uint16_t sum = 0;
    };

    void Add(const BattleState& state)
    {
        for (const StateField& field : DescribeState(state))
        {
            const auto [entry, isNew] = _indexes.try_emplace(field.name, _fields.size());
            if (isNew)
                _fields.push_back({field.name});
            std::uint16_t& sum = _fields[entry->second].sum;
            for (const char c : field.value)
                sum = static_cast<std::uint16_t>(sum * 31 + c);
        }
    }

    const std::vector<Field>& Fields() const { return _fields; }

private:
    std::vector<Field> _fields;
    std::map<std::string, std::size_t> _indexes;
};

// One line of the file: the hashes of all fields after some tick of a battle.
struct Moment
{
    int seed;
    int tick;
    std::vector<History::Field> fields;
};

std::vector<Moment> PlayBattles()
{
    std::vector<Moment> moments;
    for (const int seed : {1, 3})
    {
        TestBattle battle({}, TestContent::CreateFight(seed, 11000));
        History history;
        while (battle.Phase() != TickType::OutroIdle)
        {
            battle.Run(1);
            history.Add(battle.model.BattleState());
            if (battle.Tick() % 500 == 0 || battle.Phase() == TickType::OutroIdle)
                moments.push_back({seed, battle.Tick(), history.Fields()});
        }
    }
    return moments;
}

void Write(std::ostream& out, const Moment& moment)
{
    out << moment.seed << ' ' << moment.tick << std::hex;
    for (const History::Field& field : moment.fields)
        out << ' ' << field.sum;
    out << std::dec << '\n';
}

// Returns the name of the first field whose history differs from the recorded one.
std::string FindMismatch(const Moment& moment, const std::string& recorded)
{
    std::istringstream line(recorded);
    int seed = 0;
    int tick = 0;
    line >> seed >> tick >> std::hex;
    if (seed != moment.seed || tick != moment.tick)
        return "the length of the battle";
    for (const History::Field& field : moment.fields)
    {
        unsigned sum = 0;
        if (!(line >> sum) || sum != field.sum)
            return field.name;
    }
    return {};
}

// Fails when the simulation's results change: online, clients with different results would desync. After a deliberate
// change of the rules, rewrite the file with RECORD_BATTLES=1.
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
        ASSERT_EQ(FindMismatch(moment, recorded), "") << "Battle " << moment.seed << ", by tick " << moment.tick;
    }
    EXPECT_FALSE(std::getline(file, recorded)) << "More is recorded than was played.";
}

} // namespace
} // namespace ZUB
