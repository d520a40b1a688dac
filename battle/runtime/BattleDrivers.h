// Interfaces that the battle's simulation calls each frame. Each kind of battle has its own implementations.
#pragma once

#include <memory>
#include <utility>
#include <vector>

namespace ZUB
{

class BattleModel;

struct AdjustedTime
{
    int frame = 0;      // the tick that is due; negative before the battle
    float fraction = 0; // the elapsed part of the next tick, 0 to 1
};

// The battle's clock, and its connection to the game server if it has one.
class IBattleNetworkAndTimeUpdater
{
public:
    virtual ~IBattleNetworkAndTimeUpdater() = default;

    // Call it once everything that the battle shows is loaded.
    virtual void SetReadyToStart() = 0;
    virtual AdjustedTime UpdateAndGetAdjustedTime() = 0;
    virtual void SendMessages() = 0;
};

// Writes inputs for all ticks before `frame`.
class IBattleInputsUpdater
{
public:
    virtual ~IBattleInputsUpdater() = default;
    virtual void Update(int frame) = 0;
};

// Plays for one or more players: after each confirmed tick, it writes their inputs for the next one.
class IBattleAIUpdater
{
public:
    virtual ~IBattleAIUpdater() = default;
    virtual void Update(const BattleModel& battleModel) = 0;
    // Whether Update reads the simulation's forecasts. Without forecasts, ticks are far cheaper.
    virtual bool NeedsForecasts() const { return true; }
};

// A clock that counts the seconds since it was created.
class ITimeProvider
{
public:
    virtual ~ITimeProvider() = default;
    virtual float GetTime() const = 0;
};

// Calls several updaters in the order in which they were added.
class BattleInputsUpdaterGroup final : public IBattleInputsUpdater
{
public:
    void AddUpdater(std::shared_ptr<IBattleInputsUpdater> updater) { _updaters.push_back(std::move(updater)); }

    void Update(int frame) override
    {
        for (const auto& updater : _updaters)
            updater->Update(frame);
    }

private:
    std::vector<std::shared_ptr<IBattleInputsUpdater>> _updaters;
};

class NullBattleInputsUpdater final : public IBattleInputsUpdater
{
public:
    void Update(int /*frame*/) override {}
};

class NullBattleAIUpdater final : public IBattleAIUpdater
{
public:
    void Update(const BattleModel& /*battleModel*/) override {}
    bool NeedsForecasts() const override { return false; }
};

} // namespace ZUB
