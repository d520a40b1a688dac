#include "tools/battle/BalanceTables.h"

#include "platform/base/Text.h"
#include "simulation/BattleConstants.h"
#include "tools/battle/Balance.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <functional>
#include <iomanip>
#include <iostream>
#include <sstream>
#include <sys/mman.h>
#include <sys/wait.h>
#include <system_error>
#include <thread>
#include <unistd.h>

using Platform::Format;

namespace
{

// The strengths that the tables compare: roughly how many trophies both players have. At 0, the AI plays no cards.
constexpr std::array k_trophies{0, 600, 1000, 2000, 5000};
constexpr const char* k_equalDeck = "{0} with {1}";

struct Tally
{
    std::atomic<int> battles = 0;
    std::atomic<int> wins = 0;

    void Add(int count, int won)
    {
        battles += count;
        wins += won;
    }
    int Percent() const { return static_cast<int>(std::lround(100.0 * wins / std::max(battles.load(), 1))); }
};

// A table of win rates in percent, with the bounds in which they should be.
struct Table
{
    std::string title;
    int least;
    int most;
    int leastTrophies; // the bounds only apply to players with this many trophies or more
    std::vector<std::string> rows{};
    bool showsAll = true;     // false: only rows with a figure that is out of bounds
    Tally* tallies = nullptr; // one for each row and strength, row by row

