#include "metagame/TitleCatalog.h"

#include "metagame/ProgressionData.h"
#include "platform/base/JsonReader.h"
#include "services/BackendRecords.h"

#include <gtest/gtest.h>

using namespace ZUB;

TEST(TitleCatalogTest, SortsWhatCanBeOwned)
{
    TitleCatalog catalog;
    catalog.LoadCatalog({
        {.itemClass = "Card", .itemId = "Kick", .customData = R"({"Rarity": "Epic"})"},
        {.itemClass = "Card", .itemId = "Hit", .customData = "{}"},
        {.itemClass = "Card", .itemId = "Throw", .customData = R"({"Rarity": 1})"},
        {.itemClass = "Card", .itemId = "Kick", .customData = "{}"},
        {.itemClass = "BasicStateSet", .itemId = "DefaultSet"},
        {.itemClass = "BasicStateSet", .itemId = "KickSet", .customData = R"({"Requirements": ["Kick"]})"},
        {.itemClass = "Trainer", .itemId = "Beka", .displayName = "Beka", .customData = "{}"},
        {.itemClass = "Pack", .itemId = "Offer", .bundle = {{{{"HC", 100}}, {"Kick", "Kick"}}}},
    });
    EXPECT_EQ(catalog.Cards()["Kick"].rarity, Rarity::Epic) << "the first definition counts";
    EXPECT_EQ(catalog.Cards()["Hit"].rarity, Rarity::Common);
    EXPECT_EQ(catalog.Cards()["Throw"].rarity, Rarity::Rare);
    EXPECT_EQ(catalog.Cards().begin()->first, "Kick") << "in the catalogue's order";
    EXPECT_EQ(catalog.BasicStateSets()["DefaultSet"].requirements.size(), 0);
    EXPECT_EQ(catalog.BasicStateSets()["KickSet"].requirements, std::vector<std::string>{"Kick"});
    EXPECT_EQ(catalog.Trainers()["Beka"].name, "Beka");
    EXPECT_EQ(catalog.Bundles()["Offer"].items, (std::vector<Reward>{{"HC", 100}, {"Kick", 1}, {"Kick", 1}}));
    EXPECT_THROW(catalog.Cards()["DefaultSet"], std::out_of_range);

    const auto& trainer = catalog.Trainers()["Beka"];
    catalog.LoadCatalog({});
    EXPECT_TRUE(catalog.Cards().IsEmpty());
    EXPECT_EQ(trainer.name, "Beka") << "a screen may still show it";
}

TEST(TitleCatalogTest, ItemsThatCantBeReadAreErrors)
{
    const std::vector<CatalogItem> cases[] = {
        {{.itemClass = "Card", .itemId = "Kick", .customData = "Epic"}},
        {{.itemClass = "Card", .itemId = "Kick", .customData = R"({"Rarity": 3})"}},
        {{.itemClass = "Card", .itemId = "Kick"}},
        {{.itemClass = "Trainer", .itemId = "Beka"}},
        {{.itemId = "Offer", .bundle = {{}}}, {.itemId = "Offer", .bundle = {{}}}},
    };
    for (const auto& items : cases)
        EXPECT_THROW(TitleCatalog().LoadCatalog(items), std::runtime_error) << items[0].customData.value_or("");
}

TEST(TitleCatalogTest, TheRangesOfATrainingAddUp)
{
    const CatalogTraining training{
        "", 0, {{"Common", {2, 0, 1}}, {"Common", {3, 0, 1}}, {"Rare", {11, 9, 2}}, {"Epic", {1, 1, 0}}}};
    EXPECT_EQ(training.Contents(), (std::vector<Reward>{{"Common", 3}, {"Rare", 2}, {"Epic", -5}}));
    EXPECT_EQ((RandomRange{-7, 0, 2}.Min()), -3);
}
