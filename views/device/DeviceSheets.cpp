#include "views/device/DeviceSheets.h"

#include "platform/assets/Assets.h"
#include "platform/async/CompletionSource.h"
#include "platform/audio/AudioClip.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "player/settings/AudioConfig.h"
#include "views/common/SceneCanvas.h"
#include "views/content/AvatarRenderData.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/device/AdFilm.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_height = 640;

// A canvas above the whole game, which is destroyed together with this object.
struct Sheet
{
    Ref<SceneObject> canvas = AddSceneCanvas(Scenes::Current().Surviving(), "Device");

    Sheet()
    {
        constexpr int k_aboveAll = 200;
        canvas->Find<Canvas>()->SetSortingOrder(k_aboveAll);
    }
    ~Sheet() { Destroy(canvas); }
    Sheet(const Sheet&) = delete;
    Sheet& operator=(const Sheet&) = delete;
};

// Builds the payment sheet, which slides in from below. The game is dimmed and can't be touched meanwhile.
void BuildPayment(
    SceneObject& root, const RewardViewData& product, const std::string& price, const CompletionSource<bool>& answer)
{
    const Building building;
    root.AddChild("Shade", Fill()).Add<Image>().SetColor(Palette::Hex(0x000000, 0.6F));
    constexpr float k_below = 60; // how far the panel extends below the screen, so that its lower edge is hidden
    Plate& sheet = AddPanel(root, At({0.5F, 0}, k_designWidth, k_height + k_below).Down(k_height + k_below));
    Tween(sheet.Object(), k_anchoredY, -k_below, 0.25F);

    if (product.texture)
        AddPicture(sheet, At({0, 1}, 260, 260).Right(60).Down(70)).SetSprite(product.texture);
    Text& name = AddText(sheet, At({0, 1}, 660, 150).Right(360).Down(70), Type::heading.Left());
    name.SetSmallestSize(Type::small.size);
    Localized(name).SetString(product.displayName);
    AddText(sheet, At({0, 1}, 660, 90).Right(360).Down(230), Type::heading.Left()).SetText(price);

    const auto add = [&](float side, const char* name, const Look& look, bool pays) {
        Button& button = AddButton(
            sheet, At({side, 0}, 460, 160).Right((0.5F - side) * 120).Up(k_below + 60), look,
            pays ? "device.pay" : "device.cancel", [answer, pays] { answer.TrySetResult(pays); });
        button.Object().SetName(name);
    };
    add(0, "Cancel", Look::quiet, false);
    add(1, "Pay", Look::reward, true);
}

} // namespace

Task<bool> DeviceSheets::AskToPay(std::string productId, std::string localizedPrice, CancellationToken token)
{
    const auto product = co_await _assets.Get<RewardViewData>(std::move(productId));
    token.ThrowIfCancellationRequested();

    const CompletionSource<bool> answer;
    const auto cancellation = token.Register([answer] { answer.TrySetCancelled(); });
    const Sheet sheet;
    BuildPayment(*sheet.canvas, OrEmpty(product), localizedPrice, answer);
    co_return co_await answer.GetTask();
}

Task<bool> DeviceSheets::ShowAd(CancellationToken token)
{
    AdFootage footage;
    constexpr const char* k_fighters[] = {"Heron", "Anvil", "Lantern", "Thorn", "Ember"};
    for (std::size_t i = 0; i < footage.fighters.size(); ++i)
        if (const auto poster = co_await _assets.Get<LoadingAvatarRenderData>(k_fighters[i]))
            footage.fighters[i] = poster->texture;
    footage.music = co_await _assets.Get<AudioClip>("MenuTheme");
    footage.blow = co_await _assets.Get<AudioClip>("Hit");
    // Not the final volumes, because the game is muted during the ad.
    const auto volume = [](const auto& isMuted, const auto& percent) {
        return isMuted->GetSilently() ? 0 : static_cast<float>(percent->GetSilently()) / AudioConfig::k_maxVolume;
    };
    footage.musicVolume = volume(_audio.IsMusicMuted(), _audio.MusicVolume());
    footage.blowVolume = volume(_audio.IsEffectsMuted(), _audio.EffectsVolume());
    token.ThrowIfCancellationRequested();

    const Sheet sheet;
    const CompletionSource<bool> ended = AddAdFilm(*sheet.canvas, std::move(footage)).ended;
    const auto cancellation = token.Register([ended] { ended.TrySetCancelled(); });
    co_return co_await ended.GetTask();
}

} // namespace ZUB
