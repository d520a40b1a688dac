#include "views/main/avatar/AvatarCreator.h"

#include "avatars/ReadyPlayerMeSystem.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "platform/scene/Canvas.h"
#include "platform/tween/Tween.h"
#include "platform/ui/GridGroup.h"
#include "services/AvatarAddresses.h"
#include "views/avatars/AvatarAssetRequests.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/IElementData.h"
#include "views/entities/MetagameBattler.h"
#include "views/framework/Instances.h"
#include "views/main/avatar/AvatarCreatorView.h"
#include "views/main/avatar/AvatarItems.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/CameraDragger.h"
#include "views/main/common/Currencies.h"
#include "views/main/common/Portrait.h"
#include "views/widgets/Area.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

using Chosen = std::optional<std::string>;
using AvatarSystem = std::shared_ptr<IObservableReadyPlayerMeSystem>;

// The selected piece or colour of a category.
Chosen ChosenOf(const AvatarProperties& avatar, AssetType category)
{
    const auto found = avatar.assets.find(category);
    return found == avatar.assets.end() ? Chosen() : found->second;
}
SharedValue<Chosen>
ChosenOf(NodeGroupComposer& composer, const SharedValue<AvatarProperties>& avatar, AssetType category)
{
    return SelectToValue(
        avatar, composer, [category](const AvatarProperties& current) { return ChosenOf(current, category); });
}

SharedValue<bool> Is(NodeGroupComposer& composer, const SharedValue<Chosen>& chosen, std::string id)
{
    return SelectToValue(
        chosen, composer, [id = std::move(id)](const Chosen& current) { return current.value_or("") == id; });
}

// What the service offers for a key, such as the gender. ask(child, system, key) sends the request; the last answer is
// kept until the next one arrives.
template <typename T, typename Key, typename Ask>
SharedValue<ByAssetType<T>>
Offered(NodeGroupComposer& composer, const SharedValue<AvatarSystem>& system, const SharedValue<Key>& key, Ask ask)
{
    const auto output = composer.ReactiveProperty<ByAssetType<T>>();
    composer.SingleFactoryNode(
        system, key, [=](NodeGroupComposer& child, const AvatarSystem& current, const Key& wanted) {
            if (!current || wanted == Key())
                return;
            const SharedValue<ByAssetType<T>> answer = ask(child, *current, wanted);
            child.FunctionNode(
                [=] {
                    if (answer->GetSilently())
                        output->SetValue(answer->GetSilently());
                },
                answer);
        });
    return composer.Convert(output);
}

template <typename T>
const std::vector<T>* Find(const ByAssetType<T>& all, AssetType category)
{
    if (!all)
        return nullptr;
    const auto found = all->find(category);
    return found == all->end() ? nullptr : &found->second;
}

std::string PreviewAddress(const AvatarProperties& avatar)
{
    return std::string(k_avatarApiEndpoint) + "v2/avatars/" + avatar.id + ".glb?" +
           (avatar.isDraft ? "preview=true" : "");
}

constexpr Property<CanvasGroup, float> k_light{
    {1},
    [](const CanvasGroup& group) { return group.Tint().r; },
    [](CanvasGroup& group, const float& light) { group.SetTint({light, light, light, 1}); }};

// Disables the choices at once, but dims them only after a delay, so that quick changes don't flicker.
void SetChoicesEnabled(CanvasGroup& choices, bool isAwake)
{
    constexpr float k_dimDelay = 0.3F; // seconds
    choices.SetInteractive(isAwake);
    StopTweens(choices); // an earlier, delayed tween would override the new one
    Tween(choices, k_light, isAwake ? 1.0F : 0.55F, 0.15F).After(isAwake ? 0 : k_dimDelay);
}

} // namespace

bool IsOutfitCategory(AssetType category)
{
    return category == AssetType::Outfit || category == AssetType::Bottom || category == AssetType::Top ||
           category == AssetType::Footwear;
}

AssetType ColorCategoryOf(AssetType category)
{
    switch (category)
    {
    case AssetType::BeardStyle:
        return AssetType::BeardColor;
    case AssetType::EyebrowStyle:
        return AssetType::EyebrowColor;
    case AssetType::FaceShape:
        return AssetType::SkinColor;
    case AssetType::HairStyle:
        return AssetType::HairColor;
    default:
        return AssetType::None;
    }
}

