#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/MessageBus.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/navigation/ExceptionNodeBase.h"
#include "framework/navigation/NavigationHubNode.h"
#include "framework/navigation/NavigationNode.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "framework/navigation/NavigationTree.h"
#include "framework/screens/NavigationParameters.h"
#include "framework/screens/Screens.h"
#include "framework/screens/ScreenStackModel.h"
#include "framework/screens/StoreModel.h"
#include "platform/base/Bin.h"
#include "platform/base/CountedMemory.h"
#include "platform/base/LogCapture.h"
#include "platform/container/ScopeBuilder.h"
#include "propagator/NodeGraph.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;
using Propagator::PriorityInterval;

// Shows its screen while it runs.
template <typename TScreen>
class ScreenNode : public NavigationNode, public ILocalScopedNavigationNode, public IOnStartNavigationNode
{
public:
    using NavigationNode::NavigationNode;

    void ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder) override
    {
        builder.RegisterInstance(std::string("local"));
        builder.Register<StoreModel>();
    }
    void OnStart(NodeExecutionEnvironment& environment) override
    {
        environment.Resolve<StoreModel>()->SetCurrentSection("Coins");
        environment.PushScreenAutoRelease<TScreen>();
    }
};

class Leaf final : public SimpleNavigationLeafNodeBase
{
public:
    using Action = std::function<Task<NavigationCommand>(NavigationCommand, Scope&, CancellationToken)>;

    Leaf(const NodePlace& place, Action action) : SimpleNavigationLeafNodeBase(place), _action(std::move(action)) {}

protected:
    Task<NavigationCommand>
    Execute(NavigationCommand command, Scope& container, CancellationToken cancellation) override
    {
        return _action(std::move(command), container, std::move(cancellation));
    }

private:
    Action _action;
};

// Like the app's ExceptionDialogNode: a dialog that follows nextCommandFactory when it is accepted.
class ExceptionDialog final : public ExceptionNodeBase, public IOnStartNavigationNode
{
public:
    using ExceptionNodeBase::ExceptionNodeBase;

    void OnStart(NodeExecutionEnvironment& environment) override
    {
        environment.PushScreenAutoRelease<OptionsDialogScreen>();
    }

    std::string message;

protected:
    Task<NavigationCommand>
    Execute(NavigationCommand command, Scope& container, CancellationToken cancellation) override
    {
        message = command.TryGetParameter<ExceptionWrapper>()->ToJson();
        const auto bus = container.Resolve<IMessageBusSubscriber>();
        co_await WaitForSimpleMessage<AcceptMessage>(*bus, cancellation);
        co_return nextCommandFactory();
    }
};

class NavigationTest : public testing::Test
{
protected:
    ~NavigationTest() override
    {
        source.Cancel();
        tree.reset();
        root.reset();
        Platform::Bin::Empty();
    }

    void Run(NavigationNodeBase& rootNode, NavigationNodeBase& target)
    {
        tree = builder.Build(rootNode);
        run = tree->Run(target.CreateCommand(), root, source.Token());
    }

    std::string Screens() const
    {
        std::string names;
        for (const auto& screen : stack.ScreenStack()->GetSilently())
            names += (names.empty() ? "" : " ") + screen->ControllerType().Name();
        return names;
    }

    template <PlainMessage T>
    std::string After(T message)
    {
        bus.Publish(std::move(message));
        graph.Propagate(true);
        Platform::Bin::Empty();
        return Screens();
    }

    Platform::Log::Capture log;
    MessageBus bus;
    Propagator::NodeGraph graph;
    ScreenStackModel stack{graph, PriorityInterval(0, 1000)};
    std::shared_ptr<Scope> root = Scope::Create("Root", [this](ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(bus)).As<IMessageBusPublisher, IMessageBusSubscriber>();
        builder.RegisterInstance(std::ref(graph));
        builder.RegisterInstance(std::ref(stack)).As<IScreenStackModel>();
        builder.RegisterInstance(PriorityInterval(1000, 9000));
    });
    Platform::CancellationSource source;
    NavigationTree::Builder builder;
    std::unique_ptr<NavigationTree> tree;
    Task<> run;
};

