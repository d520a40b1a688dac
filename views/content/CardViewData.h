#pragma once

#include "platform/base/Color.h"
#include "views/content/InfoEntry.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Platform
{
class LocalizedString;
struct Sprite;
} // namespace Platform

// View data of cards, by the card's id. Views use a default-constructed object for cards without a record.
namespace ZUB
{

struct StanceViewData
{
    std::string displayName;
    std::shared_ptr<const Platform::Sprite> symbol;
    Platform::Color color{0, 0, 0, 0};
    Platform::Color colorGradient{0, 0, 0, 0};
    Platform::Color innerColor{0, 0, 0, 0};
    Platform::Color innerColorGradient{0, 0, 0, 0};
    Platform::Color raysColor{0, 0, 0, 0};
};

// View data of a rarity, by the rarity's name.
struct RarityViewData
{
    // The shape of the border around cards of this rarity.
    enum class Border
    {
        Sheet,
        Studs,
        Flames
    };

    std::shared_ptr<Platform::LocalizedString> displayName;
    Platform::Color backgroundColor{0, 0, 0, 0};
    Platform::Color gradientColor{0, 0, 0, 0};
    Border border = Border::Sheet;
    int displayCardLevelOffset = 1;

    // The level that players see.
    int GetDisplayCardLevel(int level) const { return level + displayCardLevelOffset; }
};

struct CardBasicViewData
{
    std::shared_ptr<Platform::LocalizedString> displayName;
    int cost = 0;
    std::shared_ptr<const Platform::Sprite> texture;
    std::shared_ptr<const StanceViewData> initialStance;
    std::shared_ptr<const StanceViewData> finalStance;
};

struct CardMetagameViewData : CardBasicViewData
{
    std::shared_ptr<const RarityViewData> rarityViewData; // never null in loaded data

    int GetDisplayCardLevel(int level) const { return rarityViewData->GetDisplayCardLevel(level); }
};

struct CardDetailedViewData : CardBasicViewData
{
    enum class InfoEntryType
    {
        Special,
        Starter,
        Linker,
        Finisher
    };

    std::shared_ptr<const Platform::Sprite> largeImage;
    std::vector<InfoEntry> specialInfoEntries;
    std::vector<InfoEntry> starterInfoEntries;
    std::vector<InfoEntry> linkerInfoEntries;
    std::vector<InfoEntry> finisherInfoEntries;

    std::span<const InfoEntry> GetInfoEntriesList(InfoEntryType type) const;
    // From all four lists, the entries with a value that grows with the card's level.
    std::vector<InfoEntry> UpgradableInfoEntries() const;
};

} // namespace ZUB