struct ReadyPlayerMeAvatarCreatorPresenter::Values
{
    SharedValue<AvatarProperties> avatar;
    SharedValue<AssetType> category;
    SharedValue<OutfitGender> gender;
    SharedValue<bool> isOutfit; // whether the selected category contains clothes
    SharedValue<AvatarSystem> system;
};

void ReadyPlayerMeAvatarCreatorPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto editor = screen.Model<IObservableReadyPlayerMeAvatarCreatorModel>(composer);
    const auto extract = [&](auto member) {
        return ExtractFromNotNullToValue(
            editor, composer, [member](const auto& current) { return ((*current).*member)(); });
    };
    using Model = IObservableReadyPlayerMeAvatarCreatorModel;
    Values values{
        .avatar = extract(&Model::AvatarProperties),
        .category = extract(&Model::SelectedCategory),
        .system = screen.Model<IObservableReadyPlayerMeSystem>(composer)};
    values.gender = SelectToValue(values.avatar, composer, [](const auto& avatar) { return avatar.gender; });
    values.isOutfit = SelectToValue(values.category, composer, IsOutfitCategory);

    const auto isChanging = extract(&Model::IsChanging);
    composer.FunctionNode(
        [=, choices = choices] {
            for (const auto& group : choices)
                if (group && group->IsInteractive() == isChanging->GetSilently())
                    SetChoicesEnabled(*group, !isChanging->GetSilently());
        },
        isChanging);
    const auto isExpanded = extract(&Model::IsOptionsExpanded);
    const auto bodyShape = ChosenOf(composer, values.avatar, AssetType::BodyShape);
    composer.FunctionNode(
        [=, view = view] {
            if (view)
                view->SetOptionsExpanded(isExpanded->GetSilently(), false);
        },
        isExpanded);
    composer.FunctionNode(
        [view = view, gender = values.gender] {
            if (view)
                view->SetGenderSprite(gender->GetSilently());
        },
        values.gender);
    composer.FunctionNode(
        [=, view = view] {
            if (view)
                view->SetBodyShapeSprite(bodyShape->GetSilently().value_or(""));
        },
        bodyShape);
    composer.FunctionNode(
        [head = headCategoryGroup, outfit = outfitCategoryGroup, isOutfit = values.isOutfit] {
            if (!head || !outfit)
                return;
            head->SetActive(!isOutfit->GetSilently());
            outfit->SetActive(isOutfit->GetSilently());
        },
        values.isOutfit);

    PresentAssets(composer, screen, values);
    PresentColors(composer, screen, values);
    PresentFighter(composer, screen, values);
}

void ReadyPlayerMeAvatarCreatorPresenter::PresentAssets(
    NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values)
{
    const auto assets = Offered<PartnerAsset>(
        composer, values.system, values.gender,
        [](auto& child, auto& system, OutfitGender gender) { return system.GetPartnerAssets(child, gender); });
    for (const auto& tab : categoryPresenters)
    {
        tab->Present(composer, screen.instance);
        composer.FunctionNode(
            [=] {
                if (tab)
                    tab->Object().SetActive(Find(assets->GetSilently(), tab->category));
            },
            assets);
    }

    composer.SingleFactoryNode(
        values.category, assets,
        [view = view, loading = categoryLoadingElement, avatar = values.avatar,
         requests = screen.scope->Resolve<AvatarAssetRequests>(),
         instance = screen.instance](NodeGroupComposer& child, AssetType category, const auto& all) {
            const auto* const list = Find(all, category);
            if (!view)
                return;
            loading->SetActive(!list);
            if (!list)
                return;
            const auto chosen = ChosenOf(child, avatar, category);
            const auto add = [&](const PartnerAsset& asset) {
                Instantiate(child, k_avatarAsset, *view->assetsContainer)
                    .Present(child, instance, asset, Is(child, chosen, asset.id), requests);
            };
            add({.assetType = category}); // no id: takes off the current piece
            for (const PartnerAsset& asset : *list)
                add(asset);

            const std::string worn = ChosenOf(avatar->GetSilently(), category).value_or("");
            const auto found = std::ranges::find(*list, worn, &PartnerAsset::id);
            const int index = found == list->end() ? 0 : static_cast<int>(found - list->begin()) + 1;
            view->ScrollToIndex(index, static_cast<int>(list->size()) + 1, false);
        });
}

