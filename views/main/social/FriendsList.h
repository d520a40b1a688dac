#pragma once

#include "framework/messaging/FriendsMessages.h"
#include "framework/screens/FriendsListModel.h"
#include "metagame/IFriendsSystem.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

#include <array>

namespace Platform
{
class Image;
class ScrollView;
class Text;
class TextField;
} // namespace Platform

namespace ZUB
{

class Disc;

// One friend's row.
class FriendItemPresenter : public ViewBase
{
public:
    Platform::Ref<Platform::SceneObject> challenge;
    Platform::Ref<Platform::SceneObject> acceptChallenge;
    Platform::Ref<Platform::SceneObject> onlinePanel;
    Platform::Ref<Platform::SceneObject> offlinePanel;
    Platform::Ref<Disc> statusDot;
    Platform::Ref<Platform::Image> avatarRenderImage;
    std::array<Platform::Ref<Platform::Text>, 2> texts; // name and trophies, in the visible panel's text colour

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model,
        const SharedValue<std::string>& friendId, Platform::Scope& resolver);

    const std::string& FriendId() const { return _friendId; }

    void ChallengeFriendClicked() { PublishFor<ChallengeFriendMessage>(); }
    void AcceptChallengeClicked() { PublishFor<AcceptChallengeMessage>(); }
    void RemoveFriendClicked() { PublishFor<RemoveFriendMessage>(); }

private:
    template <typename TMessage>
    void PublishFor()
    {
        Click();
        Publish(TMessage{_friendId});
    }

    std::string _friendId;
};

FriendItemPresenter& BuildFriendItem(Platform::SceneObject& root);
inline constexpr Platform::Template<FriendItemPresenter> k_friendItem{"FriendItem", BuildFriendItem};

class FriendsListPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::Text> playerId;
    Platform::Ref<Platform::TextField> newFriendId;
    Platform::Ref<Platform::Text> sortingOption;
    Platform::Ref<Platform::ScrollView> scrollView;
    Platform::Ref<Platform::SceneObject> noFriends; // a hint, shown while the list is empty

    void CopyPlayerIdButtonClicked();
    // Adds the friend whose id is in the text field. If the field is empty, pastes an id from the clipboard instead.
    void AddFriendButtonClicked();

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void PresentFriends(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
};

FriendsListPresenter& BuildFriendsList(Platform::SceneObject& root);
inline constexpr Platform::Template<FriendsListPresenter> k_friendsList{"FriendsList", BuildFriendsList};

// Sorts by the friends' current profiles and statuses.
std::vector<std::string>
SortFriends(std::vector<std::string> ids, FriendsListSortingOption option, const IObservableFriendsSystem& friends);

} // namespace ZUB
