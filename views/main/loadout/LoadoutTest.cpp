#include "views/main/loadout/Loadout.h"

#include "framework/messaging/LoadoutMessages.h"
#include "framework/screens/AddCardToDeckModel.h"
#include "framework/screens/DeckInventoryModel.h"
#include "framework/screens/Screens.h"
#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/ui/Button.h"
#include "platform/ui/ScrollView.h"
#include "services/BackendRecords.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ViewContent.h"
#include "views/framework/TestScreens.h"
#include "views/main/common/Currencies.h"
#include "views/main/common/NavigationBar.h"
#include "views/main/loadout/DeckInventory.h"
#include "views/main/loadout/LoadoutCard.h"
#include "views/main/loadout/LoadoutDeck.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;

// A player who owns nine cards, eight of which are in the deck. The other cards aren't owned.
struct LoadoutTest : TestScreens
{
    LoadoutTest()
    {
        std::string all;
        std::vector<CatalogItem> items;
        std::vector<ItemInstance> inventory;
        for (int i = 0; i < k_cards; ++i)
        {
            const std::string id = Id(i);
            all += (i == 0 ? "\"" : ",\"") + id + "\"";
            items.push_back({.itemClass = "Card", .itemId = id, .customData = R"({"Rarity": "Common"})"});
            if (i < 9)
                inventory.push_back({.itemClass = "Card", .itemId = id, .itemInstanceId = id});
        }
        titleData.LoadTitleData({{"AllCards", "[" + all + "]"}});
        catalog.LoadCatalog(items);
        this->inventory.LoadInventory(inventory);
        SetDeck({"C0", "C1", "C2", "C3", "C4", "C5", "C6", "C7"});

        jobs.RunInPlace();
        RegisterViewContent(assets);
        SceneObject& canvas = scenes.Active().AddObject("Canvas");
        canvas.Add<Canvas>().SetFillsScreen(true);
        Build([&](NodeGroupComposer& composer) {
            const auto scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
                builder.RegisterInstance(std::ref(graph));
                builder.RegisterInstance(std::ref(assets));
                builder.RegisterInstance(
                    AssetLoaderPriorityIntervals{PriorityBands::assetLoaders, PriorityBands::assetRequests});
                RegisterAssetLoaders(builder);
                builder.RegisterInstance(WidgetChannel<NavigationBarInput>(composer));
                builder.RegisterInstance(WidgetChannel<CurrenciesInput>(composer));
            });
            PresentScreens(
                composer, stack.ScreenStack(), {{LoadoutKeys(), ViewTransition::Horizontal, Show<k_loadout>}}, scope,
                canvas);
        });
        Push<DeckInventoryScreen>([&](ScopeBuilder& builder) { Register(builder); });
        Pass(0.5);
    }
    ~LoadoutTest() override
    {
        views.Dispose();
        pushed.clear();
        for (ModelBase* model : std::initializer_list<ModelBase*>{&player, &inventory, &deckInventory, &addCard})
            model->Dispose();
    }

    static constexpr int k_cards = 60; // more cards than are created in one frame
    static std::string Id(int card) { return "C" + std::to_string(card); }
    void SetDeck(std::vector<std::string> cards) { player.LoadBattlerLoadout({}, std::move(cards)); }
    void Register(ScopeBuilder& builder)
    {
        builder.RegisterInstance(std::ref(player)).As<IObservablePlayerData>();
        builder.RegisterInstance(std::ref(titleData)).As<IObservableTitleData>();
        builder.RegisterInstance(std::ref(catalog)).As<IObservableTitleCatalog>();
        builder.RegisterInstance(std::ref(inventory)).As<IObservablePlayerInventory>();
        builder.RegisterInstance(std::ref(deckInventory)).As<IObservableDeckInventoryModel>();
        builder.RegisterInstance(std::ref(addCard)).As<IObservableAddCardToDeckModel>();
    }

    template <typename T>
    T* Find()
    {
        for (const auto& object : scenes.Active().Objects())
            if (T* found = object->FindBelow<T>())
                return found;
        return nullptr;
    }
    LoadoutCardPresenter* Card(int number)
    {
        for (const auto& object : scenes.Active().Objects())
            for (auto* card : object->FindAllBelow<LoadoutCardPresenter>())
                if (card->cardItemId == Id(number))
                    return card;
        return nullptr;
    }
    std::string SlotOf(int number) { return Card(number)->Object().Parent()->Name(); }

    Jobs jobs;
    Assets assets{frames, jobs};
    TitleData titleData;
    TitleCatalog catalog;
    PlayerData player{graph, PriorityBands::rootModels, frames};
    PlayerInventory inventory{graph, PriorityBands::rootModels};
    DeckInventoryModel deckInventory{graph, PriorityBands::rootModels};
    AddCardToDeckModel addCard{graph, PriorityBands::rootModels};
};

