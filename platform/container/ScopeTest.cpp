#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/base/Bin.h"
#include "platform/base/LogCapture.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"

#include <gtest/gtest.h>

namespace Platform
{
namespace
{

using Lines = std::vector<std::string>;

// A log of what happens to the objects below.
struct Diary
{
    Lines lines;
};

class ScopeTest : public testing::Test
{
protected:
    ~ScopeTest() override
    {
        Bin::Empty();
        EXPECT_EQ(Scope::OpenCount(), 0);
    }

    std::shared_ptr<Scope> Root(const std::function<void(ScopeBuilder&)>& configure)
    {
        return Scope::Create("Root", [&](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(diary));
            builder.RegisterInstance(std::ref(loop));
            configure(builder);
        });
    }

    Lines Take() { return std::exchange(diary.lines, {}); }

    Diary diary;
    FrameLoop loop;
};

std::string Failure(const std::function<void()>& function)
{
    try
    {
        function();
    }
    catch (const InjectionError& error)
    {
        return error.what();
    }
    return "no failure";
}

struct Interval
{
    int start;
    int end;
};

struct IModel
{
    virtual ~IModel() = default;
    virtual Interval Place() const = 0;
};
struct IObservableModel : IDisposable
{};
struct IWritableModel : IDisposable
{};

// Inherits IDisposable twice, through its interfaces.
class Model : public IModel, public IObservableModel, public IWritableModel
{
public:
    using Dependencies = Inject<Diary, Interval>;
    Model(Diary& diary, Interval interval) : _diary(diary), _interval(interval) { _diary.lines.push_back("model"); }
    ~Model() override { _diary.lines.push_back("model freed"); }

    void Dispose() override { _diary.lines.push_back("model disposed"); }
    Interval Place() const override { return _interval; }

private:
    Diary& _diary;
    Interval _interval;
};

class Service : public IDisposable
{
public:
    using Dependencies = Inject<Diary, IModel, Scope>;
    Service(Diary& diary, std::shared_ptr<const IModel> model, Scope& scope)
        : model(std::move(model)), scope(scope), _diary(diary)
    {
        _diary.lines.push_back("service");
    }
    ~Service() override { _diary.lines.push_back("service freed, model at " + std::to_string(model->Place().start)); }
    void Dispose() override { _diary.lines.push_back("service disposed"); }

