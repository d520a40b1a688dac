#include "tools/battle/Arguments.h"

#include "platform/base/Text.h"
#include "platform/commands/Program.h"
#include "services/remote/RemoteServer.h"
#include "tools/battle/DullPlayer.h"

#include <algorithm>
#include <CLI/CLI.hpp>
#include <limits>
#include <map>
#include <sstream>

namespace
{

constexpr std::size_t k_fewestCards = 4;
constexpr std::size_t k_maxCards = 10;

std::string IsGiven(const std::string& text) { return text.empty() ? "its value is missing" : ""; }

void AddNumber(CLI::App& app, const std::string& name, int& number, int least, int most, const std::string& help)
{
    app.add_option(name, number, help)->type_name("N")->check(CLI::Range(least, most))->capture_default_str();
}

CLI::Option* AddWho(CLI::App& app, const std::string& name, PlayerArguments& player)
{
    return app
        .add_option_function<std::string>(
            name,
            [&player](const std::string& who) {
                const bool isFile = who != "ai" && who != "idle" && !ParseDullPlay(who);
                player.who = isFile ? Platform::PathFromCaller(who) : who;
            },
            "ai, idle, one who does one thing only (normal, dash, or guard after each hit), or a file of inputs: "
            "\"412 HomingDash\" a line [ai]")
        ->type_name("WHO")
        ->check(IsGiven);
}

void AddPlayerOptions(CLI::App& app, const std::string& index, PlayerArguments& player)
{
    const auto add = [&](const std::string& name, const char* value, const char* help, auto read) {
        app.add_option_function<std::string>(name + index, std::move(read), help)->type_name(value)->check(IsGiven);
    };
    AddWho(app, "--player" + index, player);
    AddNumber(
        app, "--trophies" + index, player.trophies, 0, 1000000,
        "How well the ai plays: 0 for a beginner, 5000 for a master");
    AddNumber(app, "--level" + index, player.level, 0, 50, "Of the move set and the cards");
    add("--move-set", "ID", "As in content/battle/movesets; by chance",
        [&player](const std::string& id) { player.moveSet = id; });
    add("--deck", "ID,ID,ID", "4 to 10 cards, as in content/battle/cards; by chance",
        [&player, option = "--deck" + index](const std::string& text) {
            std::vector<std::string> deck;
            std::istringstream ids(text);
            for (std::string id; std::getline(ids, id, ',');)
                deck.push_back(id);
            if (deck.size() < k_fewestCards || deck.size() > k_maxCards)
                throw CLI::ValidationError(option, Platform::Format("a deck has 4 to 10 cards, not {0}", deck.size()));
            player.deck = std::move(deck);
        });
    add("--fighter", "ID", "How the player looks where the battle is seen, as in content/figures",
        [&player](const std::string& id) { player.fighter = id; });
    add("--record", "FILE", "Writes what the player pressed",
        [&player](const std::string& file) { player.recordFile = Platform::PathFromCaller(file); });
}

void ReadTicks(const std::string& text, Arguments& arguments)
{
    constexpr int k_lastTick = 1000000;
    const std::size_t dash = text.find('-');
    const auto first = Platform::ParseInt(text.substr(0, dash));
    const auto last = dash == std::string::npos ? first : Platform::ParseInt(text.substr(dash + 1));
    if (!first || !last || *first < 0 || *last < *first || *last > k_lastTick)
        throw CLI::ValidationError("--ticks", Platform::Format("expected ticks such as 100-160, not \"{0}\"", text));
    arguments.firstPicture = *first;
    arguments.lastPicture = *last;
    arguments.pictureInterval = 1;
}

Platform::NetworkQuality ReadQuality(const std::string& text)
{
    constexpr double k_milliseconds = 1e-3;
    constexpr int k_max = 10000;
    std::istringstream parts(text);
    std::vector<int> numbers;
    for (std::string part; std::getline(parts, part, ',');)
        numbers.push_back(Platform::ParseInt(part).value_or(-1));
    if (numbers.size() != 3 || std::ranges::min(numbers) < 0 || std::ranges::max(numbers) > k_max || numbers[2] >= 100)
        throw CLI::ValidationError("--network", Platform::Format("expected numbers like 80,40,5, not \"{0}\"", text));
    return {numbers[0] * k_milliseconds, numbers[1] * k_milliseconds, numbers[2] / 100.0};
}

void AddArenaOptions(CLI::App& app, Arguments& arguments)
{
    using ZUB::Mood;
    using Place = ZUB::ArenaLook::Place;
    static const std::map<std::string, Place> s_places{{"Forest", Place::Forest}, {"Training", Place::Hall}};
    static const std::map<std::string, Mood> s_moods{
        {"Evening", Mood::Evening}, {"Morning", Mood::Morning}, {"Night", Mood::Night},  {"Noon", Mood::Noon},
        {"Spring", Mood::Spring},   {"Rain", Mood::Rain},       {"Winter", Mood::Winter}};
    app.add_option_function<std::string>(
           "--arena", [&](const std::string& name) { arguments.arena.place = s_places.at(name); },
           "Where it is shown: Forest or Training")
        ->check(CLI::IsMember(s_places));
    app.add_option_function<std::string>(
           "--mood", [&](const std::string& name) { arguments.arena.mood = s_moods.at(name); },
           "Evening, Morning, Night, Noon, Spring, Rain or Winter; by default, the seed decides")
        ->check(CLI::IsMember(s_moods));
    app.add_flag(
        "--low-detail", [&](std::int64_t) { arguments.arena.isDetailed = false; },
        "The arena as players with low settings see it");
}

void AddOnlineOptions(CLI::App& app, Arguments& arguments)
{
    OnlineArguments& online = arguments.online;
    CLI::Option* server =
        app.add_option("--server", online.server, "Fights there against whoever comes (./run server)")
            ->type_name("HOST[:PORT]")
            ->check([](const std::string& address) {
                return ZUB::ParseServerAddress(address) ? "" : "expected a host, and a port if it isn't 9000";
            });
    online.dataFolder = Platform::DefaultDataFolder("zub");
    app.add_option_function<std::string>(
           "--data", [&online](const std::string& path) { online.dataFolder = Platform::PathFromCaller(path); },
           "Where the game keeps its files; ~/.local/share/zub")
        ->type_name("FOLDER")
        ->needs(server);
    app.add_option("--device", online.device, "Plays as another device")->type_name("NAME")->needs(server);
    AddWho(app, "--player", arguments.players[0])->needs(server);
    app.add_option_function<std::string>(
           "--network", [&online](const std::string& text) { online.network = ReadQuality(text); },
           "Spoils the connection, each way: ms of delay, up to this many ms more, % lost")
        ->type_name("D,J,L")
        ->needs(server);
}

} // namespace

