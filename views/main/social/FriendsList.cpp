#include "views/main/social/FriendsList.h"

#include "metagame/OnlineStatusProvider.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextField.h"
#include "platform/window/Window.h"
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
#include "views/widgets/Disc.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <tuple>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_rowStep = 184;
constexpr float k_padding = 12;
constexpr float k_sorting = 130;
constexpr float k_header = 3 * k_padding + Space::touch + k_sorting; // height of everything above the first friend

constexpr const char* k_sortingOptionKeys[] = {
    "friends-list.sorting-options.status", "friends-list.sorting-options.trophies",
    "friends-list.sorting-options.level", "friends-list.sorting-options.name"};

Color InkOfStatus(OnlineStatus status)
{
    switch (status)
    {
    case OnlineStatus::Online:
    case OnlineStatus::Challenging:
        return Palette::mint;
    case OnlineStatus::Away:
    case OnlineStatus::Playing:
        return Palette::gold;
    case OnlineStatus::Busy:
        return Palette::chili;
    default:
        return Palette::haze;
    }
}

} // namespace

std::vector<std::string>
SortFriends(std::vector<std::string> ids, FriendsListSortingOption option, const IObservableFriendsSystem& friends)
{
    const auto key = [&](const std::string& id) {
        const FriendInfo info = friends.FriendInfos()->GetSilently(id);
        const FriendStatus status = friends.FriendStatuses()->GetSilently(id);
        const int group = IsChallenging(status) ? 2 : status.status == 0 ? 0 : 1;
        const int number = option == FriendsListSortingOption::Status     ? group
                           : option == FriendsListSortingOption::Trophies ? info.trophies
                           : option == FriendsListSortingOption::Level    ? info.xp
                                                                          : 0;
        return std::tuple(-number, option == FriendsListSortingOption::Name ? info.displayName : "", id);
    };
    std::ranges::sort(ids, {}, key);
    return ids;
}

void FriendItemPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model, const SharedValue<std::string>& friendId,
    Scope& resolver)
{
    clickSFX = resolver.TryResolve<GenericClickSFX>();
    PresentData(composer, *Object().Find<DataSource>(), resolver, model, [&](ScopeBuilder& builder) {
        builder.RegisterInstance(FriendIdContext{friendId});
    });
    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(model, composer));
    const auto avatar = composer.ReactiveProperty<std::string>();
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto screen = GetValue(subscriptions, model);
        if (!view || !screen)
            return;
        view->_friendId = GetValue(subscriptions, friendId);
        const auto friends = screen->Container()->template TryResolve<IObservableFriendsSystem>();
        if (!friends)
            return;
        avatar->SetValue(GetValue(subscriptions, friends->FriendInfos(), view->_friendId).readyPlayerMeUrl);
        const FriendStatus status = GetValue(subscriptions, friends->FriendStatuses(), view->_friendId);
        const bool isOnline = IsOnline(status);
        view->statusDot->SetColor(InkOfStatus(static_cast<OnlineStatus>(status.status)));
        view->onlinePanel->SetActive(isOnline);
        view->offlinePanel->SetActive(!isOnline);
        for (const auto& text : view->texts)
            text->SetColor(isOnline ? Palette::ink : Palette::bone);
        view->acceptChallenge->SetActive(IsChallenging(status));
        view->challenge->SetActive(!IsChallenging(status));
    });
    PresentPortrait(composer, resolver, composer.Convert(avatar), avatarRenderImage, avatarRenderImage->GetSprite());
}

