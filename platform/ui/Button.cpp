#include "platform/ui/Button.h"

namespace Platform
{

std::string ButtonName(std::string_view action)
{
    for (const std::string_view ending : {"ButtonClicked", "Clicked", "Message"})
        if (action.ends_with(ending))
        {
            action.remove_suffix(ending.size());
            break;
        }
    constexpr std::string_view k_open = "Open";
    if (action.starts_with(k_open) && action.size() > k_open.size())
        action.remove_prefix(k_open.size());
    return std::string(action);
}

} // namespace Platform
