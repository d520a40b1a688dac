#pragma once

#include "platform/localization/TimeText.h"

namespace Platform
{
class LocalizedText;
}

namespace ZUB
{

// Sets the variables d, h, m and s of the text: the days, and what is left of each part.
void ShowDuration(Platform::LocalizedText& text, Platform::TimeSpan duration);

} // namespace ZUB
