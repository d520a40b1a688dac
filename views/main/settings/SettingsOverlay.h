#pragma once

#include "platform/scene/SceneObject.h"

#include <string_view>

namespace ZUB
{

class Plate;
class ScreenPresenter;

// Adds a panel with a title and a close button. It covers the settings list, but not the fighter above.
Plate& AddSettingsPanel(ScreenPresenter& view, float height, std::string_view title);

} // namespace ZUB
