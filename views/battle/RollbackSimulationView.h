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

// The body of each battler, by the address of the avatar that its player chose. Kept loaded as long as this lives.
// Where both chose the same, the opponent wears second colours.
class BattlerViewDataProvider
{
public:
    BattlerViewDataProvider(
        std::shared_ptr<const BattleViewDefinition> battleViewDefinition, int localBattlerIndex,
        std::shared_ptr<IAssetLoaderDatabase<IBattlerViewData>> battlerViewDatas);

    // Null while there is none. Whoever has entered the fight keeps that body to its end.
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

// All that a battle can show, by its recipes' names.
std::vector<std::string> RecipesOf(const ISimulationIdToAssetIdMapper& mapper);

// From the arena's floor to the stage.
constexpr Platform::Vector3 FromHorizontalToFloat3(Float2 vector) { return {vector.x, 0, vector.y}; }
Platform::Pose ToPose(Float2 position, Float2 direction);

// The running battle as it is seen: a view for each battler, each projectile and each hit of the tick.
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

    // For the entities' parameters, within a tick.
    const ZUB::BattleModel& BattleModel() const { return *_battleModel; }
    const ISimulationIdToAssetIdMapper& Ids() const { return *_simulationIdToAssetIdMapper; }
    const ZUB::BattlerViewDataProvider* BattlerViewDataProvider() const { return _battlerViewDataProvider.get(); }
    int LocalBattlerIndex() const { return _localBattlerIndex; }
    // How a battler stands when nothing happens: his move set's own way. Null while it isn't loaded.
    std::shared_ptr<const Recipe> StanceOf(int battlerIndex) const;
    // As he stands at the end of a frame. Null while he isn't there.
    BattlerEntityViewElement* BodyOf(int battlerIndex) const;
    // What struck a battler last.
    struct Blow
    {
        BlowWeight weight = BlowWeight::Light;
        bool isFromAfar = false;
    };
    const Blow& LastBlow(int battlerIndex) const { return _lastBlows.at(static_cast<std::size_t>(battlerIndex)); }
    // By instance id; -1 for one that isn't there in this tick.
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

    // Of the tick that is being shown.
    const ZUB::BattleModel* _battleModel = nullptr;
    const ISimulationIdToAssetIdMapper* _simulationIdToAssetIdMapper = nullptr;
    TickAdvanceType _releasedTickAdvanceType = TickAdvanceType::Normal;
};

} // namespace ZUB
