#include "views/content/CardViewData.h"

namespace ZUB
{

std::span<const InfoEntry> CardDetailedViewData::GetInfoEntriesList(InfoEntryType type) const
{
    switch (type)
    {
    case InfoEntryType::Special:
        return specialInfoEntries;
    case InfoEntryType::Starter:
        return starterInfoEntries;
    case InfoEntryType::Linker:
        return linkerInfoEntries;
    case InfoEntryType::Finisher:
        return finisherInfoEntries;
    }
    return {};
}

std::vector<InfoEntry> CardDetailedViewData::UpgradableInfoEntries() const
{
    std::vector<InfoEntry> upgradable;
    for (const auto* entries : {&specialInfoEntries, &starterInfoEntries, &linkerInfoEntries, &finisherInfoEntries})
        for (const InfoEntry& entry : *entries)
            if (!entry.IsConstant())
                upgradable.push_back(entry);
    return upgradable;
}

} // namespace ZUB