TEST_F(LoadoutTest, ARemovedCardFliesToTheListAndBack)
{
    const Ref card = Card(0);
    EXPECT_EQ(SlotOf(8), "Slot 0");
    EXPECT_EQ(SlotOf(9), "Slot 1");

    SetDeck({"", "C1", "C2", "C3", "C4", "C5", "C6", "C7"});
    Pass(0.2);
    EXPECT_TRUE(Card(0)->Object().Find<Canvas>()->OverridesSorting()) << "it flies above all else";
    EXPECT_FALSE(Card(11)->Object().Find<Canvas>()->OverridesSorting()) << "it only makes room";
    Pass(0.5);
    ASSERT_EQ(Card(0), card.Get()) << "it is the same object wherever it lies";
    EXPECT_EQ(SlotOf(0), "Slot 0");
    EXPECT_EQ(SlotOf(8), "Slot 1") << "the others make room";
    EXPECT_EQ(card->Object().AnchoredPosition(), Vector2());

    SetDeck({"C0", "C1", "C2", "C3", "C4", "C5", "C6", "C7"});
    Pass(0.5);
    ASSERT_EQ(Card(0), card.Get());
    EXPECT_EQ(card->Object().Parent(), Find<LoadoutDeckPresenter>()->cardSlots[0].Get());
    EXPECT_EQ(SlotOf(8), "Slot 0");
}

TEST_F(LoadoutTest, AllCardsFollowTheFirstRows)
{
    for (int card = 0; card < k_cards; ++card)
        EXPECT_NE(Card(card), nullptr) << card;
}

TEST_F(LoadoutTest, OnlyOwnedCardsAnswer)
{
    std::vector<std::string> clicked;
    const auto subscription =
        bus.Subscribe<CardClickedMessage>([&](const auto& message) { clicked.push_back(message.cardItemId); });
    for (const int card : {0, 8, 9})
        Card(card)->CardClicked();
    EXPECT_THAT(clicked, testing::ElementsAre("C0", "C8"));
    EXPECT_FALSE(Card(9)->button->IsInteractive());
}

TEST_F(LoadoutTest, AMenuIsSeenWhole)
{
    const auto list = Find<DeckInventoryPresenter>()->scrollView;
    const float top = list->content->AnchoredPosition().y;
    deckInventory.SetSelectedCardItemId("C0");
    Pass(0.5);
    EXPECT_EQ(list->content->AnchoredPosition().y, top) << "there is no room above the list";

    deckInventory.SetSelectedCardItemId("C15");
    Pass(0.5);
    const float moved = list->content->AnchoredPosition().y;
    EXPECT_GT(moved, top);
    EXPECT_LE(moved, list->content->Size().y - list->viewport->Size().y);
    EXPECT_EQ(deckInventory.scrollPosition, list->NormalizedPosition().y);
}

TEST_F(LoadoutTest, ReplacingACardKeepsTheDeckAndThePlaceInTheList)
{
    const Ref deck = Find<LoadoutDeckPresenter>();
    Find<DeckInventoryPresenter>()->scrollView->SetNormalizedPosition(Axis::Vertical, 0.25F);
    Pass(0.2);

    addCard.SetCardItemIdToAdd("C8");
    Push<AddCardToDeckScreen>([&](ScopeBuilder& builder) { Register(builder); });
    Pass(1);
    EXPECT_EQ(Find<DeckInventoryPresenter>(), nullptr);
    EXPECT_EQ(Find<LoadoutDeckPresenter>(), deck.Get());
    EXPECT_EQ(SlotOf(8), "Card");

    Pop();
    Pass(0.1);
    EXPECT_NE(Card(k_cards - 1), nullptr) << "a list that isn't at its top is whole at once";
    Pass(1);
    EXPECT_EQ(Find<LoadoutDeckPresenter>(), deck.Get());
    EXPECT_EQ(deck->cardSlots[0]->LocalRotation(), Quaternion()) << "nothing trembles any more";
    EXPECT_NEAR(Find<DeckInventoryPresenter>()->scrollView->NormalizedPosition().y, 0.25F, 0.01F);
}

} // namespace
} // namespace ZUB
