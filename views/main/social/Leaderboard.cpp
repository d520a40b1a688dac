#include "views/main/social/Leaderboard.h"

#include "framework/messaging/MenuMessages.h"
#include "metagame/ILeaderboardsSystem.h"
#include "metagame/IPlayerData.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/ui/ScrollView.h"
#include "propagator/ValueMapAccessor.h"
#include "views/binding/Bind.h"
#include "views/binding/DataSource.h"
#include "views/binding/PresentData.h"
#include "views/main/common/FighterAboveList.h"
#include "views/main/common/MenuBars.h"
#include "views/main/common/Portrait.h"
#include "views/main/social/Rows.h"
#include "views/main/social/SignedInPlayer.h"
#include "views/variables/ViewContexts.h"
#include "views/widgets/Area.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"

#include <cmath>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_rowStep = 120;
constexpr float k_padding = 20; // above the first row

} // namespace

int LastVisibleRow(float viewHeight, float scrolled)
{
    constexpr float k_tolerance = 9; // a row counts as visible even if this much of it is hidden
    return static_cast<int>(std::floor((viewHeight + scrolled - k_padding + k_tolerance) / k_rowStep));
}

bool ShowsPinnedRow(int rank, int rowCount, int lastVisibleRow)
{
    const bool isInList = rank > 0 && rank <= rowCount;
    return !isInList || lastVisibleRow < rank;
}

void LeaderboardItemPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model, const SharedValue<std::string>& playerId,
    Scope& resolver)
{
    PresentData(composer, *Object().Find<DataSource>(), resolver, model, [&](ScopeBuilder& builder) {
        builder.RegisterInstance(LeaderboardPlayerIdContext{playerId});
    });
    const auto avatar = composer.ReactiveProperty<std::string>();
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto screen = GetValue(subscriptions, model);
        const auto ranking =
            screen ? screen->Container()->template TryResolve<IObservableLeaderboardsSystem>() : nullptr;
        const std::string id = GetValue(subscriptions, playerId);
        if (!view || !ranking)
            return;
        const LeaderboardPlayerInfo player = GetValue(subscriptions, ranking->PlayerInfos(), id);
        view->ApplyRankStyle(player.position, !id.empty() && id == SignedInPlayer(screen));
        avatar->SetValue(player.readyPlayerMeUrl);
    });
    PresentPortrait(composer, resolver, composer.Convert(avatar), avatarRenderImage, avatarRenderImage->GetSprite());
}

// The top three players get medals.
void LeaderboardItemPresenter::ApplyRankStyle(int rank, bool isLocalPlayer)
{
    constexpr Color k_medals[] = {Palette::gold, Palette::Hex(0xC9D4DE), Palette::Hex(0xD08A4E)};
    const bool hasMedal = rank >= 1 && rank <= 3;
    Plate::Style style = position->GetStyle();
    style.fill = hasMedal ? k_medals[rank - 1] : Area::rankings.ground;
    position->SetStyle(style);
    position->Object().FindBelow<Text>()->SetColor(hasMedal ? Palette::ink : Palette::bone);

    style = background->GetStyle();
    style.fill = isLocalPlayer ? Palette::chili : hasMedal ? Palette::bone : Area::rankings.panel;
    background->SetStyle(style);
    for (const auto& text : texts)
        text->SetColor(hasMedal && !isLocalPlayer ? Palette::ink : Palette::bone);
}

LeaderboardItemPresenter& BuildLeaderboardItem(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<DataSource>();
    auto& item = root.Add<LeaderboardItemPresenter>();
    item.background = AddPanel(
        root, Fill().Inset(0, 6),
        {.fill = Area::rankings.panel,
         .line = Palette::ink,
         .ink = Palette::bone,
         .lineWidth = Line::inner,
         .cut = 18});
    Plate& row = *item.background;

    item.position = AddPanel(
        row, At({0, 0.5F}, 116, 84).Right(14),
        {.fill = Area::rankings.ground,
         .line = Palette::ink,
         .ink = Palette::bone,
         .lineWidth = Line::inner,
         .lean = k_lean});
    Text& rank = AddText(*item.position, Fill(), {Type::Face::Display, 50});
    rank.SetWraps(false);
    rank.SetSmallestSize(Type::small.size);
    BindText(rank, "context.leaderboard-player.position");
    item.avatarRenderImage = AddPicture(row, At({0, 0.5F}, 92, 92).Right(146), "Glove");

    Text& name = AddText(row, Fill(), Type::strong.Left());
    name.Object().SetOffsets({262, 0}, {-290, 0});
    name.SetWraps(false);
    name.SetSmallestSize(Type::small.size);
    BindText(name, "context.leaderboard-player.name");
    AddPicture(row, At({1, 0.5F}, 72, 72).Left(192), "Trophy");
    Text& trophies = AddText(row, At({1, 0.5F}, 160, 80).Left(24), {Type::Face::Display, 52, TextAlign::End});
    trophies.SetWraps(false);
    trophies.SetSmallestSize(Type::small.size);
    BindText(trophies, "context.leaderboard-player.trophies");
    item.texts = {name, trophies};
    return item;
}

void LeaderboardPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    RequestMenuBars(composer, screen, NavigationBarButtonType::Rankings);
    PresentFighterAboveList(composer, screen, Area::rankings, "Cheer");

    const auto player = screen.Model<IObservablePlayerData>(composer);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto current = GetValue(subscriptions, player);
        if (!view || !current)
            return;
        const bool isClaimed = GetValue(subscriptions, current->DiscordCampaignClaimed());
        view->discordButton->SetActive(isClaimed);
        view->discordCampaignButton->SetActive(!isClaimed);
    });
    PresentList(composer, screen);
}

void LeaderboardPresenter::PresentList(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto ranking = screen.Model<IObservableLeaderboardsSystem>(composer);
    const auto players =
        ExtractToValue(ranking, composer, [](const auto& current) { return current ? current->Players() : nullptr; });
    const auto rank = ExtractToValue(
        ranking, composer, [](const auto& current) { return current ? current->LocalPlayerPosition() : nullptr; });
    const auto lastVisible = composer.ReactiveProperty(-1);
    const auto ownId = SelectToValue(screen.instance, composer, SignedInPlayer);

    const auto idByRank = composer.ReactiveDictionary<int, std::string>();
    const auto count = composer.ReactiveProperty(0);
    composer.FunctionNode(
        [=, content = scrollView->content] {
            const SharedList<std::string> ids = players->GetSilently();
            if (!content || !ids)
                return;
            int rank = 0;
            for (const std::string& id : ids)
                idByRank->Set(rank++, id);
            count->SetValue(rank);
            // Leaves room for the local player's row, which is pinned below the list, unless it is in the list.
            const bool isListed = ids && std::ranges::find(*ids, ownId->GetSilently()) != ids->end();
            content->SetSizeDelta({0, 2 * k_padding + k_rowStep * static_cast<float>(rank + (isListed ? 0 : 1))});
        },
        players, ownId);
    const auto ids = composer.Convert(idByRank);
    composer.FactoryNode(
        CountUpPerFrame(composer, composer.Convert(count), *screen.scope),
        [=, content = scrollView->content, scope = screen.scope,
         instance = screen.instance](NodeGroupComposer& child, int index) {
            if (!content)
                return;
            SceneObject& slot =
                content->AddChild("Slot", Top(k_rowStep).Down(k_padding + k_rowStep * static_cast<float>(index)));
            child.RegisterOnDispose([slot = Ref(slot)] { Destroy(slot); });
            LeaderboardItemPresenter& item = Instantiate(child, k_leaderboardItem, slot);
            item.Present(child, instance, SharedValue<std::string>(CreateAccessor(ids, index)), *scope);
            SlideIn(item, index);
        });
    scrollView->onValueChanged.Add([lastVisible, scroll = scrollView](Vector2) {
        if (scroll)
            lastVisible->SetValue(
                LastVisibleRow(scroll->viewport->LocalRect().Size().y, scroll->content->AnchoredPosition().y));
    });

    Instantiate(composer, k_leaderboardItem, *localPlayerSlot).Present(composer, screen.instance, ownId, *screen.scope);
    const auto lastVisibleValue = composer.Convert(lastVisible);
    composer.FunctionNode(
        [=, slot = localPlayerSlot] {
            const auto listed = players->GetSilently();
            if (slot)
                slot->SetActive(ShowsPinnedRow(
                    rank->GetSilently(), listed ? static_cast<int>(listed->size()) : 0,
                    lastVisibleValue->GetSilently()));
        },
        players, rank, lastVisibleValue);
}

LeaderboardPresenter& BuildLeaderboard(SceneObject& root)
{
    auto& view = AddScreen<LeaderboardPresenter>(root);
    root.Add<AreaColors>(Area::rankings);
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};

    const auto addCommunity = [&](const char* entry, const Look& look, bool isCampaign) {
        return Ref(AddButton(
                       safe, At({1, 1}, 340, Space::touch).Left(36).Down(k_barsAbove + 16), look, entry,
                       Publish(view, OpenDiscordMessage{.isCampaign = isCampaign}))
                       .Object());
    };
    view.discordButton = addCommunity("rankings.community", Look::quiet, false);
    view.discordCampaignButton = addCommunity("rankings.campaign", Look::reward, true);

    Plate& title = AddPanel(
        safe, At({0, 1}, 310, 110).Right(24).Down(k_barsAbove + 22),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean});
    Text& titleText = AddText(title, Fill().Inset(28, 0), Type::heading.Left(), "rankings.title");
    titleText.SetWraps(false);
    titleText.SetSmallestSize(Type::small.size);

    SceneObject& list = AddListGround(safe, k_barsBelow);
    view.scrollView = AddScrollView(list, Fill().Inset(Space::usual, 0));
    view.localPlayerSlot = list.AddChild("You", Bottom(k_rowStep).Inset(Space::usual, 0).Up(10));
    Image& ground = AddPicture(*view.localPlayerSlot, Fill().Inset(0, -10)); // hides the rows beneath
    ground.SetColor(Area::rankings.ground);
    return view;
}

} // namespace ZUB
