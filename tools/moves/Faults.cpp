#include "tools/moves/Faults.h"

#include "tools/moves/Inspection.h"
#include "tools/moves/Sheets.h"
#include "tools/moves/SideView.h"
#include "tools/moves/Takes.h"

#include <algorithm>
#include <cstdio>

using namespace Platform;

namespace
{

constexpr float k_seen = 2; // the weight above which a fault is seen at a glance

constexpr int k_columns = 8;
constexpr int k_maxPictures = 64;

Pixels Shoot(const Fault& fault, const Take& take, Rehearsal& rehearsal, SideView& view)
{
    rehearsal.Begin(take.scene);
    for (int step = 0; step < fault.step; step++)
        rehearsal.Step();
    return view.OfOne(fault.battler, fault.state + " " + std::to_string(fault.tick) + "\n" + fault.what);
}

} // namespace

std::vector<Fault> FindFaults(const Options& options)
{
    std::vector<Fault> faults;
    ForEachMoveSet(options, [&](const std::string& moveSet, Rehearsal& rehearsal, const std::vector<Take>& takes) {
        SideView view(rehearsal, options);
        for (const Take& take : takes)
            for (Fault& fault : Inspect(rehearsal, view, take))
            {
                // Many moves end in the same reaction, so only its worst fault of each kind is kept.
                const auto known = std::ranges::find_if(
                    faults, [&](const Fault& other) { return other.state == fault.state && other.what == fault.what; });
                if (known != faults.end() && known->weight >= fault.weight)
                    continue;
                fault.take = take.name;
                fault.moveSet = moveSet;
                if (fault.weight > k_seen)
                    fault.picture = Shoot(fault, take, rehearsal, view);
                (known == faults.end() ? faults.emplace_back() : *known) = std::move(fault);
            }
    });
    std::ranges::sort(faults, std::greater(), &Fault::weight);
    return faults;
}

void ShowFaults(const Options& options, const std::string& folder)
{
    Sheet sheet(SideView::k_width * options.scale, SideView::k_height * options.scale);
    int count = 0;
    for (const Fault& fault : FindFaults(options))
    {
        std::printf(
            "%4.1f  %-22s %3d  %-28s %3.0f cm, %3d ticks, in %s of %s\n", static_cast<double>(fault.weight),
            fault.state.c_str(), fault.tick, fault.what.c_str(), static_cast<double>(fault.size), fault.ticks,
            fault.take.c_str(), fault.moveSet.c_str());
        if (!fault.picture.rgba.empty() && count < k_maxPictures)
        {
            sheet.Put(fault.picture, count % k_columns, count / k_columns);
            count++;
        }
    }
    if (count == 0)
        return;
    sheet.Save(folder + "/faults.png");
    std::printf("%s/faults.png shows the worst\n", folder.c_str());
}
