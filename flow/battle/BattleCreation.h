// Creates the settings of battles from the player's own data.
#pragma once

#include "battle/content/BattleSettings.h"
#include "battle/content/BattleTutorialData.h"
#include "battle/content/ScriptedBattleData.h"
#include "battle/runtime/AISettings.h"
#include "platform/async/Task.h"
#include "platform/base/Random.h"
#include "platform/container/Inject.h"

#include <memory>
#include <string>

namespace Platform
{
class Assets;
}

namespace ZUB
{

class IPlayerData;
class IPlayerInventory;
class ITitleCatalog;
class ITitleData;
struct Arenas;
struct OpponentDataDefinition;

// The settings with which a battle's scope is configured.
class IBattleSource
{
public:
    virtual ~IBattleSource() = default;
    virtual const ZUB::BattleSettings& BattleSettings() const = 0;
    virtual int LocalPlayerIndex() const { return 0; }
};

// Creates battles between the player and a generated opponent.
class PlayerBattles
{
public:
    using Dependencies =
        Platform::Inject<ITitleData, ITitleCatalog, IPlayerData, IPlayerInventory, OpponentDataDefinition, Arenas>;
    // All arguments must outlive this object.
    PlayerBattles(
        ITitleData& titleData, const ITitleCatalog& titleCatalog, const IPlayerData& playerData,
        const IPlayerInventory& playerInventory, const OpponentDataDefinition& opponents, const Arenas& arenas)
        : _titleData(titleData), _titleCatalog(titleCatalog), _playerData(playerData),
          _playerInventory(playerInventory), _opponents(opponents), _arenas(arenas)
    {}

    // A test opponent is as strong as the player.
    BattleSettings Create(bool hasTestOpponent, const BattleInitialSettings& initialSettings);
    // Like Create, for a player whose loadout isn't complete yet: other owned cards fill the deck, and a missing move
    // set is borrowed from a test opponent.
    BattleSettings CreateForAnyLoadout(const BattleInitialSettings& initialSettings);
    // Only the player's definition, with a new random seed each time.
    BattlerDefinition CreatePlayer();

private:
    BattlerCard CardOf(const std::string& cardItemId) const;
    BattleSettings
    AgainstOpponent(BattlerDefinition player, bool hasTestOpponent, const BattleInitialSettings& initialSettings);

    ITitleData& _titleData;
    const ITitleCatalog& _titleCatalog;
    const IPlayerData& _playerData;
    const IPlayerInventory& _playerInventory;
    const OpponentDataDefinition& _opponents;
    const Arenas& _arenas;
    Platform::Random _random;
};

class IOfflineBattleCreator : public IBattleSource
{
public:
    virtual void CreateBattle(bool isTestBattle) = 0;
    virtual bool IsTraining() const = 0;
    virtual int AIPlayerIndex() const = 0;
    virtual AIStrength Strength() const = 0;
};

class OfflineBattleCreator final : public IOfflineBattleCreator
{
public:
    using Dependencies = Platform::Inject<PlayerBattles, IPlayerData, IAISettings>;
    OfflineBattleCreator(PlayerBattles& battles, const IPlayerData& playerData, const IAISettings& aiSettings)
        : _battles(battles), _playerData(playerData), _aiSettings(aiSettings)
    {}

    void CreateBattle(bool isTestBattle) override;
    const ZUB::BattleSettings& BattleSettings() const override { return _settings; }
    bool IsTraining() const override { return _isTraining; }
    int AIPlayerIndex() const override { return 1; }
    AIStrength Strength() const override { return _strength; }

private:
    PlayerBattles& _battles;
    const IPlayerData& _playerData;
    const IAISettings& _aiSettings;
    ZUB::BattleSettings _settings;
    bool _isTraining = false;
    AIStrength _strength{};
};

class IOnlineBattleSettings : public IBattleSource
{
public:
    virtual void SetBattleSettings(ZUB::BattleSettings settings, int localPlayerIndex) = 0;
};

// The battle's settings from the game server. Empty until they are received.
class OnlineBattleSettings final : public IOnlineBattleSettings
{
public:
    void SetBattleSettings(ZUB::BattleSettings settings, int localPlayerIndex) override
    {
        _settings = std::move(settings);
        _localPlayerIndex = localPlayerIndex;
    }
    const ZUB::BattleSettings& BattleSettings() const override { return _settings; }
    int LocalPlayerIndex() const override { return _localPlayerIndex; }

private:
    ZUB::BattleSettings _settings;
    int _localPlayerIndex = 0;
};

class ITutorialBattleLoader : public IBattleSource
{
public:
    virtual Platform::Task<> LoadAndCreateAsync(std::string tutorialId) = 0;
    virtual const std::shared_ptr<const ZUB::BattleTutorialData>& BattleTutorialData() const = 0;
};

class TutorialBattleLoader final : public ITutorialBattleLoader
{
public:
    using Dependencies = Platform::Inject<PlayerBattles, Platform::Assets>;
    TutorialBattleLoader(PlayerBattles& battles, Platform::Assets& assets) : _battles(battles), _assets(assets) {}

    Platform::Task<> LoadAndCreateAsync(std::string tutorialId) override;
    const ZUB::BattleSettings& BattleSettings() const override { return _settings; }
    const std::shared_ptr<const ZUB::BattleTutorialData>& BattleTutorialData() const override { return _data; }

private:
    PlayerBattles& _battles;
    Platform::Assets& _assets;
    ZUB::BattleSettings _settings;
    std::shared_ptr<const ZUB::BattleTutorialData> _data;
};

class IScriptedBattleLoader : public IBattleSource
{
public:
    virtual Platform::Task<> LoadAsync(std::string matchId) = 0;
    virtual std::shared_ptr<ScriptedBattleInputs> BattleInputs() const = 0; // null before anything is loaded
};

class ScriptedBattleLoader final : public IScriptedBattleLoader
{
public:
    using Dependencies = Platform::Inject<Platform::Assets>;
    explicit ScriptedBattleLoader(Platform::Assets& assets) : _assets(assets) {}

    Platform::Task<> LoadAsync(std::string matchId) override;
    const ZUB::BattleSettings& BattleSettings() const override;
    std::shared_ptr<ScriptedBattleInputs> BattleInputs() const override
    {
        return _data ? _data->battleInputs : nullptr;
    }

private:
    Platform::Assets& _assets;
    std::shared_ptr<const ScriptedBattleData> _data;
};

} // namespace ZUB