TEST_F(NavigationTest, MessagesLeadThroughTheTree)
{
    auto& audio = builder.Add<ScreenNode<AudioSettingsScreen>>();
    auto& settings = builder.Add<ScreenNode<SettingsScreen>>({audio});
    auto& store = builder.Add<ScreenNode<StoreScreen>>();
    auto& storeHub = builder.Add<NavigationHubNode>({store});
    auto& home = builder.Add<ScreenNode<HomeScreen>>({settings, storeHub});
    auto& redirect = builder.Add<SimpleRedirectNode>();
    redirect.nextCommandFactory = CommandTo{home};
    builder.AddMessageHandler<OpenHomeMessage>(CommandTo{home});
    builder.AddMessageHandler<OpenAudioSettingsMessage>(CommandTo{audio});
    builder.AddMessageHandler<OpenStoreMessage>(CommandTo{storeHub});
    Run(builder.Add<NavigationHubNode>({redirect, home}), redirect);

    EXPECT_EQ(Screens(), "HomeScreen");
    EXPECT_EQ(After(OpenAudioSettingsMessage()), "HomeScreen SettingsScreen AudioSettingsScreen")
        << "with all on the way";
    EXPECT_EQ(After(BackMessage()), "HomeScreen SettingsScreen");
    EXPECT_EQ(After(OpenStoreMessage()), "HomeScreen StoreScreen") << "from one branch to the other";
    EXPECT_EQ(After(BackMessage()), "HomeScreen");
    EXPECT_EQ(After(OpenHomeMessage()), "HomeScreen") << "a command to the waiting node itself is none";
    EXPECT_EQ(After(OpenAudioSettingsMessage()), "HomeScreen SettingsScreen AudioSettingsScreen");
    EXPECT_EQ(After(OpenHomeMessage()), "HomeScreen");
    EXPECT_EQ(log.Texts(Platform::Log::Level::Error), std::vector<std::string>());

    EXPECT_FALSE(run.HasEnded());
    EXPECT_EQ(After(BackMessage()), "");
    EXPECT_TRUE(run.IsCompleted());
}

TEST_F(NavigationTest, ScreensAreLoggedAndHiddenInTheOrderOfPushing)
{
    struct TwoScreens final : ScreenNode<HomeScreen>
    {
        using ScreenNode::ScreenNode;
        void OnStart(NodeExecutionEnvironment& environment) override
        {
            ScreenNode::OnStart(environment);
            environment.PushScreenAutoRelease<StoreScreen>();
        }
    };
    auto& node = builder.Add<TwoScreens>();
    Run(node, node);
    EXPECT_EQ(stack.ScreenStack()->GetSilently()->at(1)->Priority(), 1);
    EXPECT_EQ(*stack.ScreenStack()->GetSilently()->at(1)->Container()->Resolve<std::string>(), "local");
    bus.Publish(BackMessage());
    EXPECT_EQ(
        log.Texts(Platform::Log::Level::Info), (std::vector<std::string>{
                                                   "Show screen: HomeScreen", "Show screen: StoreScreen",
                                                   "Hide screen: HomeScreen", "Hide screen: StoreScreen"}));
}

TEST_F(NavigationTest, AScreensOwnHandlersComeBeforeThoseOfTheTree)
{
    std::string answers;
    auto& store = builder.Add<ScreenNode<StoreScreen>>();
    auto& home = builder.Add<ScreenNode<HomeScreen>>({store});
    home.AddMessageHandler<UseCardMessage>([&](const UseCardMessage& message, Scope& scope) {
        answers += message.cardItemId + " " + *scope.Resolve<std::string>() + ",";
        return NavigationCommand();
    });
    builder.AddMessageHandler<UseCardMessage>(CommandTo{store});
    builder.AddMessageHandler<OpenStoreMessage>(CommandTo{store});
    Run(home, home);

    EXPECT_EQ(After(UseCardMessage{"Fist"}), "HomeScreen") << "an answer without a command stays";
    EXPECT_EQ(After(UseCardMessage{"Kick"}), "HomeScreen");
    EXPECT_EQ(answers, "Fist local,Kick local,");
    EXPECT_EQ(After(OpenStoreMessage()), "HomeScreen StoreScreen");
    EXPECT_EQ(After(UseCardMessage{"Fist"}), "HomeScreen StoreScreen") << "the other screen hears only the tree's";
    EXPECT_EQ(answers, "Fist local,Kick local,");
}

