#include "fighters/VictoryCameras.h"

#include <nlohmann/json.hpp>

namespace Art
{
namespace
{

using Json = nlohmann::ordered_json;

struct Shot
{
    std::string_view victory;
    int start = 0;          // the tick at which the shot starts; it lasts until the next shot
    Platform::Vector2 from; // camera angles in degrees, as in Portrait::from
    bool isWhole = true;
    bool showsHeld = false;
};

constexpr Shot k_shots[] = {
    {"Win", 1, {-3, 5}}, // from below and afar for the leap
    {"Win", 43, {-3, 12}},
    {"Win", 83, {-5, -13}, false}, // a close-up of the fist
    {"CraneWin", 1, {-7, -38}},
    {"CraneWin", 48, {-9, -20}}, // a view along the arrow
    {"CraneWin", 94, {2, 6}, false},
    {"TigerWin", 1, {-5, -27}},
    {"TigerWin", 40, {-7, 7}},
    {"TigerWin", 62, {-10, 42}, false}, // a close-up of the roar
    {"GreatswordWin", 1, {-7, 22}},
    {"GreatswordWin", 38, {-6, 30}}, // seen past the sword's pommel
    {"GreatswordWin", 90, {-6, 8}, false},
    {"DuellistWin", 1, {-2, 20}},
    {"DuellistWin", 48, {-4, 28}, false}, // a close-up of the face, seen past the blade
    {"DuellistWin", 82, {-2, 12}},
};

} // namespace

void AddVictoryCameras(Json& steps, const NamedClip& clip, const Platform::Skeleton& body, const Held& held)
{
    // The winner may cover the bottom of the screen, because the player's cards are hidden by then. Broad fighters need
    // more room than the reference body.
    constexpr Platform::PictureRoom k_room{.side = 0.8F, .top = 0.64F, .bottom = 0.78F, .height = 0.3F};
    constexpr float k_leeway = 10;
    constexpr int k_end = 118; // the tick at which the score screen appears
    const Shot* const end = std::end(k_shots);
    for (const Shot* shot = k_shots; shot != end; shot++)
    {
        if (shot->victory != clip.name)
            continue;
        const bool isLast = shot + 1 == end || shot[1].victory != clip.name;
        const int until = isLast ? k_end : shot[1].start;
        AddPortrait(
            steps,
            {shot->start, until - shot->start, shot->isWhole, shot->from, k_leeway, k_room, isLast, shot->showsHeld},
            clip, body, held);
    }
}

} // namespace Art
