// Plays a whole battle without a screen and tells its story: ./run battle [--help]
#include "platform/commands/Program.h"
#include "tools/battle/Arguments.h"
#include "tools/battle/BalanceTables.h"
#include "tools/battle/PlayBattle.h"
#include "tools/battle/PlayOnline.h"

#include <CLI/CLI.hpp>
#include <iostream>
#include <unistd.h>

namespace
{

// The players' names, in colour if the output is a terminal.
std::array<std::string, 2> PlayerNames()
{
    if (isatty(STDOUT_FILENO))
        return {"\033[1;31mAda\033[0m", "\033[1;34mBo\033[0m"};
    return {"Ada", "Bo"};
}

} // namespace

int main(int argc, char** argv)
{
    CLI::App app("Plays one battle without a screen and tells its story.", "./run battle");
    Arguments arguments;
    AddOptions(app, arguments);
    return Platform::RunProgram(app, argc, argv, [&] {
        if (arguments.balanceBattles > 0)
            PrintBalance(arguments, std::cout);
        else if (arguments.online.server.empty())
            PlayBattle(arguments, PlayerNames(), std::cout);
        else
            PlayOnline(arguments, PlayerNames(), std::cout);
        if (!std::cout.flush())
            throw std::runtime_error("Not all could be printed.");
    });
}
