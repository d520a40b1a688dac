#pragma once

namespace ZUB
{

enum class GameEndReason
{
    None = 0,
    KO = 1,
    TimeOut = 2,
};

struct ScoreData
{
    int Health = 0;
    int Damage = 0;
    int Overkill = 0; // how far the opponent's health went below 0

    bool operator==(const ScoreData&) const = default;
};

struct GameResult
{
    ZUB::GameEndReason GameEndReason = ZUB::GameEndReason::None;
    int WinnerId = 0; // -1: a draw
    ScoreData ScoreData0;
    ScoreData ScoreData1;

    const ScoreData& GetScoreData(int battlerId) const { return battlerId == 1 ? ScoreData1 : ScoreData0; }

    bool operator==(const GameResult&) const = default;
};

} // namespace ZUB
