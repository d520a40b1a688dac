// Plays a whole battle without a screen and tells its story: ./run battle [--help]
#include "tools/battle/Arguments.h"
#include "tools/battle/PlayBattle.h"

#include <iostream>
#include <unistd.h>

namespace
{

// In colours where a person reads.
std::array<std::string, 2> PlayerNames()
{
    if (isatty(STDOUT_FILENO))
        return {"\033[1;31mAda\033[0m", "\033[1;34mBo\033[0m"};
    return {"Ada", "Bo"};
}

} // namespace

int main(int argc, char** argv)
{
    try
    {
        const Arguments arguments = ParseArguments({argv + 1, argv + argc});
        if (arguments.wantsHelp)
            std::cout << k_help;
        else
            PlayBattle(arguments, PlayerNames(), std::cout);
        if (!std::cout.flush())
            throw std::runtime_error("Not all could be printed.");
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << error.what() << '\n';
        return 2;
    }
}