    Tally& At(const std::string& row, std::size_t strength) const
    {
        const auto index = static_cast<std::size_t>(std::ranges::find(rows, row) - rows.begin());
        return tallies[index * k_trophies.size() + strength];
    }
    bool IsOut(int percent, std::size_t strength) const
    {
        return k_trophies[strength] >= leastTrophies && (percent < least || percent > most);
    }
};

// Memory that forked processes share, to add up their results.
class SharedMemory
{
public:
    explicit SharedMemory(std::size_t size)
        : _size(size), _start(mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
    {
        if (_start == MAP_FAILED)
            throw std::system_error(errno, std::generic_category(), "There is no memory to count in");
    }
    ~SharedMemory() { munmap(_start, _size); }
    SharedMemory(const SharedMemory&) = delete;

    void* Start() const { return _start; }

private:
    const std::size_t _size;
    void* const _start;
};

using Work = std::vector<std::function<void(Balance&)>>;

// Runs the work on all processors. The engine is single-threaded, so each processor gets a process of its own.
void RunInParallel(const Work& work, const Arguments& arguments)
{
    const SharedMemory memory(sizeof(std::atomic<std::size_t>));
    auto& next = *new (memory.Start()) std::atomic<std::size_t>(0);
    const unsigned processes = std::max(std::thread::hardware_concurrency(), 1U);
    for (unsigned i = 0; i < processes; i++)
    {
        const pid_t child = fork();
        if (child < 0)
            throw std::system_error(errno, std::generic_category(), "No process can be started");
        if (child > 0)
            continue;
        try
        {
            Balance balance(arguments);
            for (std::size_t piece; (piece = next++) < work.size();)
                work[piece](balance);
            _exit(0);
        }
        catch (const std::exception& error)
        {
            std::cerr << error.what() << '\n';
            _exit(1);
        }
    }
    bool isWhole = true;
    for (int status = 0; wait(&status) > 0;)
        isWhole &= status == 0;
    if (!isWhole)
        throw std::runtime_error("Not all battles could be played.");
}

// Returns how many figures are out of bounds.
int Print(const Table& table, std::ostream& out)
{
    constexpr int k_nameWidth = 36;
    constexpr int k_width = 8;
    int outOfBounds = 0;
    out << std::left << std::setw(k_nameWidth) << table.title << std::right;
    for (const int trophies : k_trophies)
        out << std::setw(k_width) << trophies;
    out << '\n';
    for (const std::string& row : table.rows)
    {
        std::ostringstream line;
        int marks = 0;
        for (std::size_t i = 0; i < k_trophies.size(); i++)
        {
            const Tally& tally = table.At(row, i);
            const int percent = tally.Percent();
            const bool isOut = tally.battles > 0 && table.IsOut(percent, i);
            line << std::setw(k_width) << (tally.battles == 0 ? "-" : (isOut ? "! " : "") + std::to_string(percent));
            marks += isOut;
        }
        if (table.showsAll || marks > 0)
            out << std::left << std::setw(k_nameWidth) << row << std::right << line.str() << '\n';
        outOfBounds += marks;
    }
    out << '\n';
    return outOfBounds;
}

} // namespace

void PrintBalance(const Arguments& arguments, std::ostream& out)
{
    const int battles = arguments.balanceBattles;
    const int fewer = (battles + 1) / 2; // battles per figure of the largest table, to save time
    std::vector<std::string> moveSets;
    std::vector<std::string> cards;
    std::vector<std::string> equalDecks;
    {
        const Balance balance(arguments);
        moveSets = balance.MoveSets();
        cards = balance.Cards();
    }
    for (const std::string& card : cards)
        for (const std::string& moveSet : moveSets)
            equalDecks.push_back(Format(k_equalDeck, card, moveSet));

    const std::string lengths = "K.O. in 30 to 90 s";
    const std::string starters = "The starting deck";
    std::array tables{
        Table{"Battles", 0, 100, 0, {lengths, starters}}, Table{"Move sets", 43, 57, 0, moveSets},
        Table{"Cards in mixed decks", 43, 55, 600, cards}, Table{"Only striking", 0, 49, 1000, moveSets},
        Table{"Eight equal cards", 0, 60, 600, equalDecks, false}};
    auto& [all, withMoveSet, withCard, striking, alone] = tables;

    std::size_t count = 0;
    for (const Table& table : tables)
        count += table.rows.size() * k_trophies.size();
    const SharedMemory memory(count * sizeof(Tally));
    auto* tallies = new (memory.Start()) Tally[count];
    for (Table& table : tables)
    {
        table.tallies = tallies;
        tallies += table.rows.size() * k_trophies.size();
    }

    Work work;
    for (std::size_t i = 0; i < k_trophies.size(); i++)
    {
        PlayerArguments anyone = arguments.players[0];
        anyone.trophies = k_trophies[i];
        for (int first = 1; first <= battles * 10; first += battles)
            work.push_back([&, i, anyone, first](Balance& balance) {
                for (int seed = first; seed < first + battles; seed++)
                {
                    const auto [definition, result, ticks] = balance.Play(seed, {anyone, anyone});
                    const int seconds = ticks / ZUB::BattleConstants::TicksPerSecond;
                    all.At(lengths, i)
                        .Add(1, result.gameEndReason == ZUB::GameEndReason::KO && seconds >= 30 && seconds <= 90);
                    for (int player = 0; player < 2; player++)
                    {
                        const ZUB::BattlerDefinition& battler = definition.battlers[player];
                        const bool isWon = result.winnerId == player;
                        withMoveSet.At(battler.basicStateSet, i).Add(1, isWon);
                        for (const ZUB::BattlerCard& card : battler.deck)
                            withCard.At(card.cardId, i).Add(1, isWon);
                    }
                }
            });
        if (anyone.trophies == 0)
            continue; // without cards, the other tables make no sense

        PlayerArguments starter = anyone;
        starter.deck = Balance::StartingDeck();
        work.push_back([&, i, anyone, starter](Balance& balance) {
            all.At(starters, i).Add(battles, balance.Wins(starter, anyone, battles));
        });
        for (const std::string& moveSet : moveSets)
        {
            PlayerArguments player = anyone;
            player.moveSet = moveSet;
            PlayerArguments striker = player;
            striker.who = "normal";
            work.push_back([&, i, anyone, striker](Balance& balance) {
                striking.At(*striker.moveSet, i).Add(battles, balance.Wins(striker, anyone, battles));
            });
            for (const std::string& card : cards)
                work.push_back([&, i, player](Balance& balance) {
                    alone.At(Format(k_equalDeck, card, *player.moveSet), i)
                        .Add(fewer, balance.WinsAlone(card, player, fewer));
                });
        }
    }
    RunInParallel(work, arguments);

    out << "Wins in %, by about how many trophies both players have\n\n";
    int outOfBounds = 0;
    for (const Table& table : tables)
        outOfBounds += Print(table, out);
    out << outOfBounds << " figures are out of bounds (!).\n";
}
