#include "views/elements/Duration.h"

#include "platform/localization/LocalizedText.h"

namespace ZUB
{

void ShowDuration(Platform::LocalizedText& text, Platform::TimeSpan duration)
{
    const auto seconds = static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(duration).count());
    text.Set("d", seconds / 86400);
    text.Set("h", seconds / 3600 % 24);
    text.Set("m", seconds / 60 % 60);
    text.Set("s", seconds % 60);
    text.Refresh();
}

} // namespace ZUB
