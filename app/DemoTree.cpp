#include "app/BattleTree.h"
#include "app/demo/DemoNodes.h"
#include "app/GameTree.h"
#include "app/LoadoutTree.h"
#include "flow/DialogNodes.h"
#include "flow/HomeNode.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/StoreMessages.h"
#include "framework/screens/MessageModel.h"

// Nodes are made before those that lead to them from above, so read each function from its end.
namespace ZUB
{
namespace
{

// For messages that lead to screens which a demo doesn't have: it says so, and the player stays.
template <PlainMessage... Messages>
void AddMissingFlows(NavigationTree::Builder& builder)
{
    const auto tell = [](const auto&, Platform::Scope& container) {
        container.Resolve<IMessageModel>()->NewMessage(ZUB::Messages::DemoFeatureNotAvailable);
        return NavigationCommand();
    };
    (builder.AddMessageHandler<Messages>(tell), ...);
}

} // namespace

GameTree CreateDemoTree()
{
    NavigationTree::Builder builder;
    auto& failure = builder.Add<ExceptionDialogNode>({}, DialogViewData{.id = "UnhandledExceptionDialog"});
    builder.SetExceptionNode(failure);
    AddMissingFlows<
        OpenStoreMessage, BuyCoinsMessage, BuyDropsMessage, OpenFriendsListMessage, OpenRankingsMessage,
        OpenSettingsMessage, UpgradeCardMessage>(builder); // first, so that they count

    auto& avatar = builder.Add<HandleOpenAvatarEditorNode>();
    builder.AddMessageHandler<OpenAvatarEditorMessage>(CommandTo{avatar});
    auto& home = builder.Add<HomeNode>({AddDemoFight(builder), AddLoadout(builder), avatar});
    builder.AddMessageHandler<OpenHomeMessage>(CommandTo{home});
    auto& execution = builder.Add<DemoExecutionNode>({home});
    execution.nextCommandFactory = CommandTo{home};
    auto& load = builder.Add<DemoLoadPlayerDataNode>();
    load.nextCommandFactory = CommandTo{execution};
    auto& demo = builder.Add<DemoNode>({load, execution});
    failure.nextCommandFactory = CommandTo{load};
    return {builder.Build(builder.Add<NavigationHubNode>({demo})), load.CreateCommand()};
}

} // namespace ZUB