    std::shared_ptr<const IModel> model;
    Scope& scope;

private:
    Diary& _diary;
};

TEST_F(ScopeTest, MakesOneObjectWhenFirstAsked)
{
    auto root = Root([](ScopeBuilder& builder) {
        builder.RegisterInstance(Interval{1000, 9000});
        builder.Register<Service>();
        builder.Register<Model>().As<IModel, IObservableModel>();
    });
    EXPECT_EQ(Take(), Lines());

    auto service = root->Resolve<Service>();
    EXPECT_EQ(Take(), (Lines{"model", "service"}));
    EXPECT_EQ(service->model, root->Resolve<IModel>());
    EXPECT_EQ(&service->scope, root.get());
    EXPECT_EQ(dynamic_cast<Model*>(root->Resolve<IObservableModel>().get()), service->model.get());
    EXPECT_EQ(service->model->Place().start, 1000);

    EXPECT_FALSE(root->TryResolve<Model>()) << "it answers to the listed contracts only";
    EXPECT_FALSE(root->TryResolve<IWritableModel>());
}

TEST_F(ScopeTest, ClosesAfterItsLastHolderNewestFirst)
{
    auto given = std::make_shared<Model>(diary, Interval{});
    auto root = Root([&](ScopeBuilder& builder) {
        builder.RegisterInstance(given).As<IWritableModel>();
        builder.RegisterInstance(Interval{1000, 9000});
        builder.Register<Model>().As<IModel>();
    });
    auto child = root->CreateChild("Child", [](Scope&, ScopeBuilder& builder) { builder.Register<Service>(); });
    child->Resolve<Service>();
    child->Resolve<IWritableModel>();
    Take();

    root.reset();
    EXPECT_EQ(Scope::OpenCount(), 2) << "a child keeps its parent open";
    child.reset();
    EXPECT_EQ(Scope::OpenCount(), 0);
    EXPECT_EQ(Take(), (Lines{"service disposed", "model disposed"}));
    Bin::Empty();
    EXPECT_EQ(Take(), (Lines{"service freed, model at 1000", "model freed"}));
    given.reset();
}

TEST_F(ScopeTest, ExplicitParametersWin)
{
    int offset = 0;
    auto atOffset = [&](Registration& registration) {
        registration.WithLazy(
            [&offset](Scope& scope) { return Interval{scope.Resolve<Interval>()->start + offset, 9000}; });
    };
    auto root = Root([&](ScopeBuilder& builder) {
        builder.RegisterInstance(Interval{1000, 9000});
        builder.Register<Model>().As<IModel>().With(Interval{0, 1000});
        builder.Register<Model>().As<IWritableModel, IObservableModel>().Apply(atOffset);
        offset = 500; // the final value is set after the registration
    });
    EXPECT_EQ(root->Resolve<IModel>()->Place().start, 0);
    EXPECT_EQ(dynamic_cast<Model&>(*root->Resolve<IWritableModel>()).Place().start, 1500);
}

TEST_F(ScopeTest, ChildrenHideWhatTheirParentsHave)
{
    auto root = Root([](ScopeBuilder& builder) {
        builder.RegisterInstance(Interval{1000, 9000});
        builder.Register<Model>().As<IModel>();
    });
    auto child = root->CreateChild("Child", [](Scope& parent, ScopeBuilder& builder) {
        builder.RegisterInstance(Interval{parent.Resolve<Interval>()->start + 500, 9000});
    });
    EXPECT_EQ(child->Resolve<Interval>()->start, 1500);
    EXPECT_EQ(child->Resolve<IModel>()->Place().start, 1000) << "an object is made from what its own scope sees";
    EXPECT_EQ(child->Resolve<IModel>(), root->Resolve<IModel>());
}

struct Egg;
struct Hen
{
    using Dependencies = Inject<Egg>;
    explicit Hen(Egg&) {}
};
struct Egg
{
    using Dependencies = Inject<Hen>;
    explicit Egg(Hen&) {}
};

TEST_F(ScopeTest, FailuresSayWhoAskedForWhat)
{
    auto root = Root([](ScopeBuilder& builder) {
        builder.Register<Model>().As<IModel>();
        builder.Register<Hen>();
        builder.Register<Egg>();
    });
    auto child = root->CreateChild("Home", [](Scope&, ScopeBuilder& builder) { builder.Register<Service>(); });

    EXPECT_EQ(Failure([&] { child->Resolve<IWritableModel>(); }), "IWritableModel isn't registered in Home, Root");
    for (int i = 0; i < 2; i++) // the second try fails in the same way, because no partly made object is left
        EXPECT_EQ(
            Failure([&] { child->Resolve<Service>(); }),
            "Interval isn't registered in Root, asked for by Model, for Service");
    EXPECT_EQ(Failure([&] { child->TryResolve<Egg>(); }), "Needs itself to be made: Egg -> Hen -> Egg");

    root->Close();
    EXPECT_EQ(Failure([&] { child->Resolve<Service>(); }), "Service is asked of Home, which is closed");
    EXPECT_FALSE(child->TryResolve<Service>());
    EXPECT_EQ(
        Failure([&] { child->CreateChild("Store", [](Scope&, ScopeBuilder&) {}); }),
        "Store can't be opened in Home, which is closed");
}

TEST_F(ScopeTest, FailedConfigurationLeavesNoScope)
{
    auto fail = [](Scope& scope) { scope.Resolve<IModel>(); };
    EXPECT_THROW(Root([&](ScopeBuilder& builder) { builder.OnBuilt(fail); }), InjectionError);
    EXPECT_EQ(Scope::OpenCount(), 0);
}

struct IClock
{
    virtual ~IClock() = default;
};
struct Clock : IClock, IDisposable
{
    explicit Clock(Diary& diary) : diary(diary) {}
    void Dispose() override { diary.lines.push_back("clock disposed"); }
    Diary& diary;
};

TEST_F(ScopeTest, FactoriesMakeWhatTheScopeDisposes)
{
    auto root = Root([](ScopeBuilder& builder) {
        builder.RegisterFactory(
            [](Scope& scope) -> std::unique_ptr<IClock> { return std::make_unique<Clock>(*scope.Resolve<Diary>()); });
        builder.RegisterFactory([](Scope&) { return Interval{7, 8}; });
    });
    root->Resolve<IClock>();
    EXPECT_EQ(root->Resolve<Interval>()->start, 7);
    root.reset();
    EXPECT_EQ(Take(), Lines{"clock disposed"});
}

// Logs the calls of all entry points. StartAsync waits until the scope closes.
class Player : public IAsyncStartable,
               public ITickable,
               public IPostTickable,
               public ILateTickable,
               public IPostLateTickable
{
public:
    using Dependencies = Inject<Diary, FrameLoop>;
    Player(Diary& diary, FrameLoop& loop) : _lines(diary.lines), _loop(loop) {}

    Task<> StartAsync(CancellationToken token) override
    {
        _lines.push_back("start");
        try
        {
            co_await _loop.Until([] { return false; }, token);
        }
        catch (const OperationCancelled&)
        {
            _lines.push_back("cancelled");
            throw;
        }
    }
    void Tick() override { _lines.push_back("tick"); }
    void PostTick() override { _lines.push_back("post"); }
    void LateTick() override { _lines.push_back("late"); }
    void PostLateTick() override { _lines.push_back("post-late"); }

private:
    Lines& _lines;
    FrameLoop& _loop;
};

TEST_F(ScopeTest, EntryPointsRunAsLongAsTheirScope)
{
    auto root = Root([](ScopeBuilder&) {});
    auto child = root->CreateChild("Child", [&](Scope&, ScopeBuilder& builder) {
        builder.Register<Player>().As<ITickable>().AsEntryPoint();
        builder.OnBuilt([&](Scope&) { diary.lines.push_back("built"); });
    });
    EXPECT_EQ(Take(), (Lines{"built", "start"}));
    loop.Step(0.1);
    EXPECT_EQ(Take(), (Lines{"tick", "post", "late", "post-late"}));
    child.reset();
    EXPECT_EQ(Take(), Lines{"cancelled"});
    loop.Step(0.1);
    EXPECT_EQ(Take(), Lines());
}

// Closes its own scope from inside Tick.
struct Quitter : ITickable
{
    using Dependencies = Inject<Scope, Diary>;
    Quitter(Scope& scope, Diary& diary) : scope(scope), diary(diary) {}
    ~Quitter() override { diary.lines.push_back("freed"); }
    void Tick() override
    {
        scope.Close();
        diary.lines.push_back("still there");
    }
    Scope& scope;
    Diary& diary;
};

TEST_F(ScopeTest, AnEntryPointMayCloseItsScope)
{
    auto root = Root([](ScopeBuilder& builder) {
        builder.Register<Quitter>().AsEntryPoint();
        builder.Register<Player>().AsEntryPoint();
    });
    Take();
    loop.Step(0.1);
    Bin::Empty();
    EXPECT_EQ(Take(), (Lines{"cancelled", "still there", "freed"}));
}

// Owns a child scope, as the composition root of the views does.
struct Views
{
    using Dependencies = Inject<Scope>;
    explicit Views(Scope& scope)
        : views(scope.CreateChild("Views", [](Scope&, ScopeBuilder& builder) { builder.Register<Service>(); }))
    {
        views->Resolve<Service>();
    }
    std::shared_ptr<Scope> views;
};

TEST_F(ScopeTest, ClosingClosesTheChildrenFirst)
{
    auto root = Root([](ScopeBuilder& builder) {
        builder.RegisterInstance(Interval{1000, 9000});
        builder.Register<Model>().As<IModel>();
        builder.Register<Views>();
        builder.OnBuilt([](Scope& scope) { scope.Resolve<Views>(); });
    });
    Take();
    root->Close();
    EXPECT_EQ(Take(), (Lines{"service disposed", "model disposed"}));
}

struct Stubborn : IDisposable
{
    void Dispose() override { throw std::runtime_error("not now"); }
};

TEST_F(ScopeTest, AFailedDisposalIsLoggedAndTheRestCloses)
{
    auto root = Root([](ScopeBuilder& builder) {
        builder.Register<Model>().With(Interval{});
        builder.Register<Stubborn>();
    });
    root->Resolve<Model>();
    root->Resolve<Stubborn>();
    Take();
    Log::Capture log;
    root.reset();
    EXPECT_EQ(log.Texts(Log::Level::Error), Lines{"Stubborn failed to close: not now"});
    EXPECT_EQ(Take(), Lines{"model disposed"});
}

} // namespace
} // namespace Platform
