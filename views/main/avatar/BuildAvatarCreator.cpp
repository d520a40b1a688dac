#include "framework/messaging/AvatarMessages.h"
#include "platform/drawing/Image.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/SizeFitter.h"
#include "views/main/avatar/AvatarCreator.h"
#include "views/main/avatar/AvatarCreatorView.h"
#include "views/main/avatar/AvatarItems.h"
#include "views/main/common/BackButton.h"
#include "views/widgets/LoadingElement.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;

namespace
{

// Heights of the editor's rows, from the bottom of the screen upwards.
constexpr float k_actions = 200;
constexpr float k_options = 312;
constexpr float k_tabs = Space::touch;
constexpr float k_colors = 124;

// Adds a button beside the fighter: `side` is 0 for left or 1 for right, `place` counts from the top.
SceneObject& AddKey(SceneObject& root, float side, int place, const char* picture, Click click)
{
    Button& key = AddButton(
        root, At({side, 1}, 150, Space::touch).Right(60 * (1 - 2 * side)).Down(210 + 180 * static_cast<float>(place)),
        Look::quiet, "", std::move(click));
    AddPicture(FaceOf(key), Centre(92, 92), std::string("wardrobe/") + picture).SetColor(Palette::ink);
    return key;
}

void AddTabs(SceneObject& options, ReadyPlayerMeAvatarCreatorPresenter& screen)
{
    struct Tab
    {
        AssetType category;
        const char* picture;
    };
    constexpr Tab k_head[] = {{AssetType::FaceShape, "FaceShape"},       {AssetType::HairStyle, "HairStyle"},
                              {AssetType::EyebrowStyle, "EyebrowStyle"}, {AssetType::BeardStyle, "BeardStyle"},
                              {AssetType::Headwear, "Headwear"},         {AssetType::Glasses, "Glasses"},
                              {AssetType::FaceMask, "FaceMask"}};
    constexpr Tab k_outfit[] = {
        {AssetType::Outfit, "Outfit"},
        {AssetType::Top, "Top"},
        {AssetType::Bottom, "Bottom"},
        {AssetType::Footwear, "Footwear"}};
    const auto add = [&](std::span<const Tab> tabs) -> SceneObject& {
        SceneObject& row = AddRow(options, {{0, 1}, {1, 1}, {0, 0}, {24, -8}, {-204, k_tabs}}, 4);
        for (const Tab& tab : tabs)
            screen.categoryPresenters.emplace_back(AddCategoryTab(row, tab.category, tab.picture));
        return row;
    };
    screen.headCategoryGroup = add(k_head);
    screen.outfitCategoryGroup = add(k_outfit);
}

void AddOptions(SceneObject& safe, ReadyPlayerMeAvatarCreatorPresenter& screen, ReadyPlayerMeAvatarCreatorView& view)
{
    SceneObject& options = safe.AddChild("Options", Bottom(k_options).Up(k_actions));
    view.optionsRoot = options;

    SceneObject& colors = options.AddChild("Colors", {{0, 1}, {1, 1}, {0.5F, 0}, {0, k_tabs}, {0, k_colors}});
    screen.colorsRoot = colors;
    ScrollView& samples = AddScrollView(colors, Fill(), Axis::Horizontal);
    screen.colorsContainer = samples.content;
    auto& row = samples.content->Add<GridGroup>();
    row.SetCellSize({104, k_colors});
    row.SetLines(Axis::Vertical, 1);
    row.SetPadding({.left = 24, .right = 24});
    samples.content->Add<SizeFitter>().SetFits(true, false);

    AddTabs(options, screen);
    Image& ground = AddPicture(options, {{0, 0}, {1, 1}, {0.5F, 1}, {}, {0, 0}});
    ground.SetColor(Palette::bone);
    ground.SetTakesTouches(true);
    AddPicture(options, Top(Line::touch)).SetColor(Palette::ink);
    Button& expand = AddButton(
        options, {{1, 1}, {1, 1}, {1, 0}, {-24, -4}, {150, k_tabs}}, Look::quiet, "",
        Publish<ToggleOptionsExpandedMessage>(screen));
    view.assetsExpandIcon = FaceOf(expand).Object().AddChild("Arrow", Centre(72, 72));
    // Rotated below, because the picture points to the right.
    Image& arrow = AddPicture(*view.assetsExpandIcon, Fill(), "Arrow");
    arrow.Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, 90}));
    arrow.SetColor(Palette::ink);

    ScrollView& assets =
        AddScrollView(options, Fill().Inset(0, Line::touch / 2).Down(Line::touch / 2), Axis::Horizontal);
    view.assets = assets;
    view.assetsContainer = assets.content->Add<GridGroup>();
    view.assetsContainer->SetCellSize({236, 240});
    view.assetsContainer->SetSpacing({16, 16});
    view.assetsContainer->SetPadding({.left = 24, .right = 24, .top = 24, .bottom = 24});
    view.assetsFitter = assets.content->Add<SizeFitter>();
    assets.content->SetPivot({0, 1});
    LoadingElement& loading = AddLoading(options, Centre(240, 60));
    for (const auto& dot : loading.images)
        dot->SetColor(Palette::ink);
    screen.categoryLoadingElement = loading;
}

} // namespace

