#pragma once

#include "platform/container/ScopeBuilder.h"
#include "platform/scene/TestScene.h"
#include "propagator/TestGraph.h"
#include "views/binding/DataSource.h"
#include "views/binding/PresentData.h"

#include <functional>
#include <string>

namespace ZUB
{

// For tests: a view with a data source, and the screen that it shows.
struct TestView : Platform::TestScene
{
    using Configure = std::function<void(Platform::ScopeBuilder&)>;

    ~TestView() override
    {
        disposables.Dispose();
        graph.disposables.Dispose();
        Platform::Bin::Empty();
    }

    // Creates a screen. `configure` registers the models in its scope.
    static std::shared_ptr<const IScreenInstanceData> Screen(const Configure& configure)
    {
        return std::make_shared<ScreenInstanceData>(
            0, Platform::TypeId(), Platform::Scope::Create("Screen", configure));
    }

    // Shows the screen until the next call. `configure` registers the view's additional data.
    void Present(std::shared_ptr<const IScreenInstanceData> shown, const Configure& configure = {})
    {
        Hide();
        screen = std::make_shared<Platform::ReactiveProperty<std::shared_ptr<const IScreenInstanceData>>>(shown);
        group = std::make_shared<Platform::CompositeDisposable>();
        disposables.Add(group);
        Propagator::AutoPriorityProvider provider({10000, 100000000});
        Propagator::NodeGroupComposer composer(graph.graph, provider, *group);
        PresentData(composer, dataSource, *views, composer.Convert(screen), configure);
    }
    void Hide()
    {
        if (group)
            group->Dispose();
    }
    void Pass() { graph.graph.Propagate(true); }

    // The current value of a path, as text.
    std::string Read(const std::string& path)
    {
        Platform::BindingValue value = &dataSource;
        std::shared_ptr<Platform::IBindingVariable> variable;
        for (std::size_t first = 0; first <= path.size();)
        {
            const std::size_t end = std::min(path.find('.', first), path.size());
            auto* const* source = std::get_if<Platform::IBindingVariableGroup*>(&value);
            std::shared_ptr<Platform::IBindingVariable> next;
            if (!source || !(*source)->TryGetValue(path.substr(first, end - first), next))
                return "nothing";
            value = next->GetSourceValue(nullptr);
            variable = next;
            first = end + 1;
        }
        return std::holds_alternative<std::monostate>(value) ? "none" : Platform::ToText(value);
    }

    Propagator::TestGraph graph;
    Platform::CompositeDisposable disposables;
    std::shared_ptr<Platform::Scope> views = Platform::Scope::Create("Views", [](auto&) {});
    std::shared_ptr<Platform::ReactiveProperty<std::shared_ptr<const IScreenInstanceData>>> screen;
    std::shared_ptr<Platform::CompositeDisposable> group;
    Platform::SceneObject& root = Object("Root");
    DataSource& dataSource = root.Add<DataSource>();
};

} // namespace ZUB
