#pragma once

#include "platform/drawing/Graphic.h"
#include "views/content/CardViewData.h"

#include <array>

namespace ZUB
{

// Shows a card's initial and final stance: a band whose halves have the stances' colours, with a patch at each end for
// the stance's symbol.
class StanceBand : public Platform::Graphic
{
public:
    static constexpr float k_patch = 76; // size of a patch, on a card that is 300 wide

    void SetInitial(const StanceViewData& stance) { Set(0, stance); }
    void SetFinal(const StanceViewData& stance) { Set(1, stance); }

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;

private:
    struct Inks
    {
        Platform::Color band;
        Platform::Color bandShade;
        Platform::Color patch;
        Platform::Color patchShade;
        Platform::Color arrows;

        friend bool operator==(const Inks&, const Inks&) = default;
    };

    void Set(std::size_t end, const StanceViewData& stance);

    std::array<Inks, 2> _inks;
};

} // namespace ZUB
