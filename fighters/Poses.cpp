#include "fighters/Poses.h"

#include "fighters/PoseTable.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>
#include <string>

namespace Art
{

namespace
{

using NamedPoses = std::vector<std::pair<std::string_view, Pose>>;

const Pose* Find(const NamedPoses& poses, std::string_view name)
{
    const auto found = std::ranges::find(poses, name, &NamedPoses::value_type::first);
    return found == poses.end() ? nullptr : &found->second;
}

} // namespace

const NamedPoses& AllPoses()
{
    static const NamedPoses k_poses = [] {
        NamedPoses poses;
        for (const auto& table :
             {StancePoses(), BodyPoses(), WeaponPoses(), CardPoses(), StruckPoses(), FallPoses(), FreePoses()})
            for (const PoseEntry& entry : table)
            {
                const Pose* base = Find(poses, entry.base);
                if (!base && !entry.base.empty())
                    throw std::logic_error(
                        "The pose \"" + std::string(entry.name) + "\" has to come after its base, \"" +
                        std::string(entry.base) + "\".");
                Pose pose = base ? *base : Pose();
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
    if (const Pose* pose = Find(AllPoses(), name))
        return isMirrored ? Mirrored(*pose) : *pose;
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
