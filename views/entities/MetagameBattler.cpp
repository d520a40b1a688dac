#include "views/entities/MetagameBattler.h"

#include "framework/screens/TimeProvider.h"
#include "platform/container/Scope.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/EntityView.h"

namespace ZUB
{

using namespace Propagator;

namespace
{

using Recipe = EntityView::IPoseBuilderData;

class MetagamePoseBuilderParameters final : public EntityView::IPoseBuilderParameters
{
public:
    MetagamePoseBuilderParameters(
        int layer, std::shared_ptr<const IBattlerViewData> battler, std::shared_ptr<const int> frame)
        : _layer(layer), _battler(std::move(battler)), _frame(std::move(frame))
    {}

    int Frame() const override { return *_frame; }
    float PartialFrame() const override { return 0; }
    Platform::Pose GetPositionAndDirection(PoseSource) const override { return {}; }
    int GetIndex(PoseSource) const override { return 0; }
    int GetLayer(PoseSource) const override { return _layer; }

protected:
    // Animations can refer to two battlers. Here, both are the player's fighter.
    const IEntityViewElementData* FindOverride(const std::string& id) const override
    {
        return id == "Battler0" || id == "Battler1" ? _battler.get() : nullptr;
    }

private:
    const int _layer;
    const std::shared_ptr<const IBattlerViewData> _battler;
    const std::shared_ptr<const int> _frame;
};

// Converts elapsed game time into ticks.
struct TickClock
{
    static constexpr float k_longestFrame = 0.2F; // seconds; time beyond that is skipped

    float lastTime;
    float rest = 0;

    int Advance(float now)
    {
        rest = std::min(rest + now - std::exchange(lastTime, now), k_longestFrame);
        int ticks = 0;
        for (; rest >= k_frameDuration; rest -= k_frameDuration)
            ++ticks;
        return ticks;
    }
};

// Keeps the last asset while the next one is loading. Null for an empty id.
template <typename T>
SharedValue<std::shared_ptr<const T>>
KeepLast(NodeGroupComposer& composer, const SharedValue<std::string>& id, Platform::Scope& resolver)
{
    const auto loaded = resolver.Resolve<IAssetLoaderCreator<T>>()->LoadAsset(composer, id);
    const auto last = composer.ReactiveProperty<std::shared_ptr<const T>>();
    composer.FunctionNode(
        [=] {
            if (loaded->GetSilently() || id->GetSilently().empty())
                last->SetValue(loaded->GetSilently());
        },
        loaded, id);
    return composer.Convert(last);
}

// The fighter and the animation that are currently shown.
struct Shown
{
    std::shared_ptr<const Recipe> recipe;
    std::shared_ptr<const IBattlerViewData> battler;
    std::shared_ptr<int> frame;
};

void Tick(EntityView& view)
{
    view.AdvanceTickLifetime(TickAdvanceType::Normal);
    view.Tick({.isPredicted = false, .factor = 1});
}

} // namespace

void MetagameBattlerPresenter::Present(
    NodeGroupComposer& composer, const MetagameBattlerInput& input, Platform::Scope& resolver)
{
    const auto time = resolver.Resolve<IObservableTimeProvider>()->CurrentTime();
    composer.SingleFactoryNode(
        KeepLast<Recipe>(composer, input.animationId, resolver),
        KeepLast<IBattlerViewData>(composer, input.readyPlayerMeUrl, resolver),
        [=, view = entityView,
         shown = std::make_shared<Shown>()](NodeGroupComposer& child, const auto& recipe, const auto& battler) {
            if (!view)
                return;
            const bool isSeen = recipe && battler;
            // A new fighter continues the animation at the same frame; a new animation blends in on the same fighter.
            if (!isSeen || battler != shown->battler)
                view->ResetView();
            if (!isSeen || recipe != shown->recipe)
                shown->frame = std::make_shared<int>(0);
            shown->recipe = isSeen ? recipe : nullptr;
            shown->battler = isSeen ? battler : nullptr;
            if (!isSeen)
                return;
            const auto frame = shown->frame;
            view->SetPoseBuilderData(recipe);
            view->SetPoseBuilderParameters(
                std::make_unique<MetagamePoseBuilderParameters>(view->Object().Layer(), battler, frame));
            Tick(*view); // otherwise nothing would be visible until the next tick
            child.FunctionNode(
                [=, duration = recipe->Duration(), clock = TickClock{time->GetSilently()}]() mutable {
                    for (int ticks = clock.Advance(time->GetSilently()); ticks > 0 && view; --ticks)
                    {
                        *frame = duration > 0 ? (*frame + 1) % duration : *frame + 1;
                        Tick(*view);
                    }
                },
                time);
        });
}

MetagameBattlerPresenter& BuildMetagameBattler(Platform::SceneObject& root)
{
    auto& presenter = root.Add<MetagameBattlerPresenter>();
    presenter.entityView = root.Add<EntityView>();
    return presenter;
}

} // namespace ZUB
