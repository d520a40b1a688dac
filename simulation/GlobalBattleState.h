#pragma once

namespace ZUB
{

// The phase in which a tick runs.
enum class TickType
{
    Invalid = -1,
    Normal = 0,
    SuperActivation = 1, // the opponent is frozen
    SuperHitPause = 2,
    SuperTime = 3,
    Startup = 4,
    Intro = 5,
    KOPause = 6,
    KOFinish = 7,
    Outro = 8,
    OutroIdle = 9, // the battle is over
};

struct GlobalBattleState
{
    GlobalBattleState() = default;
    GlobalBattleState(bool isTrainingMode, ZUB::TickType nextTickType, int timeLimitRemainingTicks)
        : isTrainingMode(isTrainingMode), timeLimitRemainingTicks(timeLimitRemainingTicks),
          tickType(ZUB::TickType::Startup), _nextTickType(nextTickType)
    {}

    bool isTrainingMode = false;
    int globalTick = 0;
    int globalStateStartTick = 0;
    int timeLimitRemainingTicks = 0; // -1: no limit
    ZUB::TickType tickType = ZUB::TickType::Normal;
    int superTimeSourceId = 0; // the battler whose super runs; only valid in the phases of a super

    bool IsEnteringNewState() const { return _nextTickType != ZUB::TickType::Invalid; }
    ZUB::TickType GetNextUpdateTickType() const { return IsEnteringNewState() ? _nextTickType : tickType; }
    bool IsTimeOut() const { return timeLimitRemainingTicks == 0; }

    void Tick() { ++globalTick; }
    void DecreaseTimeLimitTick()
    {
        if (timeLimitRemainingTicks > 0)
            --timeLimitRemainingTicks;
    }

    // If a tick sets several next phases, the last one counts.
    void SetNextTickType(ZUB::TickType next) { SetNext(next, -1); }
    void SetNextSuperHitPause(int sourceId) { SetNext(ZUB::TickType::SuperHitPause, sourceId); }
    void SetNextSuperTime() { SetNext(ZUB::TickType::SuperTime, superTimeSourceId); }
    void SetSuperActivationTickType(int sourceId) { SetNext(ZUB::TickType::SuperActivation, sourceId); }

    void ApplyNextTickType()
    {
        if (!IsEnteringNewState())
            return;
        globalStateStartTick = globalTick;
        tickType = _nextTickType;
        superTimeSourceId = _nextSuperTimeSourceId;
        SetNextTickType(ZUB::TickType::Invalid);
    }

private:
    friend struct StateFields;

    void SetNext(ZUB::TickType next, int sourceId)
    {
        _nextTickType = next;
        _nextSuperTimeSourceId = sourceId;
    }

    ZUB::TickType _nextTickType = ZUB::TickType::Normal;
    int _nextSuperTimeSourceId = 0;
};

} // namespace ZUB
