#pragma once

#include "platform/scene/SceneObject.h"

#include <string_view>

namespace ZUB
{

class Plate;
class ScreenPresenter;

// A panel over the settings' list, which leaves the fighter in sight. It has a title and a way back.
Plate& AddSettingsPanel(ScreenPresenter& view, float height, std::string_view title);

} // namespace ZUB
