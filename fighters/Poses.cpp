#include "fighters/Poses.h"

#include "fighters/PoseTable.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>
#include <string>

namespace Art
{

const std::vector<std::pair<std::string_view, Pose>>& AllPoses()
{
    static const std::vector<std::pair<std::string_view, Pose>> k_poses = [] {
        std::vector<std::pair<std::string_view, Pose>> poses;
        for (const auto& table :
             {StancePoses(), BodyPoses(), WeaponPoses(), CardPoses(), StruckPoses(), FallPoses(), FreePoses()})
            for (const PoseEntry& entry : table)
            {
                Pose pose;
                const auto base = std::ranges::find(poses, entry.base, &std::pair<std::string_view, Pose>::first);
                if (base != poses.end())
                    pose = base->second;
                entry.change(pose);
                poses.push_back({entry.name, pose});
            }
        return poses;
    }();
    return k_poses;
}

Pose FindPose(std::string_view name)
{
    const bool isMirrored = name.starts_with('~');
    if (isMirrored)
        name.remove_prefix(1);
    for (const auto& [known, pose] : AllPoses())
        if (known == name)
            return isMirrored ? Mirrored(pose) : pose;
    throw std::out_of_range("There is no pose \"" + std::string(name) + "\".");
}

std::vector<std::string_view> Words(std::string_view poses)
{
    std::vector<std::string_view> words;
    for (const auto word : std::views::split(poses, ' '))
        words.emplace_back(word.begin(), word.end());
    return words;
}

} // namespace Art
