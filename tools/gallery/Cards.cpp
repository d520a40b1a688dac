#include "tools/gallery/Cards.h"

#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

Plate& AddCard(SceneObject& parent, const Place& place, const CardSample& card)
{
    Plate& frame = AddPanel(
        parent, place,
        {.fill = Palette::bone,
         .line = Palette::ink,
         .ink = Palette::ink,
         .lineWidth = 6,
         .shadow = {8, -10},
         .shadowColor = Palette::Hex(0x17101F, 0.6F)});
    AddPicture(frame, Top(322).Inset(14, 0).Down(14), "cards/" + std::string(card.picture));

    Plate& cost = AddPanel(
        frame, At({0, 1}, 84, 84).Left(16).Up(16),
        {.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lineWidth = 6, .lean = k_lean});
    AddText(cost, Fill(), Type::heading, std::to_string(card.cost));
    AddText(frame, Bottom(64).Inset(12, 0).Up(14), {Type::Face::Display, 46}, card.name);

    AddPicture(frame, At({0, 0}, 68, 68).Up(74).Right(62), card.to);
    AddPicture(frame, At({0, 0}, 68, 68).Up(74).Right(4), card.from);
    return frame;
}

} // namespace Gallery
