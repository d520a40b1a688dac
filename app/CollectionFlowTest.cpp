#include "app/TestApp.h"
#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/CardSimulationData.h"
#include "battle/content/MoveDamage.h"
#include "battle/runtime/HeadlessBattle.h"
#include "battle/runtime/PlayerInputs.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/ProgressionData.h"
#include "platform/assets/Assets.h"
#include "platform/base/Text.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/reactive/ReactiveProperty.h"
#include "platform/text/Text.h"
#include "services/local/Database.h"
#include "services/local/Schema.h"
#include "services/Sharing.h"
#include "simulation/BattleModel.h"
#include "simulation/GameInputActions.h"
#include "simulation/LevelScaling.h"
#include "views/main/cardinfo/SuperPartners.h"
#include "views/main/common/Currencies.h"

#include <gmock/gmock.h>

#include <set>

namespace ZUB
{
namespace
{

using namespace Platform;
using testing::Contains;
using testing::Not;

// A clipboard that adds carriage returns to copied text, as some Windows programs do.
struct Clipboard final : ISharing
{
    Task<bool> Share(std::string) override { return Task<bool>::FromResult(false); }
    std::string ClipboardText() const override { return text; }
    void SetClipboardText(const std::string& copied) override
    {
        text.clear();
        for (const char c : copied)
            text += c == '\n' ? std::string("\r\n") : std::string(1, c);
        text += "\r\n";
    }
    std::string text;
};

struct CollectionFlowTest : PlayedAppTest
{
    CollectionFlowTest()
    {
        app.registrations = [this](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(clipboard)).As<ISharing>();
        };
        app.Open();
        Press("Reject", 3);
    }
    ~CollectionFlowTest() override { app.Close(); } // before the clipboard is destroyed

    // Sets how many copies of the card and how many coins the player owns, and restarts the app to load them.
    void Give(const std::string& card, int amount, int coins = 1000)
    {
        app.Close();
        {
            Database database(app.folder.File("game") + "/players.db", k_backendSchema);
            Transaction transaction(database);
            database.Run("UPDATE players SET coins = ? WHERE playerId NOT LIKE 'rival%'", coins);
            database.Run("DELETE FROM cards WHERE itemId = ?", card);
            database.Run(
                "INSERT INTO cards (player, itemId, amount) SELECT id, ?, ? FROM players "
                "WHERE playerId NOT LIKE 'rival%'",
                card, amount);
            transaction.Commit();
        }
        app.Open();
        app.Pass(3);
    }

    std::vector<std::string> Deck() const { return *app.Find<IPlayerData>()->GetDeck(); }
    template <typename T>
    std::vector<T*> All()
    {
        std::vector<T*> all;
        for (const auto& object : app.interface.scenes.Active().Objects())
            for (T* found : object->FindAllBelow<T>())
                if (found->IsActive())
                    all.push_back(found);
        return all;
    }
    std::vector<std::string> Texts()
    {
        std::vector<std::string> texts;
        for (const Text* text : All<Text>())
            texts.push_back(text->GetText());
        return texts;
    }

