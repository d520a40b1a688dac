#pragma once

#include "platform/base/Log.h"

#include <set>
#include <string>

namespace ZUB
{

// Logs, once for each item, that the catalogue lacks something that the player owns.
inline void LogUnknownItem(const std::string& itemId)
{
    static std::set<std::string> s_told;
    if (s_told.insert(itemId).second)
        Platform::Log::Info("The catalogue doesn't list " + itemId);
}

} // namespace ZUB
