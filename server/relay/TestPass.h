#pragma once

#include "battle/online/GameClient.h"

namespace ZUB
{

// For tests: provides a fixed battle pass instead of requesting one from a server.
struct TestPass final : IBattlePasses
{
    std::uint32_t pass = 0;

    Platform::Task<BattlePass> GetPass(Platform::CancellationToken /*token*/) override
    {
        return Platform::Task<BattlePass>::FromResult({"127.0.0.1", pass});
    }
};

} // namespace ZUB
