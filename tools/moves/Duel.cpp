#include "fighters/Poses.h"
#include "framework/look/Palette.h"
#include "platform/base/File.h"
#include "platform/stage/SkinRenderer.h"
#include "tools/moves/CardShapes.h"
#include "tools/moves/Cast.h"
#include "tools/moves/Sheets.h"

#include <cstdio>

using namespace Platform;

// Renders the two fighters of the game's key art.
void MakeDuel(const std::string& path)
{
    constexpr int k_width = 1000;
    constexpr int k_height = 720;
    Studio studio(k_width, k_height);
    Figure& ember = AddFighter(studio, "Ember", Art::FindPose("~Lunge"));
    ember.Object().SetLocalPosition({-0.4F, 0, 0.95F});
    ember.Object().SetLocalRotation(Quaternion::FromDegrees({0, 180, 0}));
    Figure& heron = AddFighter(studio, "Heron", Art::FindPose("~AxeUp"));
    heron.Object().SetLocalPosition({0, 0, -0.75F});
    for (Figure* figure : {&ember, &heron})
        figure->Renderer().SetShadow(false);
    studio.Look({-3.4F, 1, 0.1F}, {0, 0.92F, 0.1F}, 39); // the camera is on the side of the light

    Art::Painting painting(k_width, k_height);
    const Vector2 fist = studio.ToPicture(ember.Attachment("LeftPalm").ToWorld().origin);
    CardShapes::PrintBlow(painting, fist, 170, 9, ZUB::Palette::gold);
    painting.Print(studio.CutOut());
    WriteFile(path, EncodePng(painting.Finish()));
    std::printf("%s\n", path.c_str());
}