FriendItemPresenter& BuildFriendItem(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<DataSource>();
    auto& item = root.Add<FriendItemPresenter>();
    const auto addPanel = [&](const Color& fill) {
        return Ref(AddPanel(
                       root, Fill().Inset(0, 8),
                       {.fill = fill, .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::inner, .cut = 18})
                       .Object());
    };
    item.offlinePanel = addPanel(Area::friends.ground);
    item.onlinePanel = addPanel(Palette::bone);

    item.avatarRenderImage = AddPicture(root, At({0, 0.5F}, 136, 136).Right(172), "Glove");
    SceneObject& rim = root.AddChild("Status", At({0, 0.5F}, 46, 46).Right(276).Up(-50));
    rim.Add<Disc>().SetColor(Palette::ink);
    item.statusDot = rim.AddChild("Dot", Centre(30, 30)).Add<Disc>();
    Text& name = AddText(root, Fill(), Type::strong.Left());
    name.Object().SetOffsets({330, 76}, {-350, -20});
    name.SetWraps(false);
    Text& trophies = AddText(root, Fill(), {Type::Face::Display, 44, TextAlign::Start});
    trophies.Object().SetOffsets({390, 22}, {-350, -92});
    AddPicture(root, At({0, 0}, 52, 52).Right(330).Up(30), "Trophy");
    trophies.SetWraps(false);
    item.texts = {name, trophies};
    for (const auto& text : item.texts)
        text->SetSmallestSize(Type::small.size);
    BindText(name, "context.friend.name");
    BindText(trophies, "context.friend.trophies");

    // The challenge buttons are only on the online panel, because an offline friend wouldn't see the challenge.
    const auto addButton = [&](const Look& look, const char* entry, Platform::Click click) {
        return Ref(
            AddButton(*item.onlinePanel, At({1, 0.5F}, 310, Space::touch).Left(16), look, entry, std::move(click))
                .Object());
    };
    item.challenge =
        addButton(Look::quiet, "friends-list.challenge", Call<&FriendItemPresenter::ChallengeFriendClicked>(item));
    item.acceptChallenge =
        addButton(Look::primary, "friends-list.accept", Call<&FriendItemPresenter::AcceptChallengeClicked>(item));
    Text& offline =
        AddText(*item.offlinePanel, At({1, 0.5F}, 310, Space::touch).Left(16), Type::small, "friends-list.offline");
    offline.SetColor(Palette::bone);
    const Look seldom{Area::friends.panel, Palette::deep, Area::friends.ground, Palette::bone};
    Button& remove = AddButton(
        root, At({0, 0.5F}, Space::touch, Space::touch).Right(12), seldom, "",
        Call<&FriendItemPresenter::RemoveFriendClicked>(item));
    LabelOf(remove).SetText("X");
    return item;
}

void FriendsListPresenter::CopyPlayerIdButtonClicked()
{
    Click();
    Publish(CopyToClipboardMessage{playerId->GetText()});
}

void FriendsListPresenter::AddFriendButtonClicked()
{
    Click();
    const std::string id = newFriendId->GetText();
    newFriendId->SetText(id.empty() ? Window::ClipboardText() : "");
    if (!id.empty())
        Publish(AddFriendMessage{id});
}

void FriendsListPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    RequestMenuBars(composer, screen, NavigationBarButtonType::Friends);
    PresentFighterAboveList(composer, screen, Area::friends, "Wave");
    composer.FunctionNode(
        [instance = screen.instance, text = playerId] {
            if (text)
                text->SetText(SignedInPlayer(instance->GetSilently()));
        },
        screen.instance);
    PresentFriends(composer, screen);
}

