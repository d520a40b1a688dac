#include "fighters/Files.h"

#include "fighters/Clips.h"
#include "fighters/Fighters.h"
#include "fighters/Recipes.h"
#include "fighters/Things.h"
#include "platform/base/File.h"

#include <filesystem>

namespace Art
{

using namespace Platform;

namespace
{

bool IsOurs(const std::string& path)
{
    const std::string file = "content/" + path;
    return !std::filesystem::exists(file) || ReadGlb(ReadFile(file), file).generator == "art";
}

} // namespace

void MakeFigureFiles(const std::function<void(const std::string& path, const std::string& file)>& save)
{
    const auto write = [&](const std::string& path, const GltfModel& model) {
        if (IsOurs(path))
            save(path, WriteGlb(model));
    };
    GltfModel usual;
    for (const auto& [name, make] : AllFighters())
    {
        GltfModel model = make();
        write("figures/" + name + ".glb", model);
        if (usual.bones.empty())
            usual = std::move(model);
    }
    for (const auto& [name, model] : MakeThings())
        write("figures/" + name + ".glb", model);

    const Skeleton body(usual.bones);
    const std::vector<Timing> timings = ReadTimings("content/battle");
    const std::vector<NamedClip> clips = MakeClips(timings, body);
    for (const NamedClip& clip : clips)
    {
        GltfModel model;
        model.generator = "art";
        model.bones = usual.bones;
        model.clip = clip.clip;
        write("clips/" + clip.name + ".glb", model);
    }
    for (const auto& [name, recipe] : MakeRecipes(timings, clips, body))
        save("entities/states/" + name + ".json", recipe);
}

} // namespace Art
