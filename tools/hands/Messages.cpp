#include "tools/hands/Messages.h"

#include "app/MessageText.h"
#include "framework/messaging/MessageBus.h"
#include "metagame/IPlayerInventory.h"
#include "platform/container/Scope.h"
#include "services/local/BackendContent.h"
#include "tools/hands/Chance.h"
#include "tools/hands/Findings.h"
#include "tools/hands/HeldGame.h"
#include "tools/hands/Texts.h"

#include <nlohmann/json.hpp>

using namespace ZUB;

namespace
{

// Words with $ are placeholders for random values that fit: $n5 is a number from 0 to 4.
constexpr const char* k_messages[] = {
    "AcceptMessage",
    "RejectMessage",
    "CancelMessage",
    "BackMessage",
    "BackgroundClickedMessage",
    "RematchMessage",
    "QuitMessage",
    "OpenHomeMessage",
    "OpenStoreMessage",
    "OpenLoadoutMessage",
    "OpenFriendsListMessage",
    "OpenRankingsMessage",
    "StartFightMessage",
    "CompleteDailyTrainingMessage",
    "OpenAvatarEditorMessage",
    "OpenSettingsMessage",
    "OpenAudioSettingsMessage",
    "OpenVideoSettingsMessage",
    "OpenAdvancedSettingsMessage",
    "OpenLanguageSettingsMessage",
    "RunTestBattleMessage",
    "RunTutorialBattleMessage",
    "LinkFacebookMessage",
    "LinkPlatformMessage",
    "OpenDebugMessage",
    "NextLocaleMessage",
    "PreviousLocaleMessage",
    "BuyCoinsMessage",
    "BuyDropsMessage",
    "ClaimDailyGiftMessage",
    "OpenCardTabMessage",
    "OpenStyleTabMessage",
    "TogglePreviewMessage",
    "SecondaryBasicStateSetSlotMessage",
    "ShareDeckMessage",
    "PasteDeckMessage",
    "ClearDeckMessage",
    "OpenSelectTrainerMessage",
    "IncreaseTrainerCountMessage",
    "DecreaseTrainerCountMessage",
    "StartSelectedTrainingMessage",
    "NextFriendsListSortingMessage",
    "PreviousFriendsListSortingMessage",
    "ChangeGenderMessage",
    "ChangeBodyShapeMessage",
    "ToggleOptionsExpandedMessage",
    "ReadyPlayerMeAvatarCreatedMessage",
    R"(OptionMessage {"option": $n2})",
    R"(ChangeNameMessage {"newName": $text})",
    R"(SetLocaleMessage {"localeCode": $locale})",
    R"(OpenDiscordMessage {"isCampaign": true})",
    R"(OpenDiscordMessage {"isCampaign": false})",
    R"(SetVolumeMessage {"volumeType": $n2, "volume": $n10})",
    R"(ToggleMuteMessage {"volumeType": $n2})",
    R"(SetQualityConfigMessage {"qualityConfigType": $n10, "qualityLevel": $n3})",
    R"(IncreaseQualityConfigMessage {"qualityConfigType": $n10})",
    R"(DecreaseQualityConfigMessage {"qualityConfigType": $n10})",
    R"(SetBattleHUDConfigMessage {"battleHUDConfigType": $n1, "battleHUDLevel": $n2})",
    R"(OpenStoreSectionMessage {"categoryId": $section})",
    R"(BuyItemMessage {"storeId": "Coins", "itemId": "CoinsPack", "currency": "HC", "price": 20})",
    R"(BuyInAppMessage {"productId": $product})",
    R"(CardClickedMessage {"cardItemId": $card})",
    R"(UseCardMessage {"cardItemId": $card})",
    R"(RemoveCardMessage {"cardItemId": $card})",
    R"(OpenCardInfoMessage {"cardItemId": $card})",
    R"(OpenCardInfoTabMessage {"tabType": $n5})",
    R"(UpgradeCardMessage {"cardItemId": $card, "initialLevel": $n6})",
    R"(BasicStateSetClickedMessage {"basicStateSetItemId": $moveSet, "uiPosition": [0, 0]})",
    R"(UseBasicStateSetMessage {"basicStateSetItemId": $moveSet})",
    R"(RemoveBasicStateSetMessage {"basicStateSetItemId": $moveSet})",
    R"(AddBasicStateSetToStyleMessage {"basicStateSetItemId": $moveSet})",
    R"(SetActiveDeckSlotMessage {"index": $n6})",
    R"(DeckMenuClickedMessage {"uiPosition": [0, 0]})",
    R"(OpenTrainingInfoMessage {"trainingItemInstanceId": $training})",
    R"(ChangeTrainerMessage {"trainerItemId": $trainer})",
    R"(CompleteSelectedTrainingMessage {"isInstant": true, "accelerationHC": 50})",
    R"(CompleteSelectedTrainingMessage {"isInstant": false, "accelerationHC": 0})",
    R"(WatchAdMessage {"trainingItemInstanceId": $training})",
    R"(AddFriendMessage {"friendId": $player})",
    R"(RemoveFriendMessage {"friendId": $player})",
    R"(CopyToClipboardMessage {"playFabId": $player})",
    R"(ChallengeFriendMessage {"friendId": $player})",
    R"(AcceptChallengeMessage {"friendId": $player})",
    R"(SetAvatarCreatorCategoryMessage {"category": $n20})",
    R"(BattlerDraggedMessage {"normalizedDelta": [0.1, 0.2]})"};

std::vector<std::string> ItemsOf(std::string_view itemClass, const BackendContent& content)
{
    std::vector<std::string> ids;
    for (const auto& item : content.catalog)
        if (item.itemClass == itemClass)
            ids.push_back(item.itemId);
    return ids;
}

// The values that a view could put in place of a $ placeholder.
std::vector<std::string>
ValuesOf(std::string_view kind, const Game& game, const BackendContent& content, Chance& chance)
{
    const auto inventory = Find<IPlayerInventory>(game);
    if (kind == "text")
        return {AnyText(chance).substr(0, 100)};
    if (kind == "locale")
        return {"en", "de", "fr", ""};
    if (kind == "section")
        return {"Coins", "Drops", "Cards", "Daily", "Nothing"};
    if (kind == "moveSet")
        return ItemsOf("BasicStateSet", content);
    if (kind == "trainer")
        return ItemsOf("Trainer", content);
    if (kind == "training" && inventory)
        return inventory->GetTrainings();
    std::vector<std::string> values;
    if (kind == "product")
        for (const auto& [product, price] : content.prices.products)
            values.push_back(product);
    if (kind == "card" && inventory)
        for (const auto& [rarity, cards] : content.cardsByRarity)
            std::ranges::copy_if(
                cards, std::back_inserter(values), [&](const auto& card) { return inventory->HasCard(card); });
    return values;
}

} // namespace

