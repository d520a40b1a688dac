#pragma once

#include "simulation/BattleState.h"

namespace ZUB
{

class BattleSnapshot
{
public:
    const ZUB::BattleState& BattleState() const { return _battleState; }

    void CreateSnapshot(const ZUB::BattleState& battleState) { _battleState = battleState; }
    void RollbackToSnapshot(ZUB::BattleState& battleState) const { battleState = _battleState; }
    void ResetStatistics() { _battleState.ResetStatistics(); }

private:
    ZUB::BattleState _battleState;
};

} // namespace ZUB
