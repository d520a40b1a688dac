#include "platform/pictures/Atlas.h"

#include "platform/pictures/AtlasPage.h"
#include "platform/pixels/Pixels.h"

namespace Platform
{
namespace
{

// Allocated at the start, so that the game never stalls to grow the atlas: 84 MB hold some 60 card pictures and 3000
// glyphs.
constexpr int k_sharedSide = 2048;
constexpr int k_sharedLayers = 4;
constexpr int k_furtherSide = 1024;

} // namespace

Atlas& Atlas::Shared()
{
    static Atlas& atlas = *new Atlas; // outlives every sprite
    return atlas;
}

Atlas::Atlas() : _shared(std::make_shared<AtlasPage>(k_sharedSide, k_sharedLayers)), _texture(_shared)
{
    _whitePatch = Add({4, 4, std::vector<std::uint8_t>(4 * 4 * 4, 255)});
    _white = *_whitePatch;
    _white.rect.min = _white.rect.max = _white.rect.Centre(); // a point, so that filtering can't reach the edges
}

std::shared_ptr<const Sprite> Atlas::Add(SpriteDraft draft, int firstLayer)
{
    if (draft._levels.empty())
        return std::make_shared<const Sprite>(std::move(draft._sprite));

    std::shared_ptr<AtlasPage> page = _shared;
    auto spot = page->Add(draft._levels, firstLayer);
    std::erase_if(_further, [](const auto& further) { return further.expired(); });
    for (auto further = _further.begin(); !spot && further != _further.end(); ++further)
    {
        page = further->lock();
        spot = page->Add(draft._levels, 0);
    }
    if (!spot)
    {
        page = std::make_shared<AtlasPage>(k_furtherSide, 1);
        _further.push_back(page);
        spot = page->Add(draft._levels, 0);
    }

    const Vector2 corner{static_cast<float>(spot->place.x), static_cast<float>(spot->place.y)};
    draft._sprite.texture = page;
    draft._sprite.rect = {draft._sprite.rect.min + corner, draft._sprite.rect.max + corner};
    draft._sprite.layer = static_cast<float>(spot->layer);
    return {new Sprite(std::move(draft._sprite)), [page, spot = *spot](const Sprite* sprite) {
                page->Remove(spot);
                delete sprite;
            }};
}

} // namespace Platform