TEST_F(NavigationTest, MessagesAreLostWhileAHandlerWorks)
{
    Platform::CompletionSource<> answer;
    int asked = 0;
    auto& home = builder.Add<ScreenNode<HomeScreen>>();
    home.AddMessageHandler<UseCardMessage>(
        [&asked, &answer](const UseCardMessage& message, Scope&, CancellationToken) -> Task<NavigationCommand> {
            ++asked;
            co_await answer.GetTask();
            co_return message.cardItemId == "Fist" ? NavigationCommand::Back() : NavigationCommand();
        });
    Run(home, home);

    bus.Publish(UseCardMessage{"Fist"});
    bus.Publish(UseCardMessage{"Fist"});
    bus.Publish(BackMessage());
    EXPECT_FALSE(run.HasEnded());
    EXPECT_EQ(asked, 1);
    answer.TrySetResult();
    EXPECT_TRUE(run.IsCompleted()) << "the message lives as long as its handler works";
}

TEST_F(NavigationTest, AFailureLeadsToTheExceptionNodeUnderItsParent)
{
    auto& exception = builder.Add<ExceptionDialog>();
    builder.SetExceptionNode(exception);
    auto& failing = builder.Add<Leaf>({}, [](auto, auto&, auto) -> Task<NavigationCommand> {
        throw std::runtime_error("No \"connection\"");
        co_return {};
    });
    auto& audio = builder.Add<ScreenNode<AudioSettingsScreen>>({failing});
    auto& settings = builder.Add<ScreenNode<SettingsScreen>>({audio});
    auto& home = builder.Add<ScreenNode<HomeScreen>>({settings});
    auto& redirect = builder.Add<SimpleRedirectNode>();
    exception.nextCommandFactory = CommandTo{redirect};
    redirect.nextCommandFactory = CommandTo{home};
    builder.AddMessageHandler<StartFightMessage>(CommandTo{failing});
    Run(builder.Add<NavigationHubNode>({redirect, home}), redirect);

    EXPECT_EQ(After(StartFightMessage()), "HomeScreen SettingsScreen AudioSettingsScreen OptionsDialogScreen");
    EXPECT_EQ(exception.message, R"("No \"connection\"")");
    EXPECT_EQ(After(AcceptMessage()), "HomeScreen") << "the flow starts anew";
    EXPECT_EQ(Scope::OpenCount(), 2);
}

TEST_F(NavigationTest, AFailingScreenIsGoneBeforeTheDialogShows)
{
    auto& exception = builder.Add<ExceptionDialog>();
    builder.SetExceptionNode(exception);
    auto& store = builder.Add<ScreenNode<StoreScreen>>();
    store.AddMessageHandler<UseCardMessage>(
        [](const auto&, auto&) -> NavigationCommand { throw std::runtime_error("No"); });
    auto& home = builder.Add<ScreenNode<HomeScreen>>({store});
    Run(home, store);

    EXPECT_EQ(Screens(), "HomeScreen StoreScreen");
    EXPECT_EQ(After(UseCardMessage()), "HomeScreen OptionsDialogScreen");
    EXPECT_EQ(After(AcceptMessage()), "HomeScreen");
}

TEST_F(NavigationTest, WithoutAnExceptionNodeAFailureLeavesTheTree)
{
    auto& failing = builder.Add<Leaf>({}, [](auto, auto&, auto) -> Task<NavigationCommand> {
        throw std::runtime_error("No");
        co_return {};
    });
    Run(builder.Add<NavigationHubNode>({failing}), failing);
    EXPECT_TRUE(run.IsFailed());
}

TEST_F(NavigationTest, ACancellationEndsAllRunsFromTheInnermost)
{
    builder.SetExceptionNode(builder.Add<ExceptionDialog>());
    auto& audio = builder.Add<ScreenNode<AudioSettingsScreen>>();
    auto& settings = builder.Add<ScreenNode<SettingsScreen>>({audio});
    auto& home = builder.Add<ScreenNode<HomeScreen>>({settings});
    Run(home, audio);
    log.entries.clear();

    source.Cancel();
    EXPECT_TRUE(run.IsCancelled());
    EXPECT_EQ(
        log.Texts(Platform::Log::Level::Info),
        (std::vector<std::string>{
            "Hide screen: AudioSettingsScreen", "Hide screen: SettingsScreen", "Hide screen: HomeScreen"}));
    EXPECT_EQ(bus.SubscriberCount(), 0);
}

// Vetoes its exit twice.
class Reluctant final : public ScreenNode<StoreScreen>, public IOnWillExitNavigationNode
{
public:
    using ScreenNode::ScreenNode;

    Task<bool> OnWillExit(NodeExecutionEnvironment& environment, CancellationToken) override
    {
        asked += environment.command ? "c" : "b";
        if (asked.size() < 3)
            environment.command = {};
        return Task<bool>::FromResult(asked.size() < 3);
    }

