#include "app/GameTree.h"

#include "app/AppNodes.h"
#include "app/AvatarTree.h"
#include "app/BattleTree.h"
#include "app/LoadoutTree.h"
#include "app/MenuTree.h"
#include "flow/DialogNodes.h"
#include "flow/HomeNode.h"
#include "flow/LinkNodes.h"
#include "flow/settings/SettingsNodes.h"
#include "flow/SignInNodes.h"
#include "flow/StartUpNodes.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/MessageModel.h"
#include "metagame/IZUBApi.h"

#include <nlohmann/json.hpp>

// Child nodes are created before their parents, so read each function from its end.
namespace ZUB
{
namespace
{

using Builder = NavigationTree::Builder;

constexpr const char* k_storageFailed = "StorageFailedDialog";

// A sign-in, with dialogs for its failures: the player can retry, or reject to sign in with the fallback.
template <typename TSignIn>
NavigationNodeBase&
AddSignInWith(Builder& builder, NavigationNodes& nodes, const char* failureId, NavigationNodeBase* fallback = nullptr)
{
    auto& signIn = builder.Add<TSignIn>();
    NavigationNodeBase& otherwise = fallback ? *fallback : signIn;
    nodes.emplace_back(signIn);
    const auto addFailure = [&](const char* id) {
        auto& failure = AddDialog(builder, id);
        failure.nextCommandFactory = CommandTo{signIn};
        failure.failCommandFactory = CommandTo{otherwise};
        failure.cancelCommandFactory = CommandTo{otherwise}; // same as reject, because the sign-in can't be skipped
        nodes.emplace_back(failure);
        return CommandTo{failure};
    };
    signIn.failCommandFactory = addFailure(failureId);
    signIn.storageFailedCommandFactory = addFailure(k_storageFailed);
    return signIn;
}

NavigationHubNode& AddSignIn(Builder& builder)
{
    NavigationNodes nodes;
    auto& device =
        AddSignInWith<LoginWithAndroidDeviceIdWithScreenNode>(builder, nodes, "FailedToLoginWithAndroidIdDialog");
    auto& googlePlay =
        AddSignInWith<LoginWithGooglePlayWithScreenNode>(builder, nodes, "FailedToLoginWithGooglePlayDialog", &device);
    auto& facebook =
        AddSignInWith<LoginWithFacebookWithScreenNode>(builder, nodes, "FailedToLoginWithFacebookDialog", &device);

    auto& choose = builder.Add<ChooseLoginMethodFromAuthConfigNode>();
    choose.nextCommandFactory = CommandTo{device};
    choose.platformLoginCommandFactory = CommandTo{googlePlay};
    choose.facebookLoginCommandFactory = CommandTo{facebook};
    nodes.insert(nodes.begin(), choose);
    return builder.Add<LoginWithSplashNode>(nodes);
}

struct PlayerLoading
{
    NavigationHubNode& hub;
    LoadPlayerDataNode& load;
};

// Loads the player and retries until that succeeds, because nobody can play without their own data.
PlayerLoading AddPlayerLoading(Builder& builder)
{
    auto& load = builder.Add<LoadPlayerDataNode>();
    const auto addFailure = [&](const char* id) -> NavigationNodeBase& {
        auto& failure = AddDialog(builder, id);
        failure.nextCommandFactory = CommandTo{load};
        failure.failCommandFactory = CommandTo{load};
        failure.cancelCommandFactory = CommandTo{load};
        return failure;
    };
    auto& unreachable = addFailure("FailedToLoadPlayerDataDialog");
    auto& storage = addFailure(k_storageFailed);
    load.failCommandFactory = CommandTo{unreachable};
    load.storageFailedCommandFactory = CommandTo{storage};
    return {builder.Add<NavigationHubNode>({load, unreachable, storage}), load};
}

NavigationHubNode& AddStartUp(Builder& builder)
{
    const auto reloading = AddPlayerLoading(builder);
    auto& setTutorialComplete = builder.Add<SetTutorialCompleteNode>();
    setTutorialComplete.nextCommandFactory = CommandTo{reloading.hub};
    auto& tutorial = builder.Add<NavigationHubNode>({setTutorialComplete, reloading.hub});

    auto& checkTutorial = builder.Add<CheckFirstTimeTutorialNode>();
    checkTutorial.tutorialCommandFactory = CommandTo{tutorial};
    auto& initializeServices = builder.Add<InitializeCloudServicesNode>();
    initializeServices.nextCommandFactory = CommandTo{checkTutorial};
    const auto loading = AddPlayerLoading(builder);
    loading.load.nextCommandFactory = CommandTo{initializeServices};
    auto& signIn = AddSignIn(builder);
    signIn.nextCommandFactory = CommandTo{loading.hub};
    return builder.Add<AppInitializationNode>({signIn, loading.hub, initializeServices, checkTutorial, tutorial});
}

// Links an identity to the account. If another account already has it, the player chooses between the accounts.
template <typename TLink, typename TCollect, typename TSwitchAccount>
NavigationHubNode& AddLinking(
    Builder& builder, NavigationNodeBase& reload, const char* providerName, const char* confirmLinkId,
    const char* confirmSwitchId)
{
    auto& switchAccount = builder.Add<TSwitchAccount>();
    switchAccount.nextCommandFactory = CommandTo{reload};
    auto& confirmSwitch = AddDialog(builder, confirmSwitchId);
    confirmSwitch.nextCommandFactory = CommandTo{switchAccount};

    auto& forceLink = builder.Add<TLink>({}, true);
    forceLink.nextCommandFactory = CommandTo{reload};
    auto& confirmLink = AddDialog(builder, confirmLinkId);
    confirmLink.nextCommandFactory = CommandTo{forceLink};

    auto& choose = builder.Add<LinkConflictDialogNode>(
        {}, LinkConflictDialogViewData{std::make_shared<Platform::LocalizedString>("Core", providerName)});
    choose.forceLinkCommandFactory = CommandTo{confirmLink};
    choose.loginToOtherAccountCommandFactory = CommandTo{confirmSwitch};
    auto& collect = builder.Add<TCollect>();
    collect.nextCommandFactory = CommandTo{choose};
    auto& conflict =
        builder.Add<LinkConflictNode>({collect, choose, confirmLink, forceLink, confirmSwitch, switchAccount});

    auto& link = builder.Add<TLink>({}, false);
    link.conflictCommandFactory = CommandTo{conflict};
    return builder.Add<NavigationHubNode>({link, conflict});
}

SettingsNode& AddSettings(Builder& builder, const BattleFlows& battles)
{
    const auto reloading = AddPlayerLoading(builder);
    auto& linkFacebook = AddLinking<LinkFacebookNode, CollectLinkFacebookConflictDataNode, LoginWithFacebookNode>(
        builder, reloading.hub, "facebook.name", "LinkWithFacebookConfirmationDialog",
        "LoginWithFacebookConfirmationDialog");
    builder.AddMessageHandler<LinkFacebookMessage>(CommandTo{linkFacebook});
    auto& linkPlatform = AddLinking<LinkGooglePlayNode, CollectLinkGooglePlayConflictDataNode, LoginWithGooglePlayNode>(
        builder, reloading.hub, "google-play.name", "LinkWithGooglePlayConfirmationDialog",
        "LoginWithGooglePlayConfirmationDialog");
    builder.AddMessageHandler<LinkPlatformMessage>(CommandTo{linkPlatform});

    auto& audio = builder.Add<AudioSettingsNode>();
    builder.AddMessageHandler<OpenAudioSettingsMessage>(CommandTo{audio});
    auto& advanced = builder.Add<AdvancedSettingsNode>();
    builder.AddMessageHandler<OpenAdvancedSettingsMessage>(CommandTo{advanced});
    auto& video = builder.Add<VideoSettingsNode>({advanced});
    builder.AddMessageHandler<OpenVideoSettingsMessage>(CommandTo{video});
    auto& language = builder.Add<LanguageSettingsNode>();
    builder.AddMessageHandler<OpenLanguageSettingsMessage>(CommandTo{language});

    auto& settings = builder.Add<SettingsNode>(
        {audio, video, language, reloading.hub, linkFacebook, linkPlatform, battles.tutorial, battles.test});
    builder.AddMessageHandler<OpenSettingsMessage>(CommandTo{settings});
    return settings;
}

HomeNode& AddHome(Builder& builder)
{
    const BattleFlows battles = AddBattles(builder);
    auto& offerTutorial = AddDialog(builder, "PlayTutorialConfirmationDialog");
    offerTutorial.nextCommandFactory = CommandTo{battles.tutorial};
    auto& pendingTutorial = builder.Add<NavigationHubNode>({offerTutorial, battles.tutorial});

    NavigationNodes menus = AddMenus(builder, battles.friendly);
    menus.insert(
        menus.end(), {AddSettings(builder, battles), AddLoadout(builder), AddAvatarEditor(builder), battles.random,
                      pendingTutorial});
    auto& home = builder.Add<HomeNode>(menus);
    home.runPendingTutorialCommandFactory = CommandTo{pendingTutorial};
    builder.AddMessageHandler<OpenHomeMessage>(CommandTo{home});
    return home;
}

template <PlainMessage TMessage>
void AddUnavailableFeature(Builder& builder, const char* name)
{
    builder.AddMessageHandler<TMessage>([name](const auto&, Platform::Scope& container) {
        container.Resolve<IMessageModel>()->NewMessage(Messages::ComingSoon);
        WriteEvent(container, "player_feature_not_available_yet", {{"Feature", name}});
        return NavigationCommand();
    });
}

} // namespace

GameTree CreateNavigationTree()
{
    Builder builder;
    auto& failure = builder.Add<ExceptionDialogNode>({}, DialogViewData{.id = "UnhandledExceptionDialog"});
    builder.SetExceptionNode(failure);

    auto& homeHub = builder.Add<NavigationHubNode>({AddHome(builder)});
    auto& execution = builder.Add<AppExecutionNode>({homeHub});
    execution.nextCommandFactory = CommandTo{homeHub}; // going back from the home screen opens it again
    auto& startUp = AddStartUp(builder);
    startUp.nextCommandFactory = CommandTo{execution};
    auto& app = builder.Add<AppNode>({startUp, execution});

    // Navigation starts here, and restarts here after a failure.
    auto& start = builder.Add<SimpleRedirectNode>();
    start.nextCommandFactory = CommandTo{startUp};
    failure.nextCommandFactory = CommandTo{start};

    AddUnavailableFeature<SetActiveDeckSlotMessage>(builder, "Deck Slot");
    AddUnavailableFeature<SecondaryBasicStateSetSlotMessage>(builder, "Secondary Basic Set");
    AddUnavailableFeature<TogglePreviewMessage>(builder, "Card Preview");
    return {builder.Build(builder.Add<NavigationHubNode>({start, app})), start.CreateCommand()};
}

} // namespace ZUB
