#include "framework/screens/MessageModel.h"

#include "platform/base/Log.h"

namespace ZUB
{

std::string_view Description(Messages message)
{
    switch (message)
    {
    case Messages::NotEnoughStamina:
        return "messages.not-enough-stamina";
    case Messages::StancesDontMatch:
        return "messages.stances-dont-match";
    case Messages::CantAddCardToSuper:
        return "messages.cant-add-card-to-super";
    case Messages::DeckHasEmptySlot:
        return "messages.deck-has-empty-slot";
    case Messages::StyleHasEmptySlot:
        return "messages.style-has-empty-slot";
    case Messages::BattleRewardNotAvailable:
        return "messages.battle-reward-not-available";
    case Messages::BattleRewardInsufficientTokens:
        return "messages.battle-reward-insufficient-tokens";
    case Messages::TrainingAlreadyRunning:
        return "messages.training-already-running";
    case Messages::TrainingAccelerationNotEnoughCurrency:
        return "messages.training-acceleration-not-enough-currency";
    case Messages::TrainingNotReady:
        return "messages.training-not-ready";
    case Messages::AdClosed:
        return "messages.ad-closed";
    case Messages::AdsNotAvailableOrFailed:
        return "messages.ads-not-available-or-failed";
    case Messages::DailyGiftNotAvailable:
        return "messages.daily-gift-not-available";
    case Messages::DeckImported:
        return "messages.deck-imported";
    case Messages::DeckImportFailed:
        return "messages.deck-failed-to-import";
    case Messages::CardUpgradeNotEnoughCurrency:
        return "messages.card-upgrade-not-enough-currency";
    case Messages::CardUpgradeNotEnoughCards:
        return "messages.card-upgrade-not-enough-cards";
    case Messages::NoGameServer:
        return "messages.no-game-server";
    case Messages::GameServerLost:
        return "messages.game-server-lost";
    case Messages::ChallengeCancelled:
        return "messages.challenge-cancelled";
    case Messages::FriendNotThere:
        return "messages.friend-not-there";
    case Messages::NoLongerFriends:
        return "messages.no-longer-friends";
    case Messages::FriendDidNotCome:
        return "messages.friend-did-not-come";
    case Messages::FriendHasAnotherVersion:
        return "messages.friend-has-another-version";
    case Messages::ServerHasAnotherVersion:
        return "messages.server-has-another-version";
    case Messages::NoSuchPlayer:
        return "messages.no-such-player";
    case Messages::NameNotAllowed:
        return "messages.name-not-allowed";
    case Messages::Copied:
        return "messages.copied";
    case Messages::ComingSoon:
        return "price.coming-soon";
    case Messages::DemoFeatureNotAvailable:
        return "messages.demo-feature-not-available";
    }
    return {};
}

void MessageModel::NewMessage(Messages message) { NewMessage(std::string(Description(message))); }

void MessageModel::NewMessage(std::string newMessage)
{
    Platform::Log::Info("Toast " + newMessage);
    _message.Set(std::move(newMessage));
    _startTime.Set(GameTime());
}

} // namespace ZUB
