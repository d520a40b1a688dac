#include "views/main/avatar/AvatarItems.h"

#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "views/avatars/AvatarAssetRequests.h"
#include "views/binding/ObservableModel.h"
#include "views/widgets/Disc.h"
#include "views/widgets/LoadingElement.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <charconv>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr Plate::Style k_tab{.line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::panel, .lean = k_lean};
constexpr Plate::Style k_tile{
    .fill = Palette::sand, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::inner, .cut = 24};
constexpr Plate::Style k_wornTile{
    .fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::touch, .cut = 24};

constexpr Color k_nothing = Palette::Hex(0xA9793F);

template <typename View>
void FollowSelection(NodeGroupComposer& composer, View& view, const SharedValue<bool>& isSelected)
{
    composer.FunctionNode(
        [=, view = Ref(view)] {
            if (view)
                view->SetSelected(isSelected->GetSilently());
        },
        isSelected);
}

Task<> ShowIcon(
    Ref<AvatarAssetPresenter> tile, std::shared_ptr<AvatarAssetRequests> requests, std::string address,
    CancellationToken token)
{
    try
    {
        auto icon = co_await requests->GetIcon(std::move(address), token);
        if (tile && !token.IsCancellationRequested())
            tile->ShowPicture(std::move(icon));
    }
    catch (const std::exception& failure) // the tile works without an icon
    {
        if (!token.IsCancellationRequested())
            Log::Info("A piece has no icon: " + std::string(failure.what()));
    }
}

} // namespace

void AvatarCreatorCategoryPresenter::Present(NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model)
{
    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(model, composer));
    const auto editor = ModelOf<IObservableReadyPlayerMeAvatarCreatorModel>(model, composer);
    const auto chosen = ExtractToValue(
        editor, composer, [](const auto& current) { return current ? current->SelectedCategory() : nullptr; });
    FollowSelection(composer, *this, SelectToValue(chosen, composer, [kind = category](AssetType current) {
                        return current == kind;
                    }));
}

void AvatarCreatorCategoryPresenter::SetSelected(bool isSelected)
{
    background->SetStyle(isSelected ? Surface::chosen : k_tab);
    icon->SetColor(isSelected ? Palette::ink : Palette::bone);
    const float scale = isSelected ? 1.15F : 1;
    Tween(icon->Object(), k_scale, {scale, scale, 1}, 0.2F).Easing(Ease::OutBack, 3);
}

AvatarCreatorCategoryPresenter& AddCategoryTab(SceneObject& parent, AssetType category, const char* picture)
{
    SceneObject& root = parent.AddChild("Category " + std::string(TextOf(category)), Fill());
    auto& tab = root.Add<AvatarCreatorCategoryPresenter>();
    tab.category = category;
    tab.background = root.Add<Plate>();
    tab.icon = AddPicture(root, Centre(84, 84), std::string("wardrobe/") + picture);
    root.Add<Button>().onClick.Add(Call<&AvatarCreatorCategoryPresenter::ButtonClicked>(tab));
    tab.SetSelected(false);
    return tab;
}

Color ColorFromHex(std::string_view text)
{
    constexpr Color k_white{1, 1, 1, 1};
    const std::size_t digits = text.size() - 1;
    if (text.empty() || text[0] != '#' || (digits != 3 && digits != 4 && digits != 6 && digits != 8))
        return k_white;
    const std::size_t length = digits < 6 ? 1 : 2; // digits per channel
    float channels[4] = {1, 1, 1, 1};
    for (std::size_t i = 0; i * length < digits; i++)
    {
        const char* const begin = text.data() + 1 + i * length;
        unsigned value = 0;
        if (std::from_chars(begin, begin + length, value, 16).ptr != begin + length)
            return k_white;
        channels[i] = static_cast<float>(value) / (length == 1 ? 15 : 255);
    }
    return {channels[0], channels[1], channels[2], channels[3]};
}

void AvatarColorPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model, const AssetColor& color,
    const SharedValue<bool>& isSelected)
{
    _color = color;
    Object().SetName("Color " + color.id);
    image->SetColor(ColorFromHex(color.hexColor));
    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(model, composer));
    FollowSelection(composer, *this, isSelected);
}

void AvatarColorPresenter::SetSelected(bool isSelected)
{
    const float scale = isSelected ? 0.78F : 1; // a smaller disc reveals the selection ring
    Tween(image->Object(), k_scale, {scale, scale, 1}, 0.2F).Easing(Ease::OutBack, 3);
}

AvatarColorPresenter& BuildAvatarColor(SceneObject& root)
{
    auto& swatch = root.Add<AvatarColorPresenter>();
    root.Add<Touchable>();
    SceneObject& disc = root.AddChild("Sample", Centre(96, 96));
    disc.Add<Disc>().SetColor(Palette::ink);
    const Place within = Fill().Inset(Line::panel, Line::panel);
    disc.AddChild("Ring", within).Add<Disc>().SetColor(Palette::bone);
    swatch.image = disc.AddChild("Color", within).Add<Disc>();
    root.Add<Button>().onClick.Add(Call<&AvatarColorPresenter::ButtonClicked>(swatch));
    return swatch;
}

void AvatarAssetPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model, const PartnerAsset& asset,
    const SharedValue<bool>& isSelected, const std::shared_ptr<AvatarAssetRequests>& requests)
{
    _asset = asset;
    Object().SetName("Asset " + (asset.id.empty() ? "None" : asset.id));
    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(model, composer));
    FollowSelection(composer, *this, isSelected);
    if (asset.imageUrl.empty())
    {
        image->SetColor(k_nothing);
        return ShowPicture(SpriteOf("wardrobe/None"));
    }
    const CancellationSource source;
    composer.RegisterOnDispose([source] { source.Cancel(); });
    ShowIcon(*this, requests, asset.imageUrl, source.Token()).Forget();
}

void AvatarAssetPresenter::SetSelected(bool isSelected)
{
    frame->SetStyle(isSelected ? k_wornTile : k_tile);
    selected->SetActive(isSelected);
}

void AvatarAssetPresenter::ShowPicture(std::shared_ptr<const Sprite> sprite)
{
    if (sprite)
        image->SetSprite(std::move(sprite));
    image->Object().SetActive(true);
    loading->SetActive(false);
}

void AvatarAssetPresenter::ButtonClicked() const
{
    Publish(UpdateAvatarAssetMessage{
        _asset.assetType, _asset.id.empty() ? std::optional<std::string>() : std::optional(_asset.id)});
}

AvatarAssetPresenter& BuildAvatarAsset(SceneObject& root)
{
    auto& tile = root.Add<AvatarAssetPresenter>();
    tile.frame = root.Add<Plate>();
    tile.image = AddPicture(root, Fill().Inset(16, 16));
    tile.image->SetKeepsAspect(true);
    tile.image->Object().SetActive(false);
    LoadingElement& loading = AddLoading(root, Centre(120, 36));
    for (const auto& dot : loading.images)
        dot->SetColor(Palette::ink);
    tile.loading = loading;
    Image& check = AddPicture(root, At({1, 0}, 64, 64).Left(12).Up(12), "Check");
    check.SetColor(Palette::ink);
    tile.selected = check;
    root.Add<Button>().onClick.Add(Call<&AvatarAssetPresenter::ButtonClicked>(tile));
    return tile;
}

} // namespace ZUB
