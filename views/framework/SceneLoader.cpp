#include "views/framework/SceneLoader.h"

#include "platform/async/Failure.h"
#include "platform/base/Log.h"
#include "platform/scene/Scenes.h"
#include "propagator/ValueExtensions.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

SceneLoader::SceneLoader(NodeGroupComposer& composer)
    : _loaded(composer.ReactiveProperty<Loaded>()), _value(composer.Convert(_loaded))
{
    composer.RegisterOnDispose([end = _end] { end.Cancel(); });
}

void SceneLoader::RequestScene(const Owner& owner, const std::string& name)
{
    const bool isUnderWay = !_task.HasEnded();
    if (isUnderWay && _owner == owner && _name == name)
        return;
    if (isUnderWay)
        _load.Cancel();
    if (const Loaded& loaded = _loaded->Value(); loaded.owner == owner && loaded.name == name)
        return;
    _load = CancellationSource(_end.Token());
    _owner = owner;
    _name = name;
    _task = Load(_loaded, owner, name, _load.Token());
}

void SceneLoader::CancelRequest(const Owner& owner)
{
    if (_owner == owner)
        _load.Cancel();
}

Task<> SceneLoader::Load(Property loaded, Owner owner, std::string name, CancellationToken token)
{
    try
    {
        co_await Scenes::Current().Load(name, token);
        ScenePresenter* presenter = nullptr;
        for (const auto& object : Scenes::Current().Active().Objects())
            if (!presenter)
                presenter = object->FindBelow<ScenePresenter>();
        if (!presenter)
            Log::Error("The scene \"" + name + "\" has no presenter.");
        loaded->SetValue({owner, name, presenter});
    }
    catch (const std::exception&)
    {
        LogFailure("Loading the scene \"" + name + "\" failed", std::current_exception());
        if (!loaded->Value().presenter)
            loaded->SetValue({}); // the old scene was already unloaded when the load failed
    }
}

PresenterExtension::Present ShowScene(SceneChoice choose)
{
    return [choose = std::move(choose)](NodeGroupComposer& composer, const ShownScreens& shown) {
        const auto loader = shown.scope->Resolve<SceneLoader>();
        const SceneLoader::Owner owner = std::make_shared<char>();
        composer.RegisterOnDispose([=] { loader->CancelRequest(owner); });
        composer.SmartFunctionNode([=, name = std::optional<std::string>()](auto& subscriptions) mutable {
            if (GetValue(subscriptions, shown.shouldDispose))
                return loader->CancelRequest(owner);
            if (auto chosen = choose(subscriptions, GetValue(subscriptions, shown.screens)))
                name = std::move(chosen);
            subscriptions.SubscribeTo(*loader->Current()); // loads the scene again if it was replaced or lost
            if (name)
                loader->RequestScene(owner, *name);
        });
        // A factory node, so that the screens' nodes are disposed before they could run without their scene.
        composer.SingleFactoryNode(loader->Current(), [=](NodeGroupComposer& child, const SceneLoader::Loaded& loaded) {
            if (loaded.owner == owner && loaded.presenter)
                loaded.presenter->Present(child, shown.screens, shown.scope);
        });
        return SelectToValue(loader->Current(), composer, [owner](const SceneLoader::Loaded& loaded) {
            return loaded.owner != owner || !loaded.presenter;
        });
    };
}

PresenterExtension::Present ShowScene(std::string name)
{
    return ShowScene([name = std::move(name)](auto&, const Screens&) { return std::optional(name); });
}

} // namespace ZUB
