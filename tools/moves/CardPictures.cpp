#include "framework/look/Palette.h"
#include "platform/base/File.h"
#include "tools/art/Painting.h"
#include "tools/moves/CardScenes.h"
#include "tools/moves/CardStage.h"
#include "tools/moves/Sheets.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>

using namespace Platform;
namespace Palette = ZUB::Palette;

namespace
{

std::uint8_t AlphaAt(const Pixels& picture, int x, int y)
{
    const bool isInside = x >= 0 && y >= 0 && x < picture.width && y < picture.height;
    return isInside ? picture.rgba[static_cast<std::size_t>(y * picture.width + x) * 4 + 3] : 0;
}

std::uint8_t AlphaAround(const Pixels& picture, int x, int y, int radius)
{
    std::uint8_t alpha = AlphaAt(picture, x, y);
    for (int dy = -radius; dy <= radius && alpha < 255; ++dy)
        for (int dx = -radius; dx <= radius; ++dx)
            if (dx * dx + dy * dy <= radius * radius)
                alpha = std::max(alpha, AlphaAt(picture, x + dx, y + dy));
    return alpha;
}

// The cut-out's silhouette in ink, `width` pixels wider: behind the cut-out, it's an outline on any background.
Pixels InkBehind(const Pixels& cutOut, int width)
{
    const auto part = [](float value) { return static_cast<std::uint8_t>(std::lround(value * 255)); };
    const Color& ink = Palette::ink;
    Pixels line{cutOut.width, cutOut.height, {}};
    for (int y = 0; y < line.height; ++y)
        for (int x = 0; x < line.width; ++x)
            line.rgba.insert(
                line.rgba.end(), {part(ink.r), part(ink.g), part(ink.b), AlphaAround(cutOut, x, y, width)});
    return line;
}

Pixels Paint(const CardScene& scene, int scale)
{
    CardStage stage(scene, scale);
    Art::Painting painting(CardStage::k_width * scale, CardStage::k_height * scale, static_cast<float>(scale));
    painting.Fill(scene.stance.back);
    if (scene.behind)
        scene.behind(painting, stage);
    const Pixels fighter = stage.CutOut();
    painting.Print(InkBehind(fighter, 5 * scale));
    painting.Print(fighter);
    if (scene.before)
        scene.before(painting, stage);
    return painting.Finish();
}

Pixels Known(const std::string& path)
{
    return std::filesystem::exists(path) ? DecodeImage(ReadFile(path), path) : Pixels{};
}

} // namespace

void MakeCardPictures(const Options& options, const std::string& folder)
{
    Sheet changes(CardStage::k_width, CardStage::k_height);
    int count = 0;
    for (const CardScene& scene : CardScenes())
    {
        if (!options.Wants(scene.card))
            continue;
        const std::string path = folder + "/" + std::string(scene.card);
        const Pixels before = Known(path + ".png");
        const Pixels now = Paint(scene, 1);
        WriteFile(path + ".png", EncodePng(now));                  // the small picture, for lists of cards
        WriteFile(path + "Large.png", EncodePng(Paint(scene, 2))); // for a card that is shown alone
        if (now == before)
            continue;
        std::printf("%s has changed\n", path.c_str());
        changes.Put(before, count % 4 * 2, count / 4);
        changes.Put(now, count % 4 * 2 + 1, count / 4);
        ++count;
    }
    if (count > 0)
        changes.Save("build/moves/cards.png");
    std::puts(count > 0 ? "build/moves/cards.png shows them, before and after" : "No card's picture has changed");
}
