#include "platform/base/File.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <regex>
#include <set>

namespace ZUB
{
namespace
{

using Texts = std::map<std::string, std::string>;

Texts TextsIn(const std::string& language)
{
    const auto bytes = Platform::ReadFile("content/strings/" + language + ".json");
    return nlohmann::json::parse(bytes.begin(), bytes.end()).at("Core").get<Texts>();
}

// "{player.name}" and "{amount}", whatever their format.
std::set<std::string> VariablesIn(const std::string& text)
{
    static const std::regex s_variable(R"(\{([\w.-]+))");
    std::set<std::string> variables;
    for (std::sregex_iterator found(text.begin(), text.end(), s_variable), end; found != end; ++found)
        variables.insert((*found)[1]);
    return variables;
}

TEST(Languages, SayTheSame)
{
    const Texts english = TextsIn("en");
    const Texts german = TextsIn("de");
    for (const auto& [entry, text] : english)
        if (!german.contains(entry))
            ADD_FAILURE() << entry << " is missing in German";
        else
            EXPECT_EQ(VariablesIn(german.at(entry)), VariablesIn(text)) << entry;
    for (const auto& [entry, text] : german)
        EXPECT_TRUE(english.contains(entry)) << entry << " is missing in English";
}

} // namespace
} // namespace ZUB