    Clipboard clipboard;
};

TEST_F(CollectionFlowTest, AFullDeckMakesRoomWhereThePlayerTaps)
{
    Give("BackstepShot", 1);
    const auto deck = Deck();
    Press("Loadout");
    Press(R"(UseCardMessage {"cardItemId": "BackstepShot"})");
    EXPECT_EQ(app.Screens(), "HomeScreen DeckInventoryScreen AddCardToDeckScreen");
    Press("BackgroundClickedMessage");
    EXPECT_EQ(app.Screens(), "HomeScreen DeckInventoryScreen");
    EXPECT_EQ(Deck(), deck);

    Press(R"(UseCardMessage {"cardItemId": "BackstepShot"})");
    Press("Card " + deck[2]);
    EXPECT_EQ(app.Screens(), "HomeScreen DeckInventoryScreen");
    auto changed = deck;
    changed[2] = "BackstepShot";
    EXPECT_EQ(Deck(), changed);
}

TEST_F(CollectionFlowTest, WithoutAMoveSetTheDeckIsntMentioned)
{
    auto deck = Deck();
    deck[0] = "";
    app.Find<IPlayerData>()->LoadBattlerLoadout({}, deck);
    app.TakeLog("");
    Press("Fight");
    EXPECT_EQ(app.TakeLog("Toast "), "messages.style-has-empty-slot");
}

TEST_F(CollectionFlowTest, ADeckComesBackThroughAnotherProgram)
{
    const auto deck = Deck();
    Press("Loadout");
    Press("ShareDeckMessage");
    EXPECT_FALSE(clipboard.text.empty());
    app.TakeLog("");
    Press("PasteDeckMessage");
    Press("Accept");
    EXPECT_EQ(Deck(), deck);
    bool wasAsked = false;
    bool wasTold = false;
    for (const auto& entry : app.log.entries)
    {
        wasAsked |= entry.text == "Setting status to Busy";
        wasTold |= entry.text == "Toast messages.deck-imported";
    }
    EXPECT_FALSE(wasAsked) << "nothing has changed";
    EXPECT_TRUE(wasTold);
}

TEST_F(CollectionFlowTest, AnUpgradeTakesExactlyWhatItCosts)
{
    const auto upgrade = [this](int copies, int coins) {
        Give("AxeKick", copies, coins);
        Press(R"(OpenCardInfoMessage {"cardItemId": "AxeKick"})");
        app.TakeLog("");
        Press("Upgrade");
        return app.TakeLog("Toast ");
    };
    EXPECT_EQ(upgrade(1, 4), "messages.card-upgrade-not-enough-cards");
    EXPECT_EQ(upgrade(2, 4), "messages.card-upgrade-not-enough-currency");
    const auto card = LoadBattleContent<CardSimulationData>(*OpenBattleContent(), "AxeKick");
    const int damage = MoveDamage::Of(*card->singleCardState).damage;
    const int more = LevelScaling::CalculateUpgrade(damage, 0);
    EXPECT_THAT(Texts(), testing::AllOf(Contains(Platform::ToText(damage)), Contains("+" + Platform::ToText(more))));
    EXPECT_EQ(upgrade(2, 5), "");
    app.Pass(3);
    EXPECT_EQ(app.Screens(), "HomeScreen DeckInventoryScreen CardInfoScreen") << "the reveal is over";
    EXPECT_THAT(
        Texts(), testing::AllOf(Contains(Platform::ToText(damage + more)), Not(Contains(Platform::ToText(damage)))));
}

TEST_F(CollectionFlowTest, TheLastUpgradeTellsItsGainUntilThatHasArrived)
{
    const auto title = app.Find<ITitleData>();
    int last = 0; // the last level that has an upgrade
    while (title->GetLevelUpRequirement(Rarity::Common, last + 1))
        ++last;
    Give("AxeKick", 100'000, 1'000'000);
    Database(app.folder.File("game") + "/players.db", k_backendSchema).Run("UPDATE cards SET level = ?", last);
    app.Open();
    app.Pass(3);
    Press(R"(OpenCardInfoMessage {"cardItemId": "AxeKick"})");
    const auto countGains = [this] {
        return std::ranges::count_if(Texts(), [](const std::string& text) { return text.starts_with("+"); });
    };
    const auto gains = countGains();
    EXPECT_GT(gains, 0);
    app.Press("Upgrade");
    app.Pass(0.5);
    EXPECT_EQ(countGains(), gains);
    app.Pass(4);
    EXPECT_EQ(countGains(), 0);
}

TEST_F(CollectionFlowTest, WhoLeavesACardWithTheSameTouchDoesNotPayForIt)
{
    Give("AxeKick", 1000);
    Press("Loadout");
    Press(R"(OpenCardInfoMessage {"cardItemId": "AxeKick"})");
    const auto bus = app.game->Root().Resolve<IMessageBusPublisher>();
    bus->Publish(BackMessage());
    bus->Publish(UpgradeCardMessage{"AxeKick", 0});
    app.Pass(1);
    EXPECT_EQ(app.Screens(), "HomeScreen DeckInventoryScreen");
    EXPECT_EQ(app.Find<IPlayerData>()->GetSoftCurrency(), 1000);
}

TEST_F(CollectionFlowTest, XPNeverRunsBackwards)
{
    Give("AxeKick", 1000);
    Press(R"(OpenCardInfoMessage {"cardItemId": "AxeKick"})");
    const auto player = app.Find<IPlayerData>();
    int shown = 0;
    const auto watch = [&](double seconds) {
        for (double passed = 0; passed < seconds; passed += 1.0 / 60)
        {
            app.Pass(0.001);
            const auto bars = All<CurrenciesView>();
            ASSERT_EQ(bars.size(), 1U);
            const int now = player->GetXP() - bars[0]->PendingXP()->Value();
            EXPECT_GE(now, shown);
            shown = std::max(shown, now);
        }
    };
    for (int i = 0; i < 3; ++i)
    {
        app.Press("Upgrade");
        watch(1.2);
        app.Press("BackgroundClickedMessage");
        watch(0.4); // the XP is still flying to its bar
    }
    watch(3);
    EXPECT_EQ(shown, player->GetXP());
    EXPECT_GT(shown, 12);
}

TEST_F(CollectionFlowTest, AMoveSetShowsTheCardsThatItLacks)
{
    const auto cardsOf = [this](const std::string& moveSet) {
        for (const auto& object : app.interface.scenes.Active().Objects())
            for (const auto* group : object->FindAllBelow<CanvasGroup>())
                if (group->Object().Name() == "Move set " + moveSet)
                {
                    std::vector<std::string> names;
                    for (const Text* text : group->Object().FindAllBelow<Text>())
                        if (text->IsActive() && text->GetText().size() > 1)
                            names.push_back(text->GetText());
                    return names;
                }
        return std::vector<std::string>();
    };
    Press("Loadout");
    Press("MoveTab");
    EXPECT_THAT(cardsOf("KickAndArrowSet"), testing::ElementsAre("Kicks and Arrows", "Backstep Shot", "Axe Kick"));
    Give("BackstepShot", 1);
    Press("Loadout");
    Press("MoveTab");
    EXPECT_THAT(cardsOf("KickAndArrowSet"), testing::ElementsAre("Kicks and Arrows"));
}

TEST_F(CollectionFlowTest, CardInfoLeavesTheListWhereItWas)
{
    Press("Loadout");
    Press("360,900-360,700 0.5s");
    const auto place = FindButton("Card PowerSmash");
    ASSERT_TRUE(place);
    Press(R"(OpenCardInfoMessage {"cardItemId": "PowerSmash"})");
    EXPECT_FALSE(FindButton("Card PowerSmash"));
    Press("Back");
    EXPECT_EQ(FindButton("Card PowerSmash"), place);
}

TEST_F(CollectionFlowTest, ACardsPageTellsHowTheFightTakesSupers)
{
    AssetsDatabase database(*app.game->Root().Resolve<Assets>());
    const auto isSuper = [&](const std::string& dragged, const std::string& onto) {
        const BattlerDefinition battler{.basicStateSet = "DefaultSet", .deck = {{dragged}, {onto}}};
        const BattleDefinition definition{{battler, battler}};
        PreloadNow(database, definition, app.frames);
        constexpr BattleInitialSettings k_rich(true, true, 1000, 1000000, -1);
        BattleModel battle(
            std::make_shared<BattleSimulationDatabases>(
                BattleSimulationDatabasesCreator().Create(definition, database)),
            k_rich, std::make_shared<BattleInputs>(2));
        battle.Tick(false);
        return battle.BattleState().inputState.battlers[0].playableInput.Has(
            static_cast<int>(GetSuperInputFromCardIndexes(0, 1)));
    };
    Press("Loadout");
    const auto catalog = app.Find<IObservableTitleCatalog>();
    for (const std::string card : {"AxeKick", "SpinKick"})
    {
        std::set<std::string> onto;    // cards onto which `card` can be dragged, according to its page
        std::set<std::string> dragged; // cards that can be dragged onto `card`
        app.Publish(OpenCardInfoMessage{card});
        app.Pass(1);
        for (const auto* presenter : All<SuperPartnersPresenter>())
            for (const auto& side : presenter->sides)
                for (const auto& partner : side.cards)
                    if (partner->IsActive())
                        (side.text->GetString()->Entry() == "card.after" ? onto : dragged)
                            .insert(partner->Object().Name());
        for (const auto& [other, data] : catalog->Cards())
        {
            EXPECT_EQ(onto.contains(other), other != card && isSuper(card, other)) << card << " onto " << other;
            EXPECT_EQ(dragged.contains(other), other != card && isSuper(other, card)) << other << " onto " << card;
        }
        app.Publish(BackMessage{});
        app.Pass(1);
    }
}

TEST_F(CollectionFlowTest, FriendsWhomOthersAddedAreThereAtTheNextVisit)
{
    const auto friends = [this] {
        Press("Friends");
        const auto count = app.Find<IObservableFriendsSystem>()->Friends()->GetSilently()->size();
        Press("Home");
        return count;
    };
    EXPECT_EQ(friends(), 0);
    Database database(app.folder.File("game") + "/players.db", k_backendSchema);
    database.Run("INSERT INTO friends (player, friend) SELECT a.id, b.id FROM players a, players b "
                 "WHERE a.playerId NOT LIKE 'rival%' AND b.playerId LIKE 'rival%' LIMIT 1");
    EXPECT_EQ(friends(), 1);
    database.Run("DELETE FROM friends");
    EXPECT_EQ(friends(), 0);
}

} // namespace
} // namespace ZUB
