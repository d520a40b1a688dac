// After a refused change, the client stops saving. So the backend must accept whatever the app lets a player do.
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/ProgressionData.h"
#include "metagame/TestGame.h"
#include "platform/base/Random.h"
#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace ZUB;
using namespace std::chrono;
using Json = nlohmann::ordered_json;

namespace
{

const std::string k_trainer = "TrainerBeka";

bool IsToday(TestGame& game, DateTime time) { return floor<days>(time) == floor<days>(game.frames.UtcNow()); }

int AdsWatchedToday(TestGame& game)
{
    const auto player = game.scope->Resolve<IObservablePlayerData>();
    return IsToday(game, player->LastWatchedAdTime()->GetSilently()) ? player->AdsWatchedInSamePeriod()->GetSilently()
                                                                     : 0;
}

// Everything that is saved about a player.
std::string Describe(TestGame& game)
{
    const auto seconds = [](DateTime time) { return floor<std::chrono::seconds>(time).time_since_epoch().count(); };
    const IPlayerData& player = *game.player;
    const auto full = player.GetDailyTrainingFullRechargeTime();
    Json all{
        {"name", player.GetDisplayName()},
        {"avatar", player.GetReadyPlayerMeUrl().value_or("")},
        {"coins", player.GetSoftCurrency()},
        {"drops", player.GetHardCurrency()},
        {"xp", player.GetXP()},
        {"trophies", player.GetTrophies()},
        {"moveSet", player.GetBasicStateSet().value_or("")},
        {"deck", *player.GetDeck()},
        {"tokens", player.GetDailyTrainingProgress()},
        {"tokensFull", full > game.frames.UtcNow() ? seconds(full) : 0},
        {"gift", seconds(player.GetLastDailyGiftClaimTime())},
        {"ads", AdsWatchedToday(game)},
        {"trainers", game.inventory->GetTrainerAmount(k_trainer)}};
    for (const auto& [id, definition] : game.scope->Resolve<ITitleCatalog>()->Cards())
        if (const auto card = game.inventory->GetCardData(id))
            all["cards"][id] = {card->level, card->amount, card->spent};
    std::map<int, Json> trainings;
    for (const auto& id : game.inventory->GetTrainings())
    {
        const auto training = game.inventory->GetTrainingData(id).value();
        const auto end = training.completionTime ? seconds(*training.completionTime) : 0;
        trainings[training.slot] = {id, training.itemId, end, training.trainerId ? *training.trainerId : "nobody"};
    }
    for (const auto& [slot, training] : trainings)
        all["trainings"].push_back(training);
    return all.dump(1);
}

class HonestPlayer
{
public:
    HonestPlayer(TestGame& game, Platform::Random& random) : _game(game), _random(random) {}

    void DoSomething()
    {
        // The client has to retry whichever request is hit by one of these faults.
        switch (_random.Range(0, 20))
        {
        case 0:
            _game.connection.Refuse({BackendErrorCode::NoConnection, "offline"}, 2);
            break;
        case 1:
            _game.connection.LoseAnswers();
            break;
        case 2:
            _game.connection.Ignore();
            break;
        }
        constexpr void (HonestPlayer::* k_doings[])() = {
            &HonestPlayer::Fight,   &HonestPlayer::Fight,    &HonestPlayer::Train,    &HonestPlayer::Train,
            &HonestPlayer::Upgrade, &HonestPlayer::ClaimAll, &HonestPlayer::ChangeUp, &HonestPlayer::Buy};
        (this->*k_doings[_random.Range(0, std::size(k_doings))])();
    }

    void WaitUntilSaved() { _game.Await(_game.api->WaitUntilSaved({})); }

private:
    void Fight()
    {
        const auto result = static_cast<BattleResult::ResultTypes>(_random.Range(0, 3));
        _game.Await(_game.api->BattleFinished(result, 0, _random.Range(0, 601)));
    }

    void Train()
    {
        WaitUntilSaved();
        const auto all = _game.inventory->GetTrainings();
        if (all.empty())
            return;
        const auto& id = all[_random.Range(0, all.size())];
        const auto end = _game.inventory->GetTrainingData(id)->completionTime;
        const int trainers = _random.Range(0, _game.inventory->GetTrainerAmount(k_trainer) + 1);
        const auto trainer = trainers > 0 ? std::optional(k_trainer) : std::nullopt;

        const int price = PriceOf(id);
        if (IsOver(id) || (_random.Range(0, 4) == 0 && price <= _game.player->GetHardCurrency()))
            Complete(id, price, end ? std::nullopt : trainer, end ? 0 : trainers);
        else if (!end && std::ranges::none_of(all, [&](const auto& other) { return IsRunning(other); }))
            _game.Await(_game.api->StartTraining(id, trainer, trainers));
        else if (end && AdsWatchedToday(_game) < 3)
            _game.Await(_game.api->AccelerateTraining(id));
    }

