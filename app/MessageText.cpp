#include "app/MessageText.h"

#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/FriendsMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/SettingsMessages.h"
#include "framework/messaging/StoreMessages.h"
#include "framework/messaging/TrainingMessages.h"
#include "platform/base/JsonReader.h"

#include <nlohmann/json.hpp>

#include <cctype>
#include <functional>
#include <map>

namespace ZUB
{
namespace
{

using Platform::JsonReader;
using Reader = std::function<std::shared_ptr<const IMessage>(JsonReader&)>;

template <typename T>
void ReadField(JsonReader& json, const char* name, T& field)
{
    if constexpr (std::is_enum_v<T>)
    {
        int number = static_cast<int>(field);
        json.Field(name, number);
        field = static_cast<T>(number);
    }
    else if constexpr (std::is_same_v<T, Platform::Vector2>)
        json.Field(name, field, [](JsonReader& place, Platform::Vector2& value) { place.Tuple(value.x, value.y); });
    else
        json.Field(name, field);
}

template <PlainMessage TMessage, typename... Names>
void ReadFields(JsonReader& json, TMessage& message, Names... names)
{
    const auto read = [&](auto&... fields) { (ReadField(json, names, fields), ...); };
    if constexpr (sizeof...(names) == 1)
    {
        auto& [a] = message;
        read(a);
    }
    else if constexpr (sizeof...(names) == 2)
    {
        auto& [a, b] = message;
        read(a, b);
    }
    else if constexpr (sizeof...(names) == 3)
    {
        auto& [a, b, c] = message;
        read(a, b, c);
    }
    else if constexpr (sizeof...(names) == 4)
    {
        auto& [a, b, c, d] = message;
        read(a, b, c, d);
    }
    else if constexpr (sizeof...(names) == 5)
    {
        auto& [a, b, c, d, e] = message;
        read(a, b, c, d, e);
    }
    else
        static_assert(sizeof...(names) == 0, "Add a branch for this many fields.");
}

class Catalog
{
public:
    Catalog()
    {
        AddPlain<
            AcceptMessage, RejectMessage, CancelMessage, BackMessage, BackgroundClickedMessage, RematchMessage,
            QuitMessage, OpenHomeMessage, OpenStoreMessage, OpenLoadoutMessage, OpenFriendsListMessage,
            OpenRankingsMessage, StartFightMessage, CompleteDailyTrainingMessage, OpenAvatarEditorMessage,
            OpenSettingsMessage, OpenAudioSettingsMessage, OpenVideoSettingsMessage, OpenAdvancedSettingsMessage,
            OpenLanguageSettingsMessage, RunTestBattleMessage, RunTutorialBattleMessage, LinkFacebookMessage,
            LinkPlatformMessage, OpenDebugMessage, NextLocaleMessage, PreviousLocaleMessage, BuyCoinsMessage,
            BuyDropsMessage, ClaimDailyGiftMessage, OpenCardTabMessage, OpenStyleTabMessage, TogglePreviewMessage,
            SecondaryBasicStateSetSlotMessage, ShareDeckMessage, PasteDeckMessage, ClearDeckMessage,
            OpenSelectTrainerMessage, IncreaseTrainerCountMessage, DecreaseTrainerCountMessage,
            StartSelectedTrainingMessage, NextFriendsListSortingMessage, PreviousFriendsListSortingMessage,
            ChangeGenderMessage, ChangeBodyShapeMessage, ToggleOptionsExpandedMessage, TakePhotoMessage,
            ReadyPlayerMeAvatarCreatedMessage>();
        Add<OptionMessage>("option");
        Add<ChangeNameMessage>("newName");
        Add<SetLocaleMessage>("localeCode");
        Add<OpenDiscordMessage>("isCampaign");

        Add<SetVolumeMessage>("volumeType", "volume");
        Add<ToggleMuteMessage>("volumeType");
        Add<SetQualityConfigMessage>("qualityConfigType", "qualityLevel");
        Add<IncreaseQualityConfigMessage>("qualityConfigType");
        Add<DecreaseQualityConfigMessage>("qualityConfigType");
        Add<SetBattleHUDConfigMessage>("battleHUDConfigType", "battleHUDLevel");

        Add<OpenStoreSectionMessage>("categoryId");
        Add<BuyItemMessage>("storeId", "itemId", "currency", "price");
        Add<BuyInAppMessage>("productId");
        Add<BuyDynamicInAppMessage>("storeId", "itemId", "currency", "price", "productId");

        Add<CardClickedMessage>("cardItemId");
        Add<UseCardMessage>("cardItemId");
        Add<RemoveCardMessage>("cardItemId");
        Add<AddCardToDeckMessage>("cardItemId");
        Add<OpenCardInfoMessage>("cardItemId");
        Add<OpenCardInfoTabMessage>("tabType");
        Add<UpgradeCardMessage>("cardItemId", "initialLevel");
        Add<BasicStateSetClickedMessage>("basicStateSetItemId", "uiPosition");
        Add<UseBasicStateSetMessage>("basicStateSetItemId");
        Add<RemoveBasicStateSetMessage>("basicStateSetItemId");
        Add<AddBasicStateSetToStyleMessage>("basicStateSetItemId");
        Add<SetActiveDeckSlotMessage>("index");
        Add<DeckMenuClickedMessage>("uiPosition");

        Add<OpenTrainingInfoMessage>("trainingItemInstanceId");
        Add<ChangeTrainerMessage>("trainerItemId");
        Add<CompleteSelectedTrainingMessage>("isInstant", "accelerationHC");
        Add<WatchAdMessage>("trainingItemInstanceId");

        Add<AddFriendMessage>("friendId");
        Add<RemoveFriendMessage>("friendId");
        Add<CopyToClipboardMessage>("playFabId");
        Add<ChallengeFriendMessage>("friendId");
        Add<AcceptChallengeMessage>("friendId");

        Add<SetAvatarCreatorCategoryMessage>("category");
        Add<UpdateAvatarAssetMessage>("assetType", "id");
        Add<BattlerDraggedMessage>("normalizedDelta");
    }

