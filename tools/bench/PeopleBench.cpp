#include "app/GameViews.h"
#include "platform/audio/AudioMixer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Interface.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/Sandbox.h"
#include "tools/screens/SampleGame.h"
#include "views/main/social/FriendsList.h"
#include "views/variables/VariableGroups.h"

#include <algorithm>
#include <chrono>
#include <thread>

using namespace ZUB;

namespace
{

constexpr double k_frame = 1.0 / 60;
constexpr int k_friends = 100;

// Steps at 60 frames a second, while other threads load pictures. Returns the longest frame, in milliseconds.
double Pass(Platform::FrameLoop& frames, int count)
{
    double longest = 0;
    for (int i = 0; i < count; ++i)
    {
        const auto start = std::chrono::steady_clock::now();
        frames.Step(k_frame);
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        longest = std::max(longest, time.count());
        if (Bench::IsTimed())
            std::this_thread::sleep_until(start + std::chrono::duration<double>(k_frame));
    }
    return longest;
}

const FriendItemPresenter* LastRow()
{
    const FriendItemPresenter* last = nullptr;
    for (const auto& root : Platform::Scenes::Current().Active().Objects())
        for (const FriendItemPresenter* row : root->FindAllBelow<FriendItemPresenter>())
            last = row;
    return last;
}

} // namespace

void Bench::People()
{
    Heading("Friends and rankings");
    const Sandbox sandbox;
    RegisterVariableGroups();
    Platform::FrameLoop frames;
    Platform::Interface interface(frames, "People", 720, 1280, GameScenes());
    interface.isDrawn = false;
    const Platform::AudioMixer mixer(frames, Platform::AudioMixer::Output::Pull);
    SampleGame game(frames, GameViews(), "en");
    const auto step = [&] { frames.Step(k_frame); };
    game.Friends().Make(k_friends);
    game.Take("HomeScreen");
    Pass(frames, 120);

    game.Take("FriendsListScreen");
    const double slowest = Pass(frames, 60);
    const auto* const row = LastRow();
    Check(row != nullptr, "the friends are listed");
    Row("100 friends: the slowest frame while the list opens, without drawing", slowest, "ms", 10);
    Pass(frames, 60);
    const double usual = TimeSpread(step, 300).median / 1e6;
    std::vector<double> sorting;
    for (int i = 0; i < Runs(21); ++i)
    {
        game.Friends().Turn();
        sorting.push_back(Pass(frames, 1) - usual);
    }
    std::ranges::nth_element(sorting, sorting.begin() + std::ssize(sorting) / 2);
    Check(LastRow() == row, "no row is rebuilt");
    Row("100 friends: sorting the list again", sorting[sorting.size() / 2], "ms", 1);

    game.Take("LeaderboardScreen");
    interface.isDrawn = true;
    Pass(frames, 90);
    Row("rankings with the fighter, 720 x 1280: a frame", TimeSpread(step, 300).median / 1e6, "ms", 10);
}
