#include "tools/hands/FickleFriend.h"

#include "framework/screens/FriendsSystemModel.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IZUBApi.h"
#include "platform/container/ScopeBuilder.h"
#include "tools/hands/Chance.h"
#include "tools/hands/HeldGame.h"
#include "tools/hands/Messages.h"

using namespace ZUB;

FickleFriend::FickleFriend(HeldGame& player)
    : _player(player), _game(
                           player.frames, {.dataFolder = player.DataFolder(), .device = "friend", .isStepped = true},
                           [this](Platform::ScopeBuilder& builder) {
                               builder.RegisterInstance(std::ref(_graphics)).As<IGraphicsDevice>();
                           })
{
    constexpr int k_signIn = 180; // frames until the friend is signed in
    for (int i = 0; i < k_signIn; ++i)
        player.Step();
    _id = _game.Root().Resolve<BackendClient>()->PlayerId();
    if (const auto api = Find<IZUBAppApi>(*player.game))
        api->AddFriend(_id).Forget();
    if (const auto api = Find<IZUBAppApi>(_game))
        api->AddFriend(player.client->PlayerId()).Forget();
    // Resolves the node group to create it, because this game has no views that would do so.
    if (Find<IFriendsSystemNodeGroup>(_game))
        Find<IFriendsSystemModel>(_game)->SetDirty();
}

void FickleFriend::Act(Chance& chance, Findings& findings)
{
    const std::string player = R"( {"friendId": ")" + _player.client->PlayerId() + "\"}";
    PublishOneOf(
        _game,
        {"RejectMessage", "AcceptMessage", "CancelMessage", "BackMessage", "QuitMessage", "OpenHomeMessage",
         "OpenFriendsListMessage", "OpenFriendsListMessage", "AddFriendMessage" + player,
         "ChallengeFriendMessage" + player, "ChallengeFriendMessage" + player, "AcceptChallengeMessage" + player,
         "AcceptChallengeMessage" + player},
        chance, findings);
}