    const Reader* Find(std::string_view name) const
    {
        const auto found = _readers.find(name);
        return found == _readers.end() ? nullptr : &found->second;
    }

private:
    template <PlainMessage... Messages>
    void AddPlain()
    {
        (Add<Messages>(), ...);
    }
    // Takes the names of all the message's fields, in the order of their declaration.
    template <PlainMessage TMessage, typename... Names>
    void Add(Names... names)
    {
        _readers[Platform::TypeName<TMessage>()] = [=](JsonReader& json) {
            TMessage message{};
            ReadFields(json, message, names...);
            return std::make_shared<const Message<TMessage>>(std::move(message));
        };
    }

    std::map<std::string, Reader, std::less<>> _readers;
};

// Parses the fields. The first letter of each name becomes lower case.
nlohmann::json ReadFieldsOf(std::string_view text)
{
    auto fields = nlohmann::json::object();
    const auto written = nlohmann::json::parse(text.empty() ? "{}" : text, nullptr, false);
    if (!written.is_object())
        throw Platform::JsonError("A message's fields are a JSON object, not " + std::string(text));
    for (const auto& [name, value] : written.items())
    {
        auto field = name;
        if (!field.empty())
            field[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(field[0])));
        fields[field] = value;
    }
    return fields;
}

} // namespace

std::shared_ptr<const IMessage> ReadMessage(std::string_view text)
{
    static const Catalog catalog;
    const auto end = std::min(text.find_first_of(" {"), text.size());
    const auto name = text.substr(0, end);
    const auto* reader = catalog.Find(name);
    if (!reader)
        return nullptr;
    const auto fields = ReadFieldsOf(text.substr(std::min(text.find_first_not_of(' ', end), text.size())));
    std::shared_ptr<const IMessage> message;
    JsonReader(fields, name).Value(message, [&](JsonReader& json, auto& result) { result = (*reader)(json); });
    return message;
}

} // namespace ZUB
