// A monkey test: plays the whole game with random touches and reports what breaks: ./run hands [--help]
#include "platform/commands/Program.h"
#include "tools/hands/Findings.h"
#include "tools/hands/Hands.h"

#include <CLI/CLI.hpp>
#include <limits>

int main(int count, char** values)
{
    CLI::App app("Plays the whole game with random fingers, and tells what breaks.", "./run hands");
    HandsOptions options;
    app.add_option("--seed", options.seed, "Another number, another game, and other troubles: there are six kinds")
        ->type_name("N")
        ->check(CLI::Range(0, std::numeric_limits<int>::max()))
        ->capture_default_str();
    app.add_option("--minutes", options.minutes, "Of play, which take a fraction of that")
        ->type_name("N")
        ->check(CLI::PositiveNumber)
        ->capture_default_str();
    app.add_option_function<std::string>(
           "--server", [&](const std::string& address) { options.server = ZUB::ParseServerAddress(address); },
           "Plays there, in real time (./run server)")
        ->type_name("HOST[:PORT]")
        ->check([](const std::string& address) {
            return ZUB::ParseServerAddress(address) ? "" : "expected a host, and a port if it isn't 9000";
        });
    long tellFrom = std::numeric_limits<long>::max();
    app.add_option("--tell", tellFrom, "Prints every step from that frame on")->type_name("FRAME");
    app.add_option_function<std::string>(
           "--pictures", [&](const std::string& path) { options.pictureFolder = Platform::PathFromCaller(path); },
           "Takes a picture after each problem")
        ->type_name("FOLDER");

    return Platform::RunProgram(app, count, values, [&] {
        Findings findings(tellFrom);
        Hands(options, findings).Play();
        findings.PrintSummary();
        if (findings.Count() > 0)
            throw std::runtime_error("There are " + std::to_string(findings.Count()) + " problems.");
    });
}
