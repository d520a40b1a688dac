#include "tools/moves/Sheets.h"
#include "tools/moves/SideView.h"
#include "tools/moves/Studio.h"
#include "tools/moves/Takes.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace
{

constexpr int k_columns = 8;
constexpr int k_moments = 2 * k_columns;

// The steps of a take to show. Most of them are around the blow.
std::vector<int> Moments(const Take& take)
{
    std::vector<int> steps;
    const int before = take.contact > 0 ? k_moments / 2 - 1 : 0;
    for (int i = 0; i < before; i++)
        steps.push_back(std::max(1 + (take.contact - 2) * (i + 1) / before, 1));
    if (take.contact > 0)
        steps.push_back(take.contact + 1); // by then, the victim shows the hit
    // A reaction's first tick is skipped: the victim is still in transition from the idle pose.
    const int start = !steps.empty() ? steps.back() : take.scene.isReaction ? 1 : 0;
    const int rest = k_moments - static_cast<int>(steps.size());
    for (int i = 1; i <= rest; i++)
    {
        const float share = std::pow(static_cast<float>(i) / static_cast<float>(rest), 1.3F);
        steps.push_back(start + std::max(static_cast<int>(share * static_cast<float>(take.steps - start)), i));
    }
    return steps;
}

void ShootTake(const Take& take, Rehearsal& rehearsal, SideView& view, Sheet& sheet)
{
    rehearsal.Begin(take.scene);
    int step = 0;
    int cell = 0;
    for (const int moment : Moments(take))
    {
        for (; step < moment; step++)
            rehearsal.Step();
        const std::string state = cell == 0 ? take.name + " " : "";
        sheet.Put(view.OfBoth(state + NameOfMoment(rehearsal, take)), cell % k_columns, cell / k_columns);
        cell++;
    }
}

} // namespace

void ShowMoves(const Options& options, const std::string& folder)
{
    ForEachMoveSet(options, [&](const std::string&, Rehearsal& rehearsal, const std::vector<Take>& takes) {
        SideView view(rehearsal, options);
        for (const Take& take : takes)
        {
            Sheet sheet(SideView::k_width * options.scale, SideView::k_height * options.scale);
            ShootTake(take, rehearsal, view, sheet);
            const std::string path = folder + "/" + take.name + ".png";
            sheet.Save(path);
            std::printf("%s\n", path.c_str());
        }
    });
}
