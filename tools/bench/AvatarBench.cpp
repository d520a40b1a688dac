#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "platform/pictures/Texture.h"
#include "platform/pixels/Pixels.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/PlayedGame.h"
#include "tools/bench/Sandbox.h"

#include <algorithm>

using namespace ZUB;

namespace
{

void MeasureEditor()
{
    const Bench::Sandbox sandbox;
    Bench::PlayedGame game(sandbox.path);
    game.Press("Reject");
    game.WaitFor("Fight");
    game.Publish(OpenAvatarEditorMessage());
    game.SlowestOf(300); // waits until all icons are loaded
    const auto editor = game.TopScreen().Resolve<IReadyPlayerMeAvatarCreatorModel>();

    std::vector<double> longest;
    for (const char* hat : {"Horns", "Cap", "Hood", "Band", "Beanie", "CapGold", "HoodDeep", "BandMint", ""})
    {
        game.Publish(UpdateAvatarAssetMessage{AssetType::Headwear, hat});
        longest.push_back(game.SlowestOf(45));
        Bench::Check(editor->GetAvatarProperties().isDraft, "the service has taken the hat");
    }
    std::ranges::sort(longest);
    Bench::Row("another hat: the longest frame, without drawing", longest[longest.size() / 2], "ms", 4);
}

} // namespace

void Bench::Avatars()
{
    Heading("A fighter of one's own");
    MeasureEditor();

    // Worker threads decode a camera's frames, so only the upload to the GPU is measured.
    const Platform::Renderer renderer;
    const Platform::Pixels picture{640, 480, std::vector<std::uint8_t>(std::size_t{4} * 640 * 480, 128)};
    std::vector<std::shared_ptr<Platform::Texture>> pictures(60);
    for (auto& ready : pictures)
        ready = Platform::Texture::FromFrame(picture);
    auto next = pictures.begin();
    const Spread spread = TimeSpread([&] { (*next++)->Prepare(); }, static_cast<int>(pictures.size()));
    Row("a camera's picture of 640 x 480, on the main thread", spread.median / 1e6, "ms", 1);
}