void PublishOneOf(const Game& game, const std::vector<std::string>& messages, Chance& chance, Findings& findings)
{
    const std::string& text = chance.Any(messages);
    const auto message = ReadMessage(text);
    const auto bus = game.Root().Resolve<MessageBus>();
    if (!bus->HasSubscribers(message->Type()))
        return;
    findings.Did("publish " + text);
    bus->Publish(*message);
}

void PublishAny(
    const Game& game, const BackendContent& content, const std::vector<std::string>& playerIds, Chance& chance,
    Findings& findings)
{
    std::string text = chance.Any(k_messages);
    for (std::size_t begin = text.find('$'); begin != std::string::npos; begin = text.find('$', begin))
    {
        const std::size_t end = text.find_first_of(",}", begin);
        const std::string kind = text.substr(begin + 1, end - begin - 1);
        nlohmann::json value;
        if (kind.starts_with('n'))
            value = chance.Below(std::stoi(kind.substr(1)));
        else
        {
            const auto values = kind == "player" ? playerIds : ValuesOf(kind, game, content, chance);
            if (values.empty())
                return;
            value = chance.Any(values);
        }
        const auto written = value.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
        text.replace(begin, end - begin, written);
        begin += written.size();
    }
    PublishOneOf(game, {text}, chance, findings);
}