    std::string asked;
};

TEST_F(NavigationTest, ANodeCanRefuseToBeLeft)
{
    auto& store = builder.Add<Reluctant>();
    auto& settings = builder.Add<ScreenNode<SettingsScreen>>();
    auto& home = builder.Add<ScreenNode<HomeScreen>>({store, settings});
    builder.AddMessageHandler<OpenSettingsMessage>(CommandTo{settings});
    Run(home, store);

    EXPECT_EQ(After(BackMessage()), "HomeScreen StoreScreen");
    EXPECT_EQ(After(OpenSettingsMessage()), "HomeScreen StoreScreen");
    EXPECT_EQ(After(OpenSettingsMessage()), "HomeScreen SettingsScreen");
    EXPECT_EQ(store.asked, "bcc");
}

// Records its models' priority intervals.
class ScopedHub final : public NavigationHubNode, public IScopedNavigationNode
{
public:
    ScopedHub(const NodePlace& place, std::vector<PriorityInterval>& intervals)
        : NavigationHubNode(place), _intervals(intervals)
    {}

    void Configure(const NavigationCommand&, Scope&, ScopeBuilder& builder) override
    {
        builder.OnBuilt([this](Scope& scope) { _intervals.push_back(*scope.Resolve<PriorityInterval>()); });
    }

private:
    std::vector<PriorityInterval>& _intervals;
};

TEST_F(NavigationTest, ModelsOfInnerScopesRunAfterThoseOfOuterScopes)
{
    std::vector<PriorityInterval> intervals;
    NavigationNodeBase* node = &builder.Add<ScreenNode<HomeScreen>>();
    auto& target = *node;
    for (int i = 0; i < 4; ++i)
        node = &builder.Add<ScopedHub>({*node}, intervals);
    Run(*node, target);

    EXPECT_EQ(intervals, (std::vector<PriorityInterval>{{1500, 9000}, {1968, 9000}, {2407, 9000}, {2819, 9000}}));
}

TEST_F(NavigationTest, AScopeThatIsTooNarrowIsAFailure)
{
    const auto narrow = root->CreateChild(
        "Narrow", [](Scope&, ScopeBuilder& builder) { builder.RegisterInstance(PriorityInterval(0, 15)); });
    auto& home = builder.Add<ScreenNode<HomeScreen>>();
    tree = builder.Build(home);
    run = tree->Run(home.CreateCommand(), narrow, source.Token());
    ASSERT_TRUE(run.IsFailed());
    EXPECT_EQ(
        ExceptionWrapper(run.Exception()).ToJson(),
        R"("Capacity requested is too large. Start: 0 End: 15 Requested: 16")");
}

TEST_F(NavigationTest, AScopeStaysOpenForItsClosingScreen)
{
    auto& store = builder.Add<ScreenNode<StoreScreen>>();
    Run(builder.Add<ScreenNode<HomeScreen>>({store}), store);
    auto closing = stack.ScreenStack()->GetSilently()->back();

    EXPECT_EQ(After(BackMessage()), "HomeScreen");
    EXPECT_EQ(*closing->Container()->Resolve<std::string>(), "local");
    EXPECT_EQ(Scope::OpenCount(), 3);
    closing.reset();
    EXPECT_EQ(Scope::OpenCount(), 2);
}

TEST_F(NavigationTest, ManyVisitsLeaveNothingBehind)
{
    auto& exception = builder.Add<ExceptionDialog>();
    builder.SetExceptionNode(exception);
    auto& audio = builder.Add<ScreenNode<AudioSettingsScreen>>();
    auto& settings = builder.Add<ScreenNode<SettingsScreen>>({audio});
    auto& failing = builder.Add<Leaf>({}, [](auto, auto&, auto) -> Task<NavigationCommand> {
        throw std::runtime_error("No");
        co_return {};
    });
    auto& home = builder.Add<ScreenNode<HomeScreen>>({settings, failing});
    builder.AddMessageHandler<OpenAudioSettingsMessage>(CommandTo{audio});
    builder.AddMessageHandler<OpenHomeMessage>(CommandTo{home});
    builder.AddMessageHandler<StartFightMessage>(CommandTo{failing});
    Run(home, home);

    const auto visit = [&] {
        After(OpenAudioSettingsMessage());
        After(BackMessage());
        After(OpenHomeMessage());
        After(StartFightMessage());
        After(AcceptMessage());
        log.entries.clear();
    };
    visit();
    const auto scopes = Scope::OpenCount();
    const auto subscribers = bus.SubscriberCount();
    const long allocations = Platform::s_liveAllocations;
    for (int i = 0; i < 2500; ++i) // each visit runs four screens or leaf nodes
        visit();
    EXPECT_EQ(Scope::OpenCount(), scopes);
    EXPECT_EQ(bus.SubscriberCount(), subscribers);
    EXPECT_EQ(Platform::s_liveAllocations, allocations);
}

