#pragma once

#include "battle/online/GameClient.h"

namespace ZUB
{

// For tests: provides a fixed pass, without asking a server for it.
struct TestPass final : IBattlePasses
{
    std::uint32_t pass = 0;

    Platform::Task<BattlePass> GetPass(Platform::CancellationToken /*token*/) override
    {
        return Platform::Task<BattlePass>::FromResult({"127.0.0.1", pass});
    }
};

} // namespace ZUB