void FriendsListPresenter::PresentFriends(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto model = screen.Model<IObservableFriendsListModel>(composer);
    const auto system = screen.Model<IObservableFriendsSystem>(composer);
    const auto ids = composer.ReactiveDictionary<int, std::string>();
    const auto count = composer.ReactiveProperty(0);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto sorting = GetValue(subscriptions, model);
        const auto friends = GetValue(subscriptions, system);
        if (!view || !sorting || !friends)
            return;
        const FriendsListSortingOption option = GetValue(subscriptions, sorting->SortingOption());
        Localized(*view->sortingOption).SetReference("Core", k_sortingOptionKeys[static_cast<std::size_t>(option)]);
        const auto list = GetValue(subscriptions, friends->Friends());
        const auto sorted = SortFriends(list ? *list : std::vector<std::string>(), option, *friends);
        const int size = static_cast<int>(sorted.size());
        for (int i = 0; i < size; ++i)
            ids->Set(i, sorted[static_cast<std::size_t>(i)]);
        count->SetValue(size);
        view->noFriends->SetActive(size == 0);
        view->scrollView->content->SetSizeDelta({0, k_header + k_padding + k_rowStep * static_cast<float>(size)});
    });

    // Rows are keyed by index: after sorting, a row just shows another friend.
    const auto idByPlace = composer.Convert(ids);
    composer.FactoryNode(
        CountUpPerFrame(composer, composer.Convert(count), *screen.scope),
        [=, content = scrollView->content, instance = screen.instance,
         scope = screen.scope](NodeGroupComposer& child, int index) {
            if (!content)
                return;
            SceneObject& slot = content->AddChild(
                "Slot", Top(k_rowStep).Inset(Space::usual, 0).Down(k_header + k_rowStep * static_cast<float>(index)));
            child.RegisterOnDispose([slot = Ref(slot)] { Destroy(slot); });
            FriendItemPresenter& item = Instantiate(child, k_friendItem, slot);
            item.Present(child, instance, SharedValue<std::string>(CreateAccessor(idByPlace, index)), *scope);
            SlideIn(item, index);
        });
}

FriendsListPresenter& BuildFriendsList(SceneObject& root)
{
    constexpr float k_button = 270;
    auto& view = AddScreen<FriendsListPresenter>(root);
    root.Add<AreaColors>(Area::friends);
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};

    // The player's own id, beside the fighter's head.
    Plate& own = AddPanel(
        safe, At({0, 1}, 370, 130).Right(24).Down(k_barsAbove + 16),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean});
    AddText(own, Top(60).Inset(34, 0).Down(8), Type::small.Left(), "friends-list.your-id");
    view.playerId = AddText(own, Bottom(60).Inset(24, 0).Up(8), Type::small.Left());
    view.playerId->SetRich(false);
    view.playerId->SetWraps(false);
    view.playerId->SetSmallestSize(Type::small.size);
    AddButton(
        safe, At({1, 1}, k_button, Space::touch).Left(36).Down(k_barsAbove + 16), Look::quiet, "friends-list.copy",
        Call<&FriendsListPresenter::CopyPlayerIdButtonClicked>(view));

    SceneObject& list = AddListGround(safe, k_barsBelow);
    view.scrollView = AddScrollView(list, Fill());
    SceneObject& content = *view.scrollView->content;
    SceneObject& add = content.AddChild("Add", Top(Space::touch).Inset(Space::usual, 0).Down(k_padding));
    view.newFriendId =
        AddField(add, {{0, 0}, {1, 1}, {0, 0.5F}, {}, {-k_button - Space::usual, 0}}, "friends-list.friends-id");
    view.newFriendId->onSubmitted.Add(Call<&FriendsListPresenter::AddFriendButtonClicked>(view));
    AddButton(
        add, At({1, 0.5F}, k_button, Space::touch), Look::reward, "friends-list.add",
        Call<&FriendsListPresenter::AddFriendButtonClicked>(view));

    SceneObject& sorting =
        content.AddChild("Sorting", Top(k_sorting).Inset(Space::usual, 0).Down(k_padding + Space::touch + k_padding));
    view.sortingOption = AddText(sorting, Fill().Inset(170, 0), Type::label);
    view.sortingOption->SetWraps(false);
    view.sortingOption->SetSmallestSize(Type::small.size);
    const auto addStep = [&](float side, const char* sign, Click click) {
        LabelOf(AddButton(sorting, At({side, 0.5F}, 150, k_sorting - 16), Look::quiet, "", std::move(click)))
            .SetText(sign);
    };
    addStep(0, "<", Publish<PreviousFriendsListSortingMessage>(view));
    addStep(1, ">", Publish<NextFriendsListSortingMessage>(view));

    Text& alone = AddText(content, Top(240).Inset(100, 0).Down(k_header), Type::strong, "friends-list.empty");
    view.noFriends = alone.Object();
    for (Text* text : {view.sortingOption.Get(), &alone})
        text->SetColor(Palette::bone);
    return view;
}

} // namespace ZUB
