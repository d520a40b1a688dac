#include "platform/drawing/Image.h"
#include "platform/frame/FrameLoop.h"
#include "platform/text/Text.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/SegmentBar.h"
#include "views/widgets/Style.h"
#include "views/widgets/UIFilledBar.h"

#include <cmath>

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

// Simulates a little fight for the bars to show.
class Fight : public Component
{
public:
    Ref<SegmentBar> health;
    Ref<SegmentBar> stamina;
    Ref<UIFilledBar> experience;

protected:
    void OnUpdate() override
    {
        const double time = Frames().GameTime();
        const double blows = std::floor(time);
        health->SetValue(static_cast<float>(3000 - std::fmod(blows * 370 + 500, 3000)));
        stamina->SetValue(static_cast<float>(std::fmod(time * 1.4 + 6.5, 10)));
        experience->SetNormalizedValue(static_cast<float>(0.5 - 0.5 * std::cos(time + 1)));
    }
};

} // namespace

void BuildBars(SceneObject& page)
{
    auto& fight = page.Add<Fight>();
    AddText(page, Top(70).Inset(Space::wide, 0), Type::strong.Left()).SetText("Health, 300 a segment");
    fight.health = AddSegments(page, Top(64).Inset(Space::wide, 0).Down(80), Palette::mint, 3000, 300);

    AddText(page, Top(70).Inset(Space::wide, 0).Down(200), Type::strong.Left()).SetText("Stamina");
    fight.stamina = AddSegments(page, Top(80).Inset(Space::wide + 25, 0).Right(25).Down(280), Palette::gold, 10, 1);
    AddPicture(page, At({0, 1}, 130, 130).Right(20).Down(255), "Bolt");

    Plate& panel = AddPanel(page, Top(300).Inset(Space::wide, 0).Down(430));
    AddText(panel, Top(70).Inset(Space::wide, 0).Down(40), Type::strong.Left()).SetText("Experience");
    fight.experience = AddBar(panel, Top(72).Inset(Space::wide, 0).Down(130), Palette::sky);
}

} // namespace Gallery