void AddOptions(CLI::App& app, Arguments& arguments)
{
    AddNumber(app, "--seed", arguments.seed, 0, std::numeric_limits<int>::max(), "Another number, another battle");
    AddNumber(app, "--time-limit", arguments.timeLimit, 1, 3600, "In seconds");
    AddNumber(app, "--health", arguments.health, 1, 1000000, "At level 0");
    AddNumber(
        app, "--mispredict", arguments.mispredictedTicks, 0, 30,
        "Predicts N ticks wrongly in every frame: nothing may change");
    app.add_option(
           "--balance", arguments.balanceBattles,
           "Plays series of N battles on all processors, and tells how even cards and move sets are")
        ->type_name("N")
        ->check(CLI::Range(2, 100000));
    app.add_flag("--real-time", arguments.isRealTime, "At the speed of the game");
    app.add_flag("--quiet", arguments.isQuiet, "Prints only the result, as JSON, which is otherwise the last line");
    app.add_flag(
        "--show", [&arguments](std::int64_t) { arguments.isShown = arguments.isRealTime = true; },
        "Shows the fight in a window");
    AddArenaOptions(app, arguments);
    app.add_option_function<std::string>(
           "--pictures",
           [&arguments](const std::string& folder) { arguments.pictureFolder = Platform::PathFromCaller(folder); },
           "Takes a picture of every 30th tick instead")
        ->type_name("FOLDER");
    app.add_option_function<std::string>(
           "--ticks", [&arguments](const std::string& text) { ReadTicks(text, arguments); },
           "Only of these, but of each of them")
        ->type_name("FROM-TO");
    app.add_option_function<int>(
           "--supers",
           [&arguments](int interval) {
               arguments.isOfSupers = true;
               arguments.pictureInterval = interval;
           },
           "Only of supers and of the end, but of every Nth tick there")
        ->type_name("N")
        ->check(CLI::Range(1, 1000));
    AddPlayerOptions(app, "0", arguments.players[0]);
    AddPlayerOptions(app, "1", arguments.players[1]);
    AddOnlineOptions(app, arguments);
}
