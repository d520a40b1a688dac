#pragma once

#include "platform/localization/TimeText.h"

namespace Platform
{
class LocalizedText;
}

namespace ZUB
{

// Sets the text's variables d, h, m and s to the duration's days, hours, minutes and seconds.
void ShowDuration(Platform::LocalizedText& text, Platform::TimeSpan duration);

} // namespace ZUB
