#include "flow/battle/BattleCreation.h"

#include "battle/content/Arenas.h"
#include "battle/content/OpponentDataDefinition.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/PlayerLoadout.h"
#include "platform/assets/Assets.h"
#include "services/AvatarAddresses.h"

#include <algorithm>
#include <limits>

namespace ZUB
{

BattleSettings PlayerBattles::Create(bool hasTestOpponent, const BattleInitialSettings& initialSettings)
{
    return AgainstOpponent(CreatePlayer(), hasTestOpponent, initialSettings);
}

BattleSettings PlayerBattles::CreateForAnyLoadout(const BattleInitialSettings& initialSettings)
{
    BattlerDefinition player = CreatePlayer();
    if (player.basicStateSet.empty())
        player.basicStateSet = _opponents.basicStateSets.at(0);

    auto& deck = player.deck;
    const auto slotOf = [&](std::string_view id) { return std::ranges::find(deck, id, &BattlerCard::cardId); };
    for (const auto& [id, card] : _titleCatalog.Cards())
    {
        const auto empty = slotOf("");
        if (empty == deck.end())
            break;
        if (_playerInventory.HasCard(id) && slotOf(id) == deck.end())
            *empty = CardOf(id);
    }
    return AgainstOpponent(std::move(player), true, initialSettings);
}

BattlerDefinition PlayerBattles::CreatePlayer()
{
    BattlerDefinition player;
    player.randomSeed = static_cast<std::uint32_t>(_random.Range(1, std::numeric_limits<int>::max()));
    player.level = _titleData.CalculateLevel(static_cast<float>(_playerData.GetXP()));
    player.trophies = _playerData.GetTrophies();
    player.basicStateSet = _playerData.GetBasicStateSet().value_or("");
    if (const auto& deck = _playerData.GetDeck())
        for (const std::string& id : *deck)
            player.deck.push_back(id.empty() ? BattlerCard() : CardOf(id));
    return player;
}

BattlerCard PlayerBattles::CardOf(const std::string& cardItemId) const
{
    return {cardItemId, BattleLevel(_titleData, _titleCatalog, cardItemId, _playerInventory.GetCardLevel(cardItemId))};
}

BattleSettings PlayerBattles::AgainstOpponent(
    BattlerDefinition player, bool hasTestOpponent, const BattleInitialSettings& initialSettings)
{
    const auto [name, avatarId] = _titleData.GetRandomBattlerNameAndReadyPlayerMeAvatarId();
    const auto avatar = avatarId && !avatarId->empty() ? std::optional(AvatarModelAddress(*avatarId)) : std::nullopt;
    auto [opponent, opponentView] =
        hasTestOpponent
            ? _opponents.CreateTestBattler(player.level, player.trophies, name.value_or(""), avatar, _random)
            : _opponents.CreateBattler(player.trophies, name.value_or(""), avatar, _random);

    BattleSettings settings{.battleInitialSettings = initialSettings};
    settings.battleDefinition.battlers = {std::move(player), std::move(opponent)};
    settings.battleViewDefinition.battlerViews = {
        {_playerData.GetDisplayName(), _playerData.GetReadyPlayerMeUrl().value_or("")}, std::move(opponentView)};
    settings.battleViewDefinition.battleArena = hasTestOpponent ? _arenas.practice : _arenas.fight;
    return settings;
}

void OfflineBattleCreator::CreateBattle(bool isTestBattle)
{
    _settings =
        _battles.Create(isTestBattle, isTestBattle ? BattleInitialSettings::Training : BattleInitialSettings::Default);
    _isTraining = isTestBattle;
    const int trophies = _playerData.GetTrophies();
    _strength = isTestBattle ? _aiSettings.CreateOverridableMaxInputAndTicksPerInputFromTrophies(trophies)
                             : _aiSettings.CreateMaxInputAndTicksPerInputFromTrophies(trophies);
}

Platform::Task<> TutorialBattleLoader::LoadAndCreateAsync(std::string tutorialId)
{
    _data = co_await _assets.Need<ZUB::BattleTutorialData>(std::move(tutorialId));
    _settings = _battles.CreateForAnyLoadout(_data->BattleInitialSettings());
}

Platform::Task<> ScriptedBattleLoader::LoadAsync(std::string matchId)
{
    _data = co_await _assets.Need<ScriptedBattleData>(std::move(matchId));
}

const BattleSettings& ScriptedBattleLoader::BattleSettings() const
{
    static const ZUB::BattleSettings k_none;
    return _data ? _data->battleSettings : k_none;
}

} // namespace ZUB
