#pragma once

#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/reactive/DisposableHandle.h"
#include "simulation/Float2.h"
#include "views/entities/BattleCameraSettings.h"
#include "views/entities/EntityView.h"

#include <array>
#include <memory>
#include <vector>

namespace ZUB
{

class BattlerEntityViewElement;
struct BattleViewDefinition;
template <typename T>
class IAssetLoaderDatabase;

// Loads each battler's body, by the URL of the avatar that its player chose, and keeps it loaded. If both players chose
// the same avatar, the opponent's clothes are recoloured.
class BattlerViewDataProvider
{
public:
    BattlerViewDataProvider(
        std::shared_ptr<const BattleViewDefinition> battleViewDefinition, int localBattlerIndex,
        std::shared_ptr<IAssetLoaderDatabase<IBattlerViewData>> battlerViewDatas);

    // Null until the body is loaded. From then on, it stays the same until the fight's end.
    const IBattlerViewData* GetBattlerViewData(int battlerIndex) const;

private:
    std::shared_ptr<const BattleViewDefinition> _battleViewDefinition;
    std::shared_ptr<IAssetLoaderDatabase<IBattlerViewData>> _battlerViewDatas;
    std::vector<Platform::DisposableHandle> _requests;
    int _localBattlerIndex;
    bool _areTwins = false;
    mutable std::vector<std::shared_ptr<const IBattlerViewData>> _bodies;
};

namespace LayerUtils
{
inline int GetLayer(int battlerIndex)
{
    return battlerIndex == 0 || battlerIndex == 1 ? Layers::players[static_cast<std::size_t>(battlerIndex)]
                                                  : Layers::normal;
}
} // namespace LayerUtils

// The ids of all recipes: the animations and effects that a battle can show.
std::vector<std::string> RecipesOf(const ISimulationIdToAssetIdMapper& mapper);

// Converts a position on the simulation's plane to one on the scene's floor.
constexpr Platform::Vector3 FromHorizontalToFloat3(Float2 vector) { return {vector.x, 0, vector.y}; }
Platform::Pose ToPose(Float2 position, Float2 direction);

// The view of the running battle, with a child for each battler, each projectile and each hit of the tick.
class RollbackSimulationView final : public CompositeRollbackViewBase<EntityView, int>
{
public:
    using Recipe = EntityView::IPoseBuilderData;
    using PoseBuilderDatabase = IAssetLoaderDatabase<Recipe>;

    void Setup(
        std::shared_ptr<const BattleViewDefinition> battleViewDefinition, int localBattlerIndex,
        std::shared_ptr<IAssetLoaderDatabase<IBattlerViewData>> battlerViewDatas,
        std::shared_ptr<PoseBuilderDatabase> poseBuilderDatas);

    void TickConfirmed(const ConfirmedTick& tick) { Show(tick.battleModel, tick.mapper, {false, 1}); }
    void TickPredicted(const PredictedTick& tick) { Show(tick.battleModel, tick.mapper, {true, tick.factor}); }
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;

    // Used by the entities' parameters. Only valid while a tick is being shown.
    const ZUB::BattleModel& BattleModel() const { return *_battleModel; }
    const ISimulationIdToAssetIdMapper& Ids() const { return *_simulationIdToAssetIdMapper; }
    const ZUB::BattlerViewDataProvider* BattlerViewDataProvider() const { return _battlerViewDataProvider.get(); }
    int LocalBattlerIndex() const { return _localBattlerIndex; }
    // The recipe of the idle state in the battler's move set. Null while it isn't loaded.
    std::shared_ptr<const Recipe> StanceOf(int battlerIndex) const;
    // Null while the battler has no view.
    BattlerEntityViewElement* BodyOf(int battlerIndex) const;
    // The last blow that hit a battler.
    struct Blow
    {
        BlowWeight weight = BlowWeight::Light;
        bool isFromAfar = false;
    };
    const Blow& LastBlow(int battlerIndex) const { return _lastBlows.at(static_cast<std::size_t>(battlerIndex)); }
    // The index in the simulation's list of the current tick, or -1 if the list doesn't contain this instance id.
    int GetProjectileIndex(int projectileInstanceId) const;
    int GetHitIndex(int hitInstanceId) const;

    static TickAdvanceType GetTickAdvanceType(const ZUB::BattleModel& model);
    static TickAdvanceType GetTickAdvanceTypeForBattler(const ZUB::BattleModel& model, int battlerIndex);
    static TickAdvanceType GetTickAdvanceTypeForProjectile(const ZUB::BattleModel& model, int projectileIndex);

protected:
    void TickAllControlled(
        TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
        std::vector<EntityView*>& outputControlledViews) override;
    void PreTickReleased(EntityView& releasedChild, TickInfo, TickCallbackRegister&) override
    {
        releasedChild.AdvanceTickLifetime(_releasedTickAdvanceType);
    }

private:
    void ShowBlowsAndArmour(int battlerIndex) const;
    void KeepBodiesApart();

    struct Pass
    {
        TickInfo tickInfo;
        TickCallbackRegister& tickCallbackRegister;
        std::vector<EntityView*>& output;
    };

    void Show(const ZUB::BattleModel& model, const ISimulationIdToAssetIdMapper* mapper, TickInfo tickInfo);
    template <typename Parameters>
    void TickEntity(
        const Pass& pass, const char* kind, int number, std::shared_ptr<const Recipe> recipe,
        TickAdvanceType tickAdvanceType);
    std::shared_ptr<const Recipe> RecipeOf(const std::string* id) const;
    std::shared_ptr<const Recipe> VictoryOf(int battlerIndex) const;

    std::shared_ptr<PoseBuilderDatabase> _poseBuilderDatas;
    std::unique_ptr<ZUB::BattlerViewDataProvider> _battlerViewDataProvider;
    int _localBattlerIndex = 0;

    std::array<Blow, 2> _lastBlows;
    std::array<Blow, 2> _snapshotBlows;

    // Only set while a tick is being shown.
    const ZUB::BattleModel* _battleModel = nullptr;
    const ISimulationIdToAssetIdMapper* _simulationIdToAssetIdMapper = nullptr;
    TickAdvanceType _releasedTickAdvanceType = TickAdvanceType::Normal;
};

} // namespace ZUB
