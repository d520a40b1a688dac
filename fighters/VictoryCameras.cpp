#include "fighters/VictoryCameras.h"

#include "platform/scene/Geometry.h"

#include <nlohmann/json.hpp>

#include <cmath>
#include <numbers>

namespace Art
{
namespace
{

using Json = nlohmann::ordered_json;
using Platform::Vector3;

struct Shot
{
    std::string_view victory;
    int start = 0; // it lasts until the next one
    Vector3 place; // the winner looks along z
    float aim = 1; // how high above his feet it looks
};

constexpr Shot k_shots[] = {
    {"Win", 1, {0.5F, 0.7F, 5.8F}, 1}, // from below and afar for the leap
    {"Win", 43, {1.05F, 1.1F, 4.8F}, 1.35F},
    {"Win", 83, {-0.9F, 0.8F, 3.9F}, 1.15F}, // the fist
    {"CraneWin", 1, {1.9F, 0.5F, 5.2F}, 1.15F},
    {"CraneWin", 48, {-1.7F, 0.6F, 4.6F}, 1.4F}, // along the arrow
    {"CraneWin", 94, {0.4F, 1.4F, 3.8F}, 1.25F},
    {"TigerWin", 1, {-2.2F, 0.5F, 4.4F}, 0.9F},
    {"TigerWin", 40, {0.6F, 0.4F, 5}, 1},
    {"TigerWin", 62, {0.2F, 0.8F, 5}, 1.1F}, // into the roar
    {"GreatswordWin", 1, {2.2F, 0.5F, 5.4F}, 1.2F},
    {"GreatswordWin", 38, {0.5F, 0.4F, 4.6F}, 1.05F}, // behind the blade
    {"GreatswordWin", 90, {-1.2F, 0.8F, 4.8F}, 1.3F},
    {"DuellistWin", 1, {1.8F, 0.9F, 5}, 1.05F},
    {"DuellistWin", 40, {-0.5F, 1.3F, 3.6F}, 1.3F}, // eye to eye past the blade
    {"DuellistWin", 82, {1, 0.8F, 4.8F}, 1},
};

double Rounded(float value) { return std::round(static_cast<double>(value) * 100) / 100; }

Json Pose(const Shot& shot)
{
    constexpr float k_degrees = 180 / std::numbers::pi_v<float>;
    const auto& [x, y, z] = shot.place;
    return {
        {"position", {Rounded(x), Rounded(y), Rounded(z)}},
        {"degrees",
         {Rounded(std::atan2(y - shot.aim, std::hypot(x, z)) * k_degrees), Rounded(std::atan2(-x, -z) * k_degrees),
          0}}};
}

} // namespace

void AddVictoryCameras(Json& steps, std::string_view performance)
{
    const Shot* const end = std::end(k_shots);
    for (const Shot* shot = k_shots; shot != end; shot++)
    {
        if (shot->victory != performance)
            continue;
        const bool isLast = shot + 1 == end || shot[1].victory != performance;
        steps.push_back(
            {{"class", "VirtualCameraAttachmentStep"},
             {"elementData", "SuperCloseUp"},
             {"elementSuffix", "From" + std::to_string(shot->start)},
             {"intervals", Json::array({{shot->start, isLast ? 0 : shot[1].start - shot->start}})},
             {"parentAndPoseSource", {{"pose", Pose(*shot)}}}});
    }
}

} // namespace Art
