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
    int health = 0;
    int damage = 0;
    int overkill = 0; // how far the opponent's health went below 0

    bool operator==(const ScoreData&) const = default;
};

struct GameResult
{
    ZUB::GameEndReason gameEndReason = ZUB::GameEndReason::None;
    int winnerId = 0; // -1 for a draw
    ScoreData scoreData0;
    ScoreData scoreData1;

    const ScoreData& GetScoreData(int battlerId) const { return battlerId == 1 ? scoreData1 : scoreData0; }

    bool operator==(const GameResult&) const = default;
};

} // namespace ZUB
