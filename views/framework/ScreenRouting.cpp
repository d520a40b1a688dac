#include "views/framework/ScreenRouting.h"

#include "platform/reactive/ReactiveDictionary.h"
#include "platform/scene/Place.h"
#include "propagator/DelayedDisposalFactoryNodeFromKeys.h"
#include "propagator/ValueMapAccessor.h"

#include <algorithm>
#include <map>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

using Extensions = std::span<const PresenterExtension>;

std::vector<ScreenRouting::Run> SplitIntoRuns(const Screens& screens, Extensions extensions)
{
    std::vector<ScreenRouting::Run> runs;
    std::vector<Screens::element_type::value_type> open;
    const PresenterExtension* handler = nullptr;
    const auto close = [&] {
        if (handler)
            runs.push_back({static_cast<int>(handler - extensions.data()), MakeSharedList(std::exchange(open, {}))});
        handler = nullptr;
    };
    for (const auto& screen : screens)
    {
        if (!handler || !handler->CanHandle(*screen))
        {
            close();
            const auto found =
                std::ranges::find_if(extensions, [&](const auto& extension) { return extension.CanHandle(*screen); });
            if (found == extensions.end())
                continue;
            handler = &*found;
        }
        open.push_back(screen);
    }
    close();
    return runs;
}

// The topmost run and, if it is an overlay, the nearest opaque run below it.
std::vector<ScreenRouting::Run> VisibleOf(std::vector<ScreenRouting::Run> runs, Extensions extensions)
{
    const auto isOpaque = [&](const ScreenRouting::Run& run) { return IsOpaque(extensions[run.extension].transition); };
    if (runs.size() < 2)
        return runs;
    std::vector<ScreenRouting::Run> visible{std::move(runs.back())};
    runs.pop_back();
    if (!isOpaque(visible.front()))
        if (const auto below = std::ranges::find_if(runs.rbegin(), runs.rend(), isOpaque); below != runs.rend())
            visible.insert(visible.begin(), std::move(*below));
    return visible;
}

ViewTransition Sideways(bool isFurtherRight) { return isFurtherRight ? ViewTransition::Right : ViewTransition::Left; }

} // namespace

bool PresenterExtension::CanHandle(const IScreenInstanceData& screen) const
{
    return std::ranges::find(keys, screen.ControllerType()) != keys.end();
}

std::vector<TypeId> KeysOf(Extensions extensions)
{
    std::vector<TypeId> keys;
    for (const PresenterExtension& extension : extensions)
        keys.insert(keys.end(), extension.keys.begin(), extension.keys.end());
    return keys;
}

std::vector<ScreenRouting::Run> ScreenRouting::Route(const Screens& screens, Extensions extensions)
{
    std::vector<Run> runs = SplitIntoRuns(screens, extensions);
    std::vector<int> all;
    for (const Run& run : runs)
        all.push_back(run.extension);
    std::vector<Run> visible = VisibleOf(std::move(runs), extensions);

    const auto base = visible.empty() ? std::nullopt : std::optional(visible.front().extension);
    _transition = std::exchange(_isFirst, false) ? ViewTransition::None : Choose(extensions, base, _formerBase);
    _formerRuns = std::move(all);
    _formerBase = base;
    return visible;
}

ViewTransition
ScreenRouting::Choose(Extensions extensions, std::optional<int> base, std::optional<int> formerBase) const
{
    if (base == formerBase)
        return ViewTransition::Overlay; // only screens above the base have changed
    if (!base)
        return ViewTransition::None;

    const PresenterExtension& next = extensions[*base];
    const int formerIndex = formerBase ? extensions[*formerBase].index : 0;
    if (std::ranges::find(_formerRuns, *base) == _formerRuns.end())
        return next.transition == ViewTransition::Horizontal ? Sideways(formerIndex < next.index) : next.transition;

    // The new base was below the former one, so formerBase has a value.
    const ViewTransition came = extensions[*formerBase].transition;
    return Reverse(came == ViewTransition::Horizontal ? Sideways(next.index < formerIndex) : came);
}

void PresentScreens(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, std::vector<PresenterExtension> extensions,
    const std::shared_ptr<Scope>& scope, const Ref<SceneObject>& parent, const Ref<SceneObject>& overlayParent)
{
    const auto table = std::make_shared<const std::vector<PresenterExtension>>(std::move(extensions));
    const auto visibleProperty = composer.ReactiveProperty<SharedList<int>>();
    const auto runsProperty = composer.ReactiveDictionary<int, Screens>();
    const auto transitionProperty = composer.ReactiveProperty(ViewTransition::None);
    composer.FunctionNode(
        [=, routing = ScreenRouting()]() mutable {
            const Screens current = screens->GetSilently();
            if (!current)
                return runsProperty->Clear(); // the views stay visible, but have no screens
            std::vector<int> visible;
            for (const auto& [extension, run] : routing.Route(current, *table))
            {
                visible.push_back(extension);
                const Screens* known = runsProperty->Find(extension);
                if (!known || **known != *run) // no notification if only an overlay above has changed
                    runsProperty->Set(extension, run);
            }
            transitionProperty->SetValue(routing.Transition());
            visibleProperty->SetValue(MakeSharedList(visible));
            for (const int extension : runsProperty->Keys())
                if (std::ranges::find(visible, extension) == visible.end())
                    runsProperty->Remove(extension);
        },
        screens);
    const auto visible = composer.Convert(visibleProperty);
    const auto runs = composer.Parallel().Convert(runsProperty);
    const auto transition = composer.Parallel().Convert(transitionProperty);

    // Each run has its own layer, so that a view that enters below another one is also drawn below it.
    const auto layers = std::make_shared<std::map<int, Ref<SceneObject>>>();
    const auto addLayer = [=](NodeGroupComposer& child, int extension) {
        const bool isOverlay = overlayParent && !IsOpaque((*table)[extension].transition);
        SceneObject& layer = Detail::Own(child, (isOverlay ? overlayParent : parent)->AddChild("Layer", Fill()));
        const auto list = visible->GetSilently();
        for (auto above = std::ranges::find(*list, extension) + 1; above < list->end(); ++above)
            if (const auto found = layers->find(*above); found != layers->end() && found->second)
                if (found->second->Parent() == layer.Parent())
                    layer.SetSiblingIndex(found->second->SiblingIndex());
        (*layers)[extension] = layer;
        return Ref(layer);
    };
    composer.DelayedDisposalFactoryNode(
        visible, [=](NodeGroupComposer& child, const SharedValue<bool>& shouldDispose, int extension) {
            const ShownScreens shown{
                CreateAccessor(runs, extension), shouldDispose, transition, scope,
                parent ? addLayer(child, extension) : Ref<SceneObject>()};
            return (*table)[extension].present(child, shown);
        });
}

} // namespace ZUB
