#include "views/content/PackContents.h"

#include "platform/base/File.h"

#include <nlohmann/json.hpp>

#include <map>
#include <stdexcept>

namespace ZUB
{
namespace
{

constexpr const char* k_catalog = "content/backend/catalog.json";

// Reads only the amounts, without validation, because the backend validates this file.
std::map<std::string, int> ReadPacks()
{
    const auto catalog = nlohmann::json::parse(Platform::ReadFile(k_catalog));
    std::map<std::string, int> packs;
    for (const auto& pack : catalog.at("cardPacks"))
        for (const auto& cards : pack.at("cards"))
            packs[pack.at("id")] += cards.at("amount").get<int>();
    for (const auto& pack : catalog.at("currencyPacks"))
        for (const auto& amount : pack.at("gives"))
            packs[pack.at("id")] += amount.get<int>();
    return packs;
}

} // namespace

int PackContents(const std::string& pack)
{
    static const std::map<std::string, int> s_packs = ReadPacks();
    const auto found = s_packs.find(pack);
    if (found == s_packs.end())
        throw std::runtime_error(std::string(k_catalog) + ": there is no pack " + pack);
    return found->second;
}

} // namespace ZUB
