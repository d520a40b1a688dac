#pragma once

#include "framework/look/Palette.h"
#include "platform/scene/Place.h"
#include "platform/text/TextLayout.h"
#include "platform/ui/Button.h"
#include "views/widgets/Area.h"
#include "views/widgets/Plate.h"

#include <functional>
#include <memory>
#include <string_view>

namespace Platform
{
class FontFamily;
class Image;
class Slider;
class Text;
class TextField;
struct Sprite;
} // namespace Platform

// The visual style of the whole UI: like a printed poster for a fight, in few flat colours (Palette), with thick lines,
// hard shadows and slanted edges. Sizes are for a screen of 1080 x 1920.
namespace ZUB
{

inline constexpr float k_designWidth = 1080;

class LoadingElement;
class RepeatButton;
class SegmentBar;
class UIFilledBar;

namespace Space
{

inline constexpr float tight = 12;
inline constexpr float usual = 24;
inline constexpr float wide = 48;   // also the distance from the edge of the screen
inline constexpr float touch = 144; // minimum height of touch targets

} // namespace Space

// A text style.
struct Type
{
    enum class Face : std::uint8_t
    {
        Display, // slanted, condensed and very bold
        Strong,
        Body
    };
    Face face;
    float size;
    Platform::TextAlign align = Platform::TextAlign::Centre;

    // Texts are centred by default; use Type::body.Left() to align them.
    constexpr Type Left() const { return {face, size, Platform::TextAlign::Start}; }
    constexpr Type Right() const { return {face, size, Platform::TextAlign::End}; }

    static const Type shout; // a word that fills the screen
    static const Type title;
    static const Type heading;
    static const Type label; // on buttons
    static const Type strong;
    static const Type body;
    static const Type small; // the smallest size that is used
};
inline constexpr Type Type::shout{Face::Display, 260};
inline constexpr Type Type::title{Face::Display, 104};
inline constexpr Type Type::heading{Face::Display, 72};
inline constexpr Type Type::label{Face::Display, 76};
inline constexpr Type Type::strong{Face::Strong, 42};
inline constexpr Type Type::body{Face::Body, 42};
inline constexpr Type Type::small{Face::Body, 34};

const std::shared_ptr<const Platform::FontFamily>& FontOf(Type::Face face);

// The colours of a control, chosen by its purpose.
struct Look
{
    Platform::Color fill;
    Platform::Color gleam; // highlight along the upper edge
    Platform::Color lip;   // the side of the key, seen below its face
    Platform::Color ink;

    static const Look primary; // the main action, only one on each screen
    static const Look reward;  // the player gets or spends something
    static const Look quiet;   // everything else
};
inline constexpr Look Look::primary{Palette::chili, Palette::Hex(0xFF8A66), Palette::Hex(0x9E1A12), Palette::bone};
inline constexpr Look Look::reward{Palette::gold, Palette::Hex(0xFFE58A), Palette::Hex(0xB56A05), Palette::ink};
inline constexpr Look Look::quiet{Palette::bone, Palette::Hex(0xFFFFFF), Palette::Hex(0xC29A66), Palette::ink};

namespace Surface
{

extern const Plate::Style bone;   // a panel
extern const Plate::Style quiet;  // a panel in the colour of its area
extern const Plate::Style chili;  // a banner
extern const Plate::Style chosen; // the tab that is open

} // namespace Surface

// Fills the parent with the background of an area: its ground colour, and a lighter corner that fades out in dots.
// Everything else in the parent takes the area's colours.
Platform::Image& AddBackdrop(Platform::SceneObject& parent, const Area& area = Area::settings);
// Fills the parent with a wall, a floor and a spotlight for a fighter whose feet are at the height `floor`.
Platform::SceneObject& AddSpotlight(Platform::SceneObject& parent, const Area& area, float floor);

Plate&
AddPanel(Platform::SceneObject& parent, const Platform::Place& place, const Plate::Style& surface = Surface::bone);

// `entry` is a key in the game's string table. The text has the ink colour of the panel below it.
Platform::Text&
AddText(Platform::SceneObject& parent, const Platform::Place& place, const Type& type, std::string_view entry = {});

// The second overload is for buttons that a layout positions.
Platform::Button& AddButton(
    Platform::SceneObject& parent, const Platform::Place& place, const Look& look, std::string_view entry,
    Platform::Click click = {});
Platform::Button&
AddButton(Platform::SceneObject& parent, const Look& look, std::string_view entry, Platform::Click click = {});
RepeatButton&
AddRepeatButton(Platform::SceneObject& parent, const Platform::Place& place, const Look& look, std::string_view entry);
void SetLook(const Platform::Button& button, const Look& look);
// A button's label, and its face, which moves when pressed: add pictures to the face.
Platform::Text& LabelOf(const Platform::Button& button);
Plate& FaceOf(const Platform::Button& button);

Platform::Slider& AddSlider(Platform::SceneObject& parent, const Platform::Place& place);
// `placeholder` is a key in the game's string table. Its text is shown while the field is empty.
Platform::TextField&
AddField(Platform::SceneObject& parent, const Platform::Place& place, std::string_view placeholder = {});

// Adds a progress bar in a dark, leaning frame.
UIFilledBar& AddBar(Platform::SceneObject& parent, const Platform::Place& place, const Platform::Color& color);
SegmentBar& AddSegments(
    Platform::SceneObject& parent, const Platform::Place& place, const Platform::Color& color, float maxValue,
    float valuePerSegment);

LoadingElement& AddLoading(Platform::SceneObject& parent, const Platform::Place& place);

// Loads a sprite from content/textures synchronously. An empty name gives a plain rectangle. Use this for icons, which
// then stay loaded. Pictures of cards and other items are loaded in the background by views/content.
std::shared_ptr<const Platform::Sprite> SpriteOf(std::string_view name);
Platform::Image& AddPicture(Platform::SceneObject& parent, const Platform::Place& place, std::string_view name = {});

} // namespace ZUB
