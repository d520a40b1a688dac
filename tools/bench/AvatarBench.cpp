#include "app/Game.h"
#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/IMessageBusPublisher.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "framework/screens/ScreenStackModel.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Bin.h"
#include "platform/base/Log.h"
#include "platform/container/Scope.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pictures/Texture.h"
#include "platform/pixels/Pixels.h"
#include "platform/ui/Interface.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>
#include <unistd.h>

using namespace ZUB;

namespace
{

constexpr double k_frame = 1.0 / 60;

// What this thread works for a frame, in seconds.
double WorkOfFrame(Platform::FrameLoop& frames)
{
    const auto next = std::chrono::steady_clock::now() + std::chrono::duration<double>(k_frame);
    const double before = Bench::WorkedTime();
    frames.Step(k_frame);
    const double work = Bench::WorkedTime() - before;
    std::this_thread::sleep_until(next);
    return work;
}

double LongestOf(int count, Platform::FrameLoop& frames)
{
    double longest = 0;
    for (int i = 0; i < count; ++i)
        longest = std::max(longest, WorkOfFrame(frames));
    return longest;
}

void MeasureEditor(const std::string& folder)
{
    Platform::FrameLoop frames;
    Platform::Interface interface(frames, "Avatar", 720, 1280, GameScenes());
    interface.isDrawn = false;
    const Platform::AudioMixer mixer(frames, Platform::AudioMixer::Output::Pull);
    Game game(frames, {.dataFolder = folder, .seed = 1}, RegisterGameViews);
    while (!FindButton("Reject"))
        WorkOfFrame(frames);
    Platform::Robot robot(frames, interface);
    TeachNames(robot, game);
    robot.Take("Reject");

    const auto publish = [&](auto message) {
        game.Root().Resolve<IMessageBusPublisher>()->Publish(std::move(message));
    };
    publish(OpenAvatarEditorMessage{});
    LongestOf(300, frames); // until all icons have come
    const auto stack = game.Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
    const auto editor = stack->back()->Container()->Resolve<IReadyPlayerMeAvatarCreatorModel>();

    std::vector<double> longest;
    for (const char* hat : {"Horns", "Cap", "Hood", "Band", "Beanie", "CapGold", "HoodDeep", "BandMint", ""})
    {
        publish(UpdateAvatarAssetMessage{AssetType::Headwear, hat});
        longest.push_back(LongestOf(45, frames));
        Bench::Check(editor->GetAvatarProperties().isDraft, "the service has taken the hat");
    }
    std::ranges::sort(longest);
    Bench::Row("another hat: the longest frame, without drawing", longest[longest.size() / 2] * 1e3, "ms", 4);
}

} // namespace

void Bench::Avatars()
{
    Heading("A fighter of one's own");
    const auto formerSink = Platform::Log::SetSink([](const Platform::Log::Entry&) {});
    const std::string folder = "/dev/shm/zub-bench-" + std::to_string(getpid());
    MeasureEditor(folder);
    Platform::Bin::Empty();
    std::filesystem::remove_all(folder);
    Platform::Log::SetSink(formerSink);

    // Workers make a camera's pictures ready: what is left is to send them to the graphics card.
    const Platform::Renderer renderer;
    const Platform::Pixels picture{640, 480, std::vector<std::uint8_t>(std::size_t{4} * 640 * 480, 128)};
    std::vector<std::shared_ptr<Platform::Texture>> pictures(60);
    for (auto& ready : pictures)
        ready = Platform::Texture::FromFrame(picture);
    auto next = pictures.begin();
    const Spread spread = TimeSpread([&] { (*next++)->Prepare(); }, static_cast<int>(pictures.size()));
    Row("a camera's picture of 640 x 480, on the main thread", spread.median / 1e6, "ms", 1);
}
