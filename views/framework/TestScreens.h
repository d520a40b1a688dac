#pragma once

#include "framework/messaging/MessageBus.h"
#include "framework/screens/ScreenStackModel.h"
#include "platform/base/Bin.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/TestScene.h"
#include "platform/tween/Tweens.h"
#include "propagator/NodeGroupComposer.h"
#include "views/framework/ViewPriorityInterval.h"

#include <cmath>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace ZUB
{

// For tests: a screen stack, and a graph that runs once a frame.
struct TestScreens : testing::Test
{
    explicit TestScreens(std::span<const Platform::SceneTemplate> templates = {}) : scenes(frames, templates) {}
    ~TestScreens() override
    {
        views.Dispose();
        pushed.clear();
        stack.Dispose();
        Platform::Bin::Empty();
    }

    // Pushes a screen. `configure` registers the models in its scope.
    template <typename TScreen>
    void Push(const std::function<void(Platform::ScopeBuilder&)>& configure = {})
    {
        const auto scope = root->CreateChild("Screen", [&](auto&, Platform::ScopeBuilder& builder) {
            if (configure)
                configure(builder);
        });
        pushed.push_back(stack.PushScreen(Platform::TypeId::Of<TScreen>(), scope));
    }
    void Pop() { pushed.pop_back(); }
    template <typename TScreen>
    void Replace()
    {
        Pop();
        Push<TScreen>();
    }

    // Adds nodes to the graph, with compose(NodeGroupComposer&).
    template <typename Compose>
    void Build(Compose compose)
    {
        Propagator::AutoPriorityProvider provider(PriorityBands::views);
        Propagator::NodeGroupComposer composer(graph, provider, views);
        compose(composer);
    }

    // Runs frames of 0.1 seconds. The first frame builds the views, and animations start in the second.
    void Pass(double seconds)
    {
        for (int i = 0; i < std::lround(seconds * 10); ++i)
            frames.Step(0.1);
    }

    Platform::FrameLoop frames;
    Platform::Tweens tweens{frames};
    Platform::Scenes scenes;
    Propagator::NodeGraph graph;
    Platform::DisposableHandle propagation =
        frames.On(Platform::FrameEvent::PostUpdate, [this] { graph.Propagate(true); });
    MessageBus bus;
    ScreenStackModel stack{graph, PriorityBands::rootModels};
    std::shared_ptr<Platform::Scope> root = Platform::Scope::Create("Root", [this](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(bus)).As<IMessageBusPublisher, IMessageBusSubscriber>();
    });
    std::vector<Platform::DisposableHandle> pushed;
    Platform::CompositeDisposable views;
};

} // namespace ZUB
