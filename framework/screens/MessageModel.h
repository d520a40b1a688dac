#pragma once

#include "framework/screens/TimedModelBase.h"
#include "propagator/SharedValue.h"

#include <optional>
#include <string>
#include <string_view>

namespace ZUB
{

// Messages to the player, shown as toasts: why something isn't possible, or what was done.
enum class Messages
{
    NotEnoughStamina = 0,
    StancesDontMatch = 1,
    CantAddCardToSuper = 2,

    DeckHasEmptySlot = 100,
    StyleHasEmptySlot = 101,

    BattleRewardNotAvailable = 200,
    BattleRewardInsufficientTokens = 201,

    TrainingAlreadyRunning = 300,
    TrainingAccelerationNotEnoughCurrency = 301,
    TrainingNotReady = 302,

    AdsNotAvailableOrFailed = 400,
    AdClosed = 401,

    DailyGiftNotAvailable = 500,

    DeckImported = 600,
    DeckImportFailed = 601,
    CardUpgradeNotEnoughCurrency = 620,
    CardUpgradeNotEnoughCards = 621,

    NoGameServer = 700,
    GameServerLost = 701,
    ChallengeCancelled = 702,
    FriendNotThere = 703,
    NoLongerFriends = 704,
    NoSuchPlayer = 705,
    FriendDidNotCome = 706,
    FriendHasAnotherVersion = 707,
    ServerHasAnotherVersion = 708,

    Copied = 800,
    NameNotAllowed = 801,

    ComingSoon = 900,

    DemoFeatureNotAvailable = 10000,
};

// The message's key in the localization table "Core".
std::string_view Description(Messages message);

class IMessageModel
{
public:
    virtual ~IMessageModel() = default;
    virtual void NewMessage(Messages message) = 0;
};

class IObservableMessageModel
{
public:
    virtual ~IObservableMessageModel() = default;
    // A key in the localization table "Core".
    virtual const SharedValue<std::optional<std::string>>& Message() const = 0;
    virtual const SharedValue<float>& StartTime() const = 0; // game time, in seconds
};

// Holds the last toast. The view decides how long it shows.
class MessageModel final : public TimedModelBase, public IMessageModel, public IObservableMessageModel
{
public:
    using TimedModelBase::TimedModelBase;

    void NewMessage(Messages message) override;
    void NewMessage(std::string newMessage);

    const SharedValue<std::optional<std::string>>& Message() const override { return _message.Value(); }
    const SharedValue<float>& StartTime() const override { return _startTime.Value(); }

private:
    Field<std::optional<std::string>> _message{*this};
    Field<float> _startTime{*this, GameTime()};
};

} // namespace ZUB
