#include "views/main/common/MetagameBattler.h"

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
    // Both battlers that a recipe can name are the player's own.
    const IEntityViewElementData* FindOverride(const std::string& id) const override
    {
        return id == "Battler0" || id == "Battler1" ? _battler.get() : nullptr;
    }

private:
    const int _layer;
    const std::shared_ptr<const IBattlerViewData> _battler;
    const std::shared_ptr<const int> _frame;
};

// Cuts game time into ticks.
struct TickClock
{
    static constexpr float k_longestFrame = 0.2F; // what goes beyond is dropped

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

} // namespace

void MetagameBattlerPresenter::Present(
    NodeGroupComposer& composer, const MetagameBattlerInput& input, Platform::Scope& resolver)
{
    const auto battlers = resolver.Resolve<IAssetLoaderCreator<IBattlerViewData>>();
    const auto recipes = resolver.Resolve<IAssetLoaderCreator<Recipe>>();
    const auto time = resolver.Resolve<IObservableTimeProvider>()->CurrentTime();
    composer.SingleFactoryNode(
        recipes->LoadAsset(composer, input.animationId), battlers->LoadAsset(composer, input.readyPlayerMeUrl),
        [=, view = entityView](NodeGroupComposer& child, const auto& recipe, const auto& battler) {
            if (!view)
                return;
            view->ResetView();
            if (!recipe || !battler)
                return;
            const auto frame = std::make_shared<int>(0);
            view->SetPoseBuilderData(recipe);
            view->SetPoseBuilderParameters(
                std::make_unique<MetagamePoseBuilderParameters>(view->Object().Layer(), battler, frame));
            child.FunctionNode(
                [=, duration = recipe->Duration(), clock = TickClock{time->GetSilently()}]() mutable {
                    for (int ticks = clock.Advance(time->GetSilently()); ticks > 0 && view; --ticks)
                    {
                        *frame = duration > 0 ? (*frame + 1) % duration : *frame + 1;
                        view->AdvanceTickLifetime(TickAdvanceType::Normal);
                        view->Tick({.isPredicted = false, .factor = 1});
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
