#include "platform/base/File.h"
#include "platform/frame/FrameLoop.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"
#include "services/local/TestPlayer.h"
#include "services/local/TestSheets.h"
#include "services/shop/LocalShop.h"

#include <gtest/gtest.h>

#include <csignal>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

using namespace ZUB;
using namespace std::chrono_literals;

namespace
{

void FinishBattle(TestPlayer& player, int number)
{
    player.Call("BattleFinished", {{"IdempotencyKey", "battle " + std::to_string(number)}, {"ResultType", "Victory"}});
}

void UpgradeCards(TestPlayer& player, const BackendContent& content)
{
    for (const auto& card : player.Items("Card"))
    {
        const int level = std::stoi(card.customData->at("Level"));
        const int available = *card.remainingUses - std::stoi(card.customData->at("Spent"));
        const auto* step = content.FindLevelStep(card.itemId, level);
        if (available >= step->copies && player.Balance("SC") >= step->coins)
            player.Call(
                "UpgradeCard",
                {{"ItemId", card.itemId}, {"CurrentLevel", level}, {"Amount", step->copies}, {"Cost", step->coins}});
    }
}

// Frees the training slots: while they are full, wins give coins instead.
void CompleteTrainings(TestPlayer& player)
{
    for (const auto& training : player.Items("Training"))
    {
        if (!training.customData->contains("CompletionTime"))
            player.Call("StartTraining", {{"ItemInstanceId", training.itemInstanceId}});
        player.now += 24h * 30; // long enough even if the clock was ahead when the training started
        player.Call("CompleteTraining", {{"ItemInstanceId", training.itemInstanceId}});
    }
}

// Fights battles until the process is killed. Writes a byte to `answers` after each battle that the server confirmed.
[[noreturn]] void Play(const std::string& path, int answers) noexcept
{
    const auto content = LoadBackendContent(k_testEconomy);
    LocalServer server(path, k_testEconomy);
    TestPlayer player(server);
    for (int number = std::stoi(player.ReadOnly("Win")) + 1;; ++number)
    {
        FinishBattle(player, number);
        if (write(answers, "b", 1) != 1)
            _exit(1);
        CompleteTrainings(player);
        UpgradeCards(player, content);
    }
}

// Checks that the player's money and XP match the battles won and the cards' levels. A partly applied change would
// break this.
void ExpectWhole(TestPlayer& player, const BackendContent& content)
{
    int coins = 100 + 20 * std::stoi(player.ReadOnly("Win"));
    int xp = 0;
    for (const auto& card : player.Items("Card"))
    {
        int spent = 0;
        for (int level = 0; level < std::stoi(card.customData->at("Level")); ++level)
        {
            const auto* step = content.FindLevelStep(card.itemId, level);
            spent += step->copies;
            coins -= step->coins;
            xp += step->xp;
        }
        EXPECT_EQ(card.customData->at("Spent"), std::to_string(spent)) << card.itemId;
    }
    EXPECT_EQ(player.Balance("SC"), coins);
    EXPECT_EQ(player.ReadOnly("XP"), std::to_string(xp));
}

const std::string k_drops = "games.halvo.zub.drops1";

// Redeems a paid order, as the game does.
void Redeem(TestPlayer& player, LocalShop& shop, const PaidOrder& order)
{
    const int error = player.ErrorCode(
        [&] { player.Ask(ValidateGooglePlayPurchaseRequest{"XTS", 99, order.receipt, order.signature}); });
    if (error == 0 || error == static_cast<int>(BackendErrorCode::ReceiptAlreadyUsed))
        shop.Confirm(order.id);
}

// One run of the client. All runs use the same files.
struct Buyer
{
    explicit Buyer(const TestFolder& folder)
        : server(folder.File("players.db"), k_testEconomy, folder.File("shop.key")), player(server),
          shop({folder.File("orders.json"), folder.File("shop.key"), k_testEconomy}, sheets, frames)
    {
        shop.Initialize({k_drops}).Forget();
        unfinished = shop.SubscribeToUnfinished([this](const PaidOrder& order) { Redeem(player, shop, order); });
        frames.Step(0.1);
    }

    LocalServer server;
    TestPlayer player;
    Platform::FrameLoop frames;
    TestSheets sheets;
    LocalShop shop;
    Platform::DisposableHandle unfinished;
};

// Buys until the process is killed. Writes a byte to `payments` after each payment.
[[noreturn]] void Buy(const TestFolder& folder, int payments) noexcept
{
    Buyer buyer(folder);
    while (true)
    {
        const auto order = buyer.shop.Buy(k_drops, {}).Result();
        if (write(payments, "p", 1) != 1)
            _exit(1);
        Redeem(buyer.player, buyer.shop, order);
    }
}

} // namespace

TEST(CrashTest, WhatWasPaidIsGivenOnceWheneverTheGameIsKilled)
{
    const TestFolder folder;
    std::mt19937 random(7);
    int drops = 20;
    for (int round = 0; round < 100 && !testing::Test::HasFailure(); ++round)
    {
        int payments[2];
        ASSERT_EQ(pipe(payments), 0);
        const pid_t game = fork();
        if (game == 0)
            Buy(folder, payments[1]);
        close(payments[1]);
        char payment = 0;
        int paid = read(payments[0], &payment, 1) == 1;
        usleep(random() % 2000);
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        while (read(payments[0], &payment, 1) == 1)
            ++paid;
        close(payments[0]);

        const int given = Buyer(folder).player.Balance("HC") - drops;
        EXPECT_TRUE(given == 50 * paid || given == 50 * (paid + 1)) << given << " for " << paid;
        EXPECT_EQ(Platform::ReadFile(folder.File("orders.json")), "{}\n");
        drops += given;
    }
    EXPECT_GE(drops, 20 + 50 * 100);
}

TEST(CrashTest, AKilledGameLosesNothingThatWasAnsweredAndDoesNothingTwice)
{
    const TestFolder folder;
    const auto path = folder.File("players.db");
    const auto content = LoadBackendContent(k_testEconomy);
    std::mt19937 random(7);
    int battles = 0;
    std::string xp;

    for (int round = 0; round < 100 && !testing::Test::HasFailure(); ++round)
    {
        int answers[2];
        ASSERT_EQ(pipe(answers), 0);
        const pid_t game = fork();
        if (game == 0)
            Play(path, answers[1]);
        close(answers[1]);

        // Kills the client at a random moment between its start and its fourth battle.
        char answer = 0;
        for (auto left = random() % 4; left > 0 && read(answers[0], &answer, 1) == 1; --left)
            ++battles;
        usleep(random() % 5000);
        kill(game, SIGKILL);
        int ending = 0;
        waitpid(game, &ending, 0);
        ASSERT_EQ(WTERMSIG(ending), SIGKILL) << "the game ended by itself";
        while (read(answers[0], &answer, 1) == 1)
            ++battles;
        close(answers[0]);

        LocalServer server(path, k_testEconomy);
        TestPlayer player(server);
        ExpectWhole(player, content);
        const int kept = std::stoi(player.ReadOnly("Win"));
        EXPECT_TRUE(kept == battles || kept == battles + 1) << kept << " of " << battles;

        // The client resends the battle that got no answer.
        FinishBattle(player, ++battles);
        EXPECT_EQ(player.ReadOnly("Win"), std::to_string(battles));
        ExpectWhole(player, content);
        xp = player.ReadOnly("XP");
        CompleteTrainings(player);
    }
    EXPECT_GT(battles, 150);
    EXPECT_NE(xp, "0") << "no card was upgraded";
}