ReadyPlayerMeAvatarCreatorPresenter& BuildAvatarCreator(SceneObject& root)
{
    auto& screen = AddScreen<ReadyPlayerMeAvatarCreatorPresenter>(root);
    auto& view = root.Add<ReadyPlayerMeAvatarCreatorView>();
    screen.view = view;
    root.Add<AreaColors>(Area::avatar);
    screen.cameraDraggerRoot = root.AddChild("Fighter", Fill());
    screen.slots = {screen.cameraDraggerRoot};
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};

    const auto choose = [&](AssetType category) {
        return Publish<SetAvatarCreatorCategoryMessage>(screen, {category});
    };
    SceneObject& keys = safe.AddChild("Keys", Fill());
    view.keys = keys;
    AddKey(keys, 0, 0, "FaceShape", choose(AssetType::FaceShape)).SetName("HeadCategoryGroup");
    AddKey(keys, 0, 1, "Outfit", choose(AssetType::Outfit)).SetName("OutfitCategoryGroup");
    view.genderIcon = AddKey(keys, 1, 0, "Masculine", Publish<ChangeGenderMessage>(screen)).FindBelow<Image>();
    view.bodyShapeIcon = AddKey(keys, 1, 1, "Average", Publish<ChangeBodyShapeMessage>(screen)).FindBelow<Image>();

    // The background of the buttons below the options panel, which expands upwards.
    Image& ground = AddPicture(safe, {{0, 0}, {1, 0}, {0.5F, 1}, {0, k_actions}, {0, k_actions + 120}});
    ground.SetColor(Area::avatar.ground);
    ground.SetTakesTouches(true);
    AddOptions(safe, screen, view);
    view.SetOptionsExpanded(false, true);

    constexpr Place k_row = At({0.5F, 0}, k_designWidth, k_actions);
    AddBackButton(safe.AddChild("Back", k_row.Down(32)), screen);
    SceneObject& actions = safe.AddChild("Actions", k_row);
    Button& photo = AddButton(
        actions, At({0, 0}, 180, Space::touch).Right(264).Up(28), Look::quiet, "", Publish<TakePhotoMessage>(screen));
    AddPicture(FaceOf(photo), Centre(96, 96), "wardrobe/Camera").SetColor(Palette::ink);
    AddButton(
        actions, {{0, 0}, {1, 0}, {0, 0}, {468, 28}, {-528, Space::touch}}, Look::primary, "avatar.save",
        Publish<ReadyPlayerMeAvatarCreatedMessage>(screen));
    for (SceneObject* const object : {&keys, view.optionsRoot.Get(), &actions})
        screen.choices.emplace_back(object->Add<CanvasGroup>());
    return screen;
}

} // namespace ZUB
