#include "tools/moves/Cast.h"

#include "fighters/Fighters.h"
#include "fighters/Things.h"

#include <map>
#include <stdexcept>
#include <string>

using namespace Platform;

namespace
{

GltfModel Make(std::string_view name)
{
    for (const auto& [known, make] : Art::AllFighters())
        if (known == name)
            return make();
    for (auto& [known, thing] : Art::MakeThings())
        if (known == name)
            return std::move(thing);
    throw std::out_of_range("There is no model \"" + std::string(name) + "\".");
}

} // namespace

std::shared_ptr<const FigureModel> ModelOf(std::string_view name)
{
    static std::map<std::string, std::shared_ptr<const FigureModel>, std::less<>> s_models;
    const auto known = s_models.find(name);
    if (known != s_models.end())
        return known->second;
    return s_models[std::string(name)] = FigureModel::FromGlb(WriteGlb(Make(name)), name);
}

void Stand(Figure& figure, const Art::Pose& pose)
{
    const Skeleton& skeleton = figure.GetModel()->skeleton;
    Art::PoseSolver(skeleton).ClipOf(pose)->Sample(skeleton, 0, figure.posture);
    figure.Show();
}

Figure& AddFighter(Studio& studio, std::string_view name, const Art::Pose& pose)
{
    Figure& figure = studio.Add(ModelOf(name));
    Stand(figure, pose);
    return figure;
}
