#include "platform/base/File.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <filesystem>
#include <regex>
#include <set>

namespace ZUB
{
namespace
{

using Texts = std::map<std::string, std::string>;

nlohmann::json Read(const std::string& name)
{
    return nlohmann::json::parse(Platform::ReadFile("content/strings/" + name + ".json"));
}

Texts TextsIn(const std::string& language) { return Read(language).at("Core").get<Texts>(); }

// The variables in a text, such as "player.name" in "{player.name}", without their formats.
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
    const auto locales = Read("locales");
    const Texts first = TextsIn(locales.at(0).at("code"));
    for (const auto& locale : locales)
    {
        const std::string name = locale.at("name");
        const Texts texts = TextsIn(locale.at("code"));
        std::string missing; // entries that players would see in English
        for (const auto& [entry, text] : first)
            if (!texts.contains(entry))
                missing += "\n" + entry;
            else
                EXPECT_EQ(VariablesIn(texts.at(entry)), VariablesIn(text)) << entry << " in " << name;
        if (!missing.empty())
            ADD_FAILURE() << name << " still lacks these texts:" << missing;
        for (const auto& [entry, text] : texts)
            EXPECT_TRUE(first.contains(entry)) << entry << " is in " << name << " alone";
    }
}

// Searches the source code, so that texts of screens and messages that no test opens are found, too.
TEST(Languages, HaveEveryTextThatTheGameAsksFor)
{
    const Texts english = TextsIn("en");
    std::set<std::string> tables;
    for (const auto& [entry, text] : english)
        tables.insert(entry.substr(0, entry.find('.')));
    static const std::regex s_key(R"re("([a-z][a-z0-9-]*)\.([a-z0-9.-]+)")re");
    int found = 0;
    for (const char* room :
         {"views", "framework", "flow", "player", "metagame", "app", "content/views", "content/battle"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(room))
        {
            const std::string path = file.path().string();
            if ((!path.ends_with(".cpp") && !path.ends_with(".json")) || path.ends_with("Test.cpp"))
                continue;
            const auto bytes = Platform::ReadFile(path);
            const std::string source(bytes.begin(), bytes.end());
            for (std::sregex_iterator key(source.begin(), source.end(), s_key), end; key != end; ++key)
            {
                const std::string entry = (*key)[1].str() + "." + (*key)[2].str();
                if (!tables.contains((*key)[1]))
                    continue; // a variable, such as "player.name"
                EXPECT_TRUE(english.contains(entry)) << path << " asks for " << entry;
                ++found;
            }
        }
    EXPECT_GT(found, 200);
}

} // namespace
} // namespace ZUB
