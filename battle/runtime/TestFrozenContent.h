#pragma once

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/runtime/HeadlessBattle.h"
#include "platform/assets/Assets.h"
#include "platform/base/File.h"
#include "platform/base/Jobs.h"
#include "platform/frame/FrameLoop.h"

#include <nlohmann/json.hpp>

#include <filesystem>
#include <unistd.h>

namespace ZUB
{

// For tests: a frozen copy of one move set and four cards, so that balancing the game doesn't change test results.
struct TestFrozenContent
{
    const std::string folder = std::filesystem::temp_directory_path() / ("frozen." + std::to_string(::getpid()));
    Platform::FrameLoop frameLoop;
    Platform::Jobs jobs;
    Platform::Assets assets{frameLoop, jobs};
    AssetsDatabase database{assets};
    BattleDefinition definition;

    TestFrozenContent()
    {
        const auto records = nlohmann::json::parse(Platform::ReadFile("battle/runtime/fixtures/Content.json"));
        for (const auto& [id, record] : records.items())
            Platform::WriteFile(folder + "/" + id + ".json", record.dump());
        RegisterBattleContent(assets, OpenBattleContent(folder));
        for (const std::uint32_t seed : {11, 12})
            definition.battlers.push_back(
                {seed, 0, 0, "DefaultSet", {{"Thrust"}, {"JumpSlash"}, {"EnergyBall"}, {"SpreadShot"}}});
        PreloadNow(database, definition, frameLoop);
    }
    ~TestFrozenContent() { std::filesystem::remove_all(folder); }

    const BattleState& Play(HeadlessBattle& battle) const
    {
        battle.Model().CreateBattleModel(
            definition, BattleInitialSettings::Default, battle.BattleInputs(), database,
            BattleSimulationDatabasesCreator());
        return battle.Run();
    }
};

} // namespace ZUB
