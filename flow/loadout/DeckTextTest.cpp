#include "flow/loadout/DeckText.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

const std::vector<std::string> k_deck{"AxeKick", "", "Flurry"};

TEST(DeckText, ComesBackThroughChatPrograms)
{
    const std::string text = DeckText::Write(k_deck);
    EXPECT_TRUE(text.starts_with("# AxeKick\n# \n# Flurry\n# This is your deck list. "));
    std::string windows = "  \r\n";
    for (const char character : text)
        windows += character == '\n' ? std::string("  \r\n") : std::string(1, character);
    for (const std::string& shared : {text, windows + " \r\n"})
        EXPECT_EQ(DeckText::Read(DeckText::FindPayload(shared)), k_deck);
    EXPECT_EQ(DeckText::FindPayload("# only\n\n# comments"), "");
}

TEST(DeckText, RefusesWhatIsNoDeckWithoutRepeatingIt)
{
    EXPECT_EQ(DeckText::Read("bnVsbA=="), std::nullopt) << "null";
    for (const char* payload :
         {"hunter2", "aHVudGVyMg==", "e30=", "eyJEZWNrIjpbbnVsbF19", "eyJEZWNrIjo3fQ==", "====", "/////w=="})
        try
        {
            DeckText::Read(payload);
            ADD_FAILURE() << payload;
        }
        catch (const std::exception& failure)
        {
            EXPECT_EQ(std::string(failure.what()).find("hunter2"), std::string::npos);
        }
}

} // namespace
} // namespace ZUB