TEST_F(NavigationTest, Leaves)
{
    struct Case
    {
        const char* name;
        std::function<NavigationCommand(NavigationNodeBase& leaf, NavigationNodeBase& next)> answer;
        const char* screens;
        std::size_t errors;
    };
    const Case cases[] = {
        {"no command leaves", [](auto&, auto&) { return NavigationCommand(); }, "HomeScreen", 0},
        {"a back leaves", [](auto&, auto&) { return NavigationCommand::Back(); }, "HomeScreen", 0},
        {"a command to itself is an error and leaves", [](auto& leaf, auto&) { return leaf.CreateCommand(); },
         "HomeScreen", 1},
        {"another command goes on from the parent", [](auto&, auto& next) { return next.CreateCommand(); },
         "HomeScreen StoreScreen", 0},
    };
    for (const auto& [name, answer, screens, errors] : cases)
    {
        SCOPED_TRACE(name);
        log.entries.clear();
        NavigationTree::Builder builder;
        NavigationNodeBase* leaf = nullptr;
        auto& store = builder.Add<ScreenNode<StoreScreen>>();
        leaf = &builder.Add<Leaf>(
            {}, [&](auto, auto&, auto) { return Task<NavigationCommand>::FromResult(answer(*leaf, store)); });
        auto& home = builder.Add<ScreenNode<HomeScreen>>({*leaf, store});
        const auto tree = builder.Build(home);
        const Platform::CancellationSource source;
        tree->Run(leaf->CreateCommand(), root, source.Token()).Forget();
        EXPECT_EQ(Screens(), screens);
        EXPECT_EQ(log.Texts(Platform::Log::Level::Error).size(), errors);
        source.Cancel();
    }
}

TEST_F(NavigationTest, AHubWithoutChildrenIsLeftAtOnce)
{
    auto& hub = builder.Add<NavigationHubNode>();
    hub.nextCommandFactory = CommandTo{hub};
    Run(hub, hub);
    EXPECT_TRUE(run.IsCompleted());
}

TEST_F(NavigationTest, ACommandThatLeadsNowhereEndsTheTree)
{
    NavigationTree::Builder other;
    auto& home = builder.Add<ScreenNode<HomeScreen>>();
    builder.AddMessageHandler<OpenStoreMessage>(CommandTo{other.Add<NavigationHubNode>()});
    Run(builder.Add<NavigationHubNode>({home}), home);
    bus.Publish(OpenStoreMessage());
    EXPECT_TRUE(run.IsCompleted());
}

TEST_F(NavigationTest, EachPushTakesOnlyItsOwnScreenAway)
{
    auto first = PushScreen<HomeScreen>(*root);
    const auto second = PushScreen<StoreScreen>(*root);
    const auto third = PushScreen<HomeScreen>(*root);
    first.Dispose();
    EXPECT_EQ(Screens(), "StoreScreen HomeScreen");
    const auto fourth = PushScreen<SettingsScreen>(*root);
    EXPECT_EQ(stack.ScreenStack()->GetSilently()->back()->Priority(), 2);
}

TEST(NavigationCommandTest, FindsTheFirstParameterThatFits)
{
    struct Special : INavigationNodeParameter
    {
        explicit Special(int number) : number(number) {}
        int number;
    };
    struct MoreSpecial final : Special
    {
        using Special::Special;
    };
    NavigationTree::Builder builder;
    auto& node = builder.Add<NavigationHubNode>();

    const NavigationCommand command(node, StoreSectionRequestData("Coins"), MoreSpecial(1), Special(2));
    EXPECT_EQ(command.TryGetParameter<StoreSectionRequestData>()->sectionId, "Coins");
    EXPECT_EQ(command.TryGetParameter<Special>()->number, 1);
    EXPECT_EQ(command.TryGetParameter<DeckMenuData>(), nullptr);
    EXPECT_EQ(node.CreateCommand().TryGetParameter<Special>(), nullptr);
}

} // namespace
} // namespace ZUB
