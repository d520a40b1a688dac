#include "views/widgets/SafeArea.h"

namespace ZUB
{

using namespace Platform;

void SafeArea::OnUpdate()
{
    const Screen& screen = CurrentScreen();
    if (_lastScreen == screen)
        return;
    _lastScreen = screen;
    if (screen.size.x < 1 || screen.size.y < 1)
        return;
    const Vector2 min{screen.safeArea.min.x / screen.size.x, screen.safeArea.min.y / screen.size.y};
    const Vector2 max{screen.safeArea.max.x / screen.size.x, screen.safeArea.max.y / screen.size.y};
    if (min.x < 0 || min.y < 0 || max.x < 0 || max.y < 0)
        return;
    const auto anchor = [](const Panels& anchored, Vector2 from, Vector2 to) {
        for (const auto& panel : anchored)
            if (panel)
                panel->SetAnchors(from, to);
    };
    anchor(panels, min, max);
    anchor(stretchHorizontalPanels, {0, min.y}, {1, max.y});
    anchor(topPanels, {0, max.y}, {1, 1});
    anchor(bottomPanels, {0, 0}, {1, min.y});
}

} // namespace ZUB