    void Complete(const std::string& id, int price, std::optional<std::string> trainer, int trainers)
    {
        const auto result = _game.Await(_game.api->CompleteTraining(id, price, trainer, trainers));
        EXPECT_GT(result.ToRewards().size(), 0);
    }

    bool IsRunning(const std::string& training) const
    {
        return _game.inventory->GetTrainingData(training)->completionTime > _game.frames.UtcNow();
    }
    bool IsOver(const std::string& training) const
    {
        const auto end = _game.inventory->GetTrainingData(training)->completionTime;
        return end && *end < _game.frames.UtcNow();
    }

    // The price of completing the training now, as the button shows it.
    int PriceOf(const std::string& id) const
    {
        const auto training = _game.inventory->GetTrainingData(id).value();
        const auto& type = _game.scope->Resolve<ITitleCatalog>()->Trainings()[training.itemId];
        const auto left = training.completionTime ? ceil<seconds>(*training.completionTime - _game.frames.UtcNow())
                                                  : seconds(type.durationInSeconds);
        const auto secondsPerDrop = _game.scope->Resolve<ITitleData>()->AccelerationSecondsPerHC();
        return std::max(0, static_cast<int>(std::ceil(static_cast<float>(left.count()) / secondsPerDrop)));
    }

    void Upgrade()
    {
        for (const auto& [id, definition] : _game.scope->Resolve<ITitleCatalog>()->Cards())
        {
            const auto card = _game.inventory->GetCardData(id).value_or(OwnedCard());
            const auto step = _game.scope->Resolve<ITitleData>()->GetLevelUpRequirement(definition.rarity, card.level);
            if (step && card.AvailableAmount() >= step->amount && _game.player->GetSoftCurrency() >= step->cost)
                _game.Await(_game.api->UpgradeCard(id, card.level));
        }
    }

    void ClaimAll()
    {
        if (!IsToday(_game, _game.player->GetLastDailyGiftClaimTime()))
            _game.Await(_game.api->ClaimDailyGift());
        if (_game.player->GetDailyTrainingFullRechargeTime() <= _game.frames.UtcNow() + 24h &&
            _game.player->GetDailyTrainingProgress() >= 1000)
            _game.Await(_game.api->CompleteDailyTraining());
        if (!_game.player->GetDiscordCampaignClaimed())
            _game.Await(_game.api->ClaimDiscordCampaignRewards());
    }

    void ChangeUp()
    {
        auto deck = *_game.player->GetDeck();
        std::swap(deck[0], deck[_random.Range(0, 8)]);
        _game.Await(_game.api->SetDeck(deck));
        _game.Await(_game.api->SetBasicStateSet(_random.Range(0, 2) ? "DefaultSet" : "MixedStarterSet"));
        _game.Await(_game.api->ChangeName("Player " + std::to_string(_random.Range(0, 10))));
        _game.Await(_game.api->SetBattlerViewData("https://avatars/a.glb"));
    }

    void Buy()
    {
        WaitUntilSaved();
        if (_game.player->GetHardCurrency() >= 20)
            _game.Await(_game.api->PurchaseItem("Coins", "CoinsPack", "HC", 20));
    }

    TestGame& _game;
    Platform::Random& _random;
};

} // namespace

TEST(HonestPlayerTest, IsNeverRefusedAndFindsEverythingAgain)
{
    const TestFolder folder;
    Platform::Random random(7);
    std::string former;
    for (DateTime now = sys_days(January / 1 / 2026); now < sys_days(February / 1 / 2026) && !HasFailure();)
    {
        TestGame game(folder.File("players.db"), now);
        EXPECT_EQ(Describe(game), former.empty() ? Describe(game) : former);

        HonestPlayer player(game, random);
        for (int i = 0; i < 20; ++i)
        {
            player.DoSomething();
            ASSERT_NE(game.Status(), ApiStatus::Error) << game.log.Texts(Platform::Log::Level::Error).back();
            game.frames.SetUtcNow(game.frames.UtcNow() + milliseconds(random.Range(0, 600'000)));
        }
        player.WaitUntilSaved();
        now = game.frames.UtcNow() + hours(random.Range(1, 12));
        game.frames.SetUtcNow(now);
        former = Describe(game);
    }
}