void ReadyPlayerMeAvatarCreatorPresenter::PresentColors(
    NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values)
{
    const auto id = SelectToValue(values.avatar, composer, [](const auto& avatar) { return avatar.id; });
    const auto colors =
        Offered<AssetColor>(composer, values.system, id, [](auto& child, auto& system, const std::string& avatar) {
            return system.GetAvatarColors(child, avatar);
        });
    composer.SingleFactoryNode(
        values.category, colors,
        [root = colorsRoot, container = colorsContainer, avatar = values.avatar,
         instance = screen.instance](NodeGroupComposer& child, AssetType category, const auto& all) {
            if (!root)
                return;
            const AssetType kind = ColorCategoryOf(category);
            root->SetActive(kind != AssetType::None);
            const auto* const list = Find(all, kind);
            if (!list)
                return;
            const auto chosen = ChosenOf(child, avatar, kind);
            for (const AssetColor& color : *list)
                Instantiate(child, k_avatarColor, *container)
                    .Present(child, instance, color, Is(child, chosen, color.id));
        });
}

void ReadyPlayerMeAvatarCreatorPresenter::PresentFighter(
    NodeGroupComposer& composer, const PresentedScreen& screen, const Values& values)
{
    const auto worn = GetPlayersAvatar(composer, screen);
    const auto preview = SelectToValue(values.avatar, composer, [](const AvatarProperties& avatar) {
        return avatar.id.empty() ? std::string() : PreviewAddress(avatar);
    });
    const auto status =
        screen.scope->Resolve<IAssetLoaderCreator<IBattlerViewData>>()->GetLoadingStatus(composer, preview);
    const auto isLoading =
        SelectToValue(status, composer, [](AssetLoadStatus current) { return current == AssetLoadStatus::None; });
    // Shows the player's saved avatar while there is no draft.
    const auto address = composer.ReactiveProperty<std::string>();
    composer.FunctionNode(
        [=] {
            const std::string draft = preview->GetSilently();
            address->SetValue(draft.empty() ? worn->GetSilently() : draft);
        },
        preview, worn);

    const auto publisher = screen.Model<IMessageBusPublisher>(composer);
    screen.Request(
        composer, CameraDraggerInput{
                      ConstantValue::Create(Slot(cameraDraggerRoot)), isLoading, ConstantValue::False(), publisher});
    screen.Request(
        composer, CurrenciesInput{
                      screen.shouldDispose, screen.instance,
                      ConstantValue::Create(CurrenciesView::State::CenteredCurrencies), publisher});
    screen.Request(
        composer,
        MetagameBattlerInput{composer.Convert(address), SelectToValue(values.isOutfit, composer, [](bool isOutfit) {
                                 return std::string(isOutfit ? "HomeBattler" : "AvatarCreator");
                             })});

    const auto config = composer.ReactiveProperty<std::string>();
    composer.FunctionNode(
        [config, isOutfit = values.isOutfit, gender = values.gender] {
            config->SetValue(
                isOutfit->GetSilently()                            ? "HomeCamera"
                : gender->GetSilently() == OutfitGender::Masculine ? "MaleFaceCamera"
                                                                   : "FemaleFaceCamera");
        },
        values.isOutfit, values.gender);
    const auto camera = screen.Model<IObservableBattlerCameraModel>(composer);
    const auto extract = [&](auto member) {
        return ExtractFromNotNullToValue(
            camera, composer, [member](const auto& current) { return ((*current).*member)(); });
    };
    screen.Request(
        composer,
        BattlerCameraInput{
            composer.Convert(config),
            SelectToValue(
                values.isOutfit, composer, [](bool isOutfit) { return isOutfit ? Vector2{0, -0.125F} : Vector2(); }),
            extract(&IObservableBattlerCameraModel::Yaw), extract(&IObservableBattlerCameraModel::Pitch),
            ConstantValue::Create(&Area::avatar)});
}

} // namespace ZUB
