#pragma once

#include "platform/pictures/Shelves.h"
#include "platform/pictures/Texels.h"
#include "platform/pictures/Texture.h"

#include <optional>
#include <vector>

namespace Platform
{

// A texture of several layers, all of them there from the start, on which images find places. For the main thread.
class AtlasPage final : public Texture
{
public:
    // Each layer is also kept at half and at quarter size. An image has whole texels there, too, when its size is made
    // of whole units.
    static constexpr int k_levels = 3;
    static constexpr int k_unit = 1 << (k_levels - 1);

    AtlasPage(int side, int layers);
    ~AtlasPage() override;

    struct Spot
    {
        int layer;
        Shelves::Spot place;
        int width;
    };

    // Takes the image, in as many sizes as there are levels, unless no layer from the given one on has room for it.
    std::optional<Spot> Add(std::vector<Texels>& levels, int firstLayer);
    void Remove(const Spot& spot);

    void Bind(int unit) const override;

private:
    // Not yet on the graphics card.
    struct Waiting
    {
        Spot spot;
        std::vector<Texels> levels;
    };

    void Allocate() const;

    std::vector<Shelves> _layers;
    mutable std::vector<Waiting> _waiting;
    mutable unsigned _texture = 0;
};

} // namespace Platform
