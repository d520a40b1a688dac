// The server for playing online: ./run server [--help]
#include "avatars/studio/AvatarStudio.h"
#include "platform/base/Text.h"
#include "platform/commands/Program.h"
#include "server/lobby/OnlineServer.h"

#include <CLI/CLI.hpp>
#include <csignal>
#include <iostream>
#include <malloc.h>

int main(int count, char** values)
{
    CLI::App app(
        "Keeps accounts, avatars and chat for players on several machines, and lets them fight.", "./run server");
    ZUB::OnlineServerSettings settings;
    constexpr int k_lastPort = 65535;
    app.add_option("--port", settings.port, "Where games reach it, by TCP and UDP")
        ->type_name("N")
        ->check(CLI::Range(1, k_lastPort))
        ->capture_default_str();
    app.add_option_function<std::string>(
           "--data", [&](const std::string& path) { settings.dataFolder = Platform::PathFromCaller(path); },
           "Where it keeps the players' accounts; ~/.local/share/zub-server")
        ->type_name("FOLDER");

    // Without these settings, each of the many threads keeps as much memory as its largest request ever took.
    constexpr int k_largeBlock = 1 << 20; // bytes
    constexpr int k_arenas = 4;
    mallopt(M_MMAP_THRESHOLD, k_largeBlock);
    mallopt(M_ARENA_MAX, k_arenas);

    return Platform::RunProgram(app, count, values, [&] {
        if (settings.dataFolder.empty())
            settings.dataFolder = Platform::DefaultDataFolder("zub-server");

        // Blocks these signals before any other thread starts, because threads inherit the blocked signals. The loop
        // below waits for these signals.
        sigset_t endings;
        sigemptyset(&endings);
        sigaddset(&endings, SIGINT);
        sigaddset(&endings, SIGTERM);
        pthread_sigmask(SIG_BLOCK, &endings, nullptr);

        const ZUB::AvatarStudio studio;
        ZUB::OnlineServer server(settings, studio);
        std::cout << "Players can reach this server at port " << server.Port() << "." << '\n' << std::flush;
        constexpr timespec k_interval{.tv_nsec = 200'000'000};
        while (sigtimedwait(&endings, nullptr, &k_interval) < 0)
            for (const auto& battle : server.TakeEndedBattles())
                std::cout << Platform::Format(
                                 "{0} and {1} fought for {2:0} seconds. The server decided {3} of their inputs.",
                                 battle.settings.playerIds[0], battle.settings.playerIds[1], battle.seconds,
                                 battle.decidedInputs)
                          << '\n'
                          << std::flush;
    });
}
