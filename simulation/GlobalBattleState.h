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
        : IsTrainingMode(isTrainingMode), TimeLimitRemainingTicks(timeLimitRemainingTicks),
          TickType(ZUB::TickType::Startup), _nextTickType(nextTickType)
    {}

    bool IsTrainingMode = false;
    int GlobalTick = 0;
    int GlobalStateStartTick = 0;
    int TimeLimitRemainingTicks = 0; // -1: no limit
    ZUB::TickType TickType = ZUB::TickType::Normal;
    int SuperTimeSourceId = 0; // whose super it is

    bool IsEnteringNewState() const { return _nextTickType != ZUB::TickType::Invalid; }
    ZUB::TickType GetNextUpdateTickType() const { return IsEnteringNewState() ? _nextTickType : TickType; }
    bool IsTimeOut() const { return TimeLimitRemainingTicks == 0; }

    void Tick() { ++GlobalTick; }
    void DecreaseTimeLimitTick()
    {
        if (TimeLimitRemainingTicks > 0)
            --TimeLimitRemainingTicks;
    }

    // Only one phase waits: the last one set in a tick.
    void SetNextTickType(ZUB::TickType next) { SetNext(next, -1); }
    void SetNextSuperHitPause(int sourceId) { SetNext(ZUB::TickType::SuperHitPause, sourceId); }
    void SetNextSuperTime() { SetNext(ZUB::TickType::SuperTime, SuperTimeSourceId); }
    void SetSuperActivationTickType(int sourceId) { SetNext(ZUB::TickType::SuperActivation, sourceId); }

    void ApplyNextTickType()
    {
        if (!IsEnteringNewState())
            return;
        GlobalStateStartTick = GlobalTick;
        TickType = _nextTickType;
        SuperTimeSourceId = _nextSuperTimeSourceId;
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
