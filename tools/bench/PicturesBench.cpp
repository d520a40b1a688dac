#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/WaitFor.h"
#include "platform/drawing/Renderer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pictures/PictureAssets.h"
#include "platform/pictures/Sprite.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <algorithm>
#include <chrono>
#include <thread>
#include <vector>

using namespace Platform;

namespace
{

constexpr int k_pictures = 16;

struct Loading
{
    double longestFrame = 0; // seconds
    double whole = 0;        // seconds
};

// Measures the time from the request until all pictures are loaded. Nothing is drawn meanwhile, so that only the
// loading counts.
Loading Load(Assets& assets, const AssetFolder& folder, FrameLoop& frames)
{
    using Clock = std::chrono::steady_clock;
    const auto secondsSince = [](Clock::time_point time) {
        return std::chrono::duration<double>(Clock::now() - time).count();
    };
    Loading loading;
    const auto begin = Clock::now();
    std::vector<AssetRequest<Sprite>> requests;
    for (const auto& [id, path] : folder.Files())
        if (requests.size() < k_pictures)
            requests.push_back(assets.Load<Sprite>(id));
    loading.longestFrame = secondsSince(begin);
    const auto areThere = [&] {
        return std::ranges::all_of(requests, [](const auto& request) { return request.Asset() != nullptr; });
    };
    WaitFor("the pictures", areThere, [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        const auto frame = Clock::now();
        frames.Step(1.0 / 60);
        loading.longestFrame = std::max(loading.longestFrame, secondsSince(frame));
    });
    loading.whole = secondsSince(begin);
    return loading;
}

} // namespace

void Bench::Pictures()
{
    Heading("16 new pictures of cards, which come while the game goes on");
    const auto folder =
        std::make_shared<AssetFolder>("content/textures/cards", std::initializer_list<std::string_view>{".png"});
    Check(folder->Files().size() >= k_pictures, "there are so many pictures");
    Renderer renderer;
    FrameLoop frames;
    Platform::Jobs jobs;
    Assets assets(frames, jobs);
    RegisterPictures(assets, folder);
    Load(assets, *folder, frames); // a warm-up, which lets the atlas allocate its memory

    std::vector<Loading> runs(static_cast<std::size_t>(Runs(11)));
    std::ranges::generate(runs, [&] { return Load(assets, *folder, frames); });
    std::ranges::sort(runs, {}, &Loading::longestFrame);
    const Loading& usual = runs[runs.size() / 2];
    Row("the longest frame, beside its drawing", usual.longestFrame * 1e3, "ms", 4);
    Row("until all are there", usual.whole * 1e3, "ms");
}
