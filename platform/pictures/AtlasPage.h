#pragma once

#include "platform/pictures/Shelves.h"
#include "platform/pictures/Texels.h"
#include "platform/pictures/Texture.h"

#include <optional>
#include <vector>

namespace Platform
{

// An array texture into which images are packed. All its layers are allocated at once. For the main thread.
class AtlasPage final : public Texture
{
public:
    // Mip levels: full, half and quarter size. An image whose sides are multiples of k_unit has whole texels in all
    // three levels.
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

    // Stores an image, given as its mip levels, in the first layer that has room, starting at firstLayer. If none has,
    // returns nothing and leaves the levels untouched.
    std::optional<Spot> Add(std::vector<Texels>& levels, int firstLayer);
    void Remove(const Spot& spot);

    void Bind(int unit) const override;

private:
    // An image that has yet to be uploaded.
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
