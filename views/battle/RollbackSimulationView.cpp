#include "views/battle/RollbackSimulationView.h"

#include "battle/content/BattleDefinition.h"
#include "battle/content/SimulationIds.h"
#include "framework/look/Palette.h"
#include "platform/base/Text.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Turning.h"
#include "platform/stage/SkinRenderer.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSimulationDatabases.h"
#include "views/battle/Accent.h"
#include "views/battle/Ending.h"
#include "views/battle/SecondColors.h"
#include "views/battle/SimulationPoseBuilderParameters.h"
#include "views/battle/WeightOf.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/BattlerEntityViewElement.h"
#include "views/entities/Clinch.h"
#include "views/entities/TickCallbackRegister.h"

#include <algorithm>

namespace ZUB
{
namespace
{

const std::string k_lose = "Lose";               // the animation of a fighter who has lost, but still stands
const std::string k_swallowed = "SwallowedBlow"; // the effect of a hit that armour absorbs

template <typename Entities, typename GetInstanceId>
int IndexOf(const Entities& entities, int instanceId, const GetInstanceId& getInstanceId)
{
    const auto found = std::ranges::find(entities, instanceId, getInstanceId);
    return found == std::end(entities) ? -1 : static_cast<int>(found - std::begin(entities));
}

// How an entity's time advances in the battle's current phase.
TickAdvanceType AdvanceIn(const BattleModel& model, bool isSuperTimeSource, bool isHeld)
{
    switch (model.BattleState().coreState.globalBattleState.tickType)
    {
    case TickType::Invalid:
        return TickAdvanceType::Normal;
    case TickType::SuperActivation:
        return isSuperTimeSource ? TickAdvanceType::Normal : TickAdvanceType::Paused;
    case TickType::SuperHitPause:
        return TickAdvanceType::Slow;
    case TickType::KOPause:
        return TickAdvanceType::VerySlow;
    default:
        return isHeld ? TickAdvanceType::Slow : TickAdvanceType::Normal;
    }
}

// A victim flashes for a moment when struck, so that nobody takes him for the attacker.
bool IsLitByBlow(const BattleModel& model, int index)
{
    constexpr int k_ticks = 3;
    const BattlerCoreState& battler = model.BattleState().coreState.battlers.at(static_cast<std::size_t>(index));
    const auto& keyframes = model.Databases().stateDatabase.Item(battler.state.stateId).keyframes;
    if (battler.state.currentTick > 0 || keyframes.front().hitImmunity.isGuarding)
        return false;
    const Accent accent = AccentOf(model);
    const bool isOther = accent.isImpact && accent.striker == 1 - index;
    return isOther || (battler.paused.ticks > 0 && battler.state.partialTick < k_ticks);
}

const HitImmunity& ImmunityOf(const BattleModel& model, int index)
{
    const auto& state = model.BattleState().coreState.battlers.at(static_cast<std::size_t>(index)).state;
    return model.Databases()
        .stateDatabase.Item(state.stateId)
        .keyframes[static_cast<std::size_t>(state.keyframeIndex)]
        .hitImmunity;
}

// Whether armour takes the hit, so that the victim doesn't react.
bool IsSwallowed(const Hit& hit, const BattleModel& model)
{
    const HitImmunity& immunity = ImmunityOf(model, hit.targetId);
    return hit.hitReactionSetId < 0 && immunity.isSuperArmor && !immunity.isGuarding;
}

// The colour of a fighter's clothes, at full brightness.
Platform::Color AuraOf(const Platform::Figure& figure, const Platform::SkinRenderer& skin)
{
    const auto& materials = figure.GetModel()->materials;
    const auto cloth = std::ranges::find(materials, "Cloth", &Platform::GltfModel::Material::name);
    const auto index = static_cast<std::size_t>(cloth - materials.begin());
    if (index >= skin.Colors().size())
        return Palette::bone;
    const Platform::Color& color = skin.Colors()[index].color;
    const float brightness = std::max({color.r, color.g, color.b, 0.1F});
    return {color.r / brightness, color.g / brightness, color.b / brightness, 1};
}

} // namespace

BattlerViewDataProvider::BattlerViewDataProvider(
    std::shared_ptr<const BattleViewDefinition> battleViewDefinition, int localBattlerIndex,
    std::shared_ptr<IAssetLoaderDatabase<IBattlerViewData>> battlerViewDatas)
    : _battleViewDefinition(std::move(battleViewDefinition)), _battlerViewDatas(std::move(battlerViewDatas)),
      _localBattlerIndex(localBattlerIndex)
{
    const auto& battlers = _battleViewDefinition->battlerViews;
    _bodies.resize(battlers.size());
    for (const BattlerViewDefinition& battler : battlers)
        _requests.push_back(_battlerViewDatas->RequestAsset(battler.readyPlayerMeUrl));
    _areTwins = battlers.size() == 2 && battlers[0].readyPlayerMeUrl == battlers[1].readyPlayerMeUrl;
}

const IBattlerViewData* BattlerViewDataProvider::GetBattlerViewData(int battlerIndex) const
{
    const auto& battlers = _battleViewDefinition->battlerViews;
    if (battlerIndex < 0 || battlerIndex >= std::ssize(battlers))
        return nullptr;
    const auto index = static_cast<std::size_t>(battlerIndex);
    auto& body = _bodies[index];
    if (body)
        return body.get();
    body = _battlerViewDatas->GetAsset(battlers[index].readyPlayerMeUrl);
    if (body && _areTwins && battlerIndex != _localBattlerIndex)
        body = std::make_shared<BattlerInSecondColors>(body);
    return body.get();
}

std::vector<std::string> RecipesOf(const ISimulationIdToAssetIdMapper& mapper)
{
    std::vector<std::string> recipes{k_lose, k_swallowed};
    for (const auto* list : {&mapper.GetStateIds(), &mapper.GetProjectileStateIds(), &mapper.GetHitIds()})
        recipes.insert(recipes.end(), list->begin(), list->end());
    return recipes;
}

Platform::Pose ToPose(Float2 position, Float2 direction)
{
    return {FromHorizontalToFloat3(position), Platform::LookRotation(FromHorizontalToFloat3(direction))};
}

void RollbackSimulationView::Setup(
    std::shared_ptr<const BattleViewDefinition> battleViewDefinition, int localBattlerIndex,
    std::shared_ptr<IAssetLoaderDatabase<IBattlerViewData>> battlerViewDatas,
    std::shared_ptr<PoseBuilderDatabase> poseBuilderDatas)
{
    ResetView(); // for new battlers, because existing bodies can't change their model
    _poseBuilderDatas = std::move(poseBuilderDatas);
    _localBattlerIndex = localBattlerIndex;
    _battlerViewDataProvider = std::make_unique<ZUB::BattlerViewDataProvider>(
        std::move(battleViewDefinition), localBattlerIndex, std::move(battlerViewDatas));
}

void RollbackSimulationView::CreateSnapshot()
{
    CompositeRollbackViewBase::CreateSnapshot();
    _snapshotBlows = _lastBlows;
}

void RollbackSimulationView::RollbackToSnapshot()
{
    CompositeRollbackViewBase::RollbackToSnapshot();
    _lastBlows = _snapshotBlows;
}

void RollbackSimulationView::Show(
    const ZUB::BattleModel& model, const ISimulationIdToAssetIdMapper* mapper, TickInfo tickInfo)
{
    struct Shown // resets both pointers at the end of the tick
    {
        RollbackSimulationView& view;
        ~Shown()
        {
            view._battleModel = nullptr;
            view._simulationIdToAssetIdMapper = nullptr;
        }
    } shown{*this};
    _battleModel = &model;
    _simulationIdToAssetIdMapper = mapper;
    _releasedTickAdvanceType = GetTickAdvanceType(model);
    Tick(tickInfo);
}

void RollbackSimulationView::TickAllControlled(
    TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister, std::vector<EntityView*>& outputControlledViews)
{
    if (!_battleModel || !_simulationIdToAssetIdMapper || !_poseBuilderDatas)
        return;
    const Pass pass{tickInfo, tickCallbackRegister, outputControlledViews};
    const ISimulationIdToAssetIdMapper& ids = *_simulationIdToAssetIdMapper;
    const CoreState& state = _battleModel->BattleState().coreState;
    for (const Hit& hit : _battleModel->TempState().hits)
        _lastBlows.at(static_cast<std::size_t>(hit.targetId)) = {WeightOf(hit, state), IsFromAfar(hit, state)};

    for (int i = 0; i < std::ssize(state.battlers); ++i)
    {
        const auto ending = EndingOf(state, i);
        TickEntity<PoseBuilderParametersFromRollbackSimulationViewBattler>(
            pass, "Battler", i,
            !ending          ? RecipeOf(ids.GetStateId(state.battlers[static_cast<std::size_t>(i)].state.stateId))
            : ending->hasWon ? VictoryOf(i)
                             : RecipeOf(&k_lose),
            GetTickAdvanceTypeForBattler(*_battleModel, i));
        ShowBlowsAndArmour(i);
    }
    tickCallbackRegister.RegisterPoseCallback<&RollbackSimulationView::KeepBodiesApart>(*this);
    for (int i = 0; i < std::ssize(state.projectiles); ++i)
    {
        const ProjectileCoreState& projectile = state.projectiles[static_cast<std::size_t>(i)];
        TickEntity<PoseBuilderParametersFromRollbackSimulationViewProjectile>(
            pass, "Projectile", projectile.projectile.instanceId,
            RecipeOf(ids.GetProjectileStateId(projectile.projectileState.projectileStateId)),
            GetTickAdvanceTypeForProjectile(*_battleModel, i));
    }
    for (const Hit& hit : _battleModel->TempState().hits)
        TickEntity<PoseBuilderParametersFromRollbackSimulationViewHit>(
            pass, "Hit", hit.instanceId,
            RecipeOf(IsSwallowed(hit, *_battleModel) ? &k_swallowed : ids.GetHitId(hit.hitId)),
            GetTickAdvanceType(*_battleModel));
}

template <typename Parameters>
void RollbackSimulationView::TickEntity(
    const Pass& pass, const char* kind, int number, std::shared_ptr<const Recipe> recipe,
    TickAdvanceType tickAdvanceType)
{
    if (!recipe)
        return;
    const InstanceId<int> instanceId{kind, number};
    auto* view = TryGetChildView<EntityView>(instanceId);
    if (!view)
    {
        // A partial tick creates no new views.
        if (pass.tickInfo.factor < 1)
            return;
        view = CreateOrRecreateChildView<EntityView>(instanceId, [&](const auto& id) {
            return &Platform::Scenes::Current()
                        .Active()
                        .AddObject(Platform::Format("{0}_{1}", id.id, id.suffix))
                        .template Add<EntityView>();
        });
        view->SetPoseBuilderParameters(std::make_unique<Parameters>(*this, number));
    }
    view->SetPoseBuilderData(std::move(recipe));
    view->AdvanceTickLifetime(tickAdvanceType);
    view->OverrideReleasedTickAdvanceType(_releasedTickAdvanceType);
    view->Tick(pass.tickInfo, pass.tickCallbackRegister);
    pass.output.push_back(view);
}

std::shared_ptr<const RollbackSimulationView::Recipe> RollbackSimulationView::RecipeOf(const std::string* id) const
{
    return id ? _poseBuilderDatas->GetAsset(*id) : nullptr;
}

std::shared_ptr<const RollbackSimulationView::Recipe> RollbackSimulationView::StanceOf(int battlerIndex) const
{
    const auto& battlers = _battleModel->Databases().battlerDatabase;
    return battlers
               ? RecipeOf(_simulationIdToAssetIdMapper->GetStateId(battlers->Item(battlerIndex).idleAction.stateId))
               : nullptr;
}

std::shared_ptr<const RollbackSimulationView::Recipe> RollbackSimulationView::VictoryOf(int battlerIndex) const
{
    const auto stance = StanceOf(battlerIndex);
    return stance ? std::shared_ptr<const Recipe>(stance, stance->Victory()) : nullptr;
}

BattlerEntityViewElement* RollbackSimulationView::BodyOf(int battlerIndex) const
{
    const auto* view = TryGetChildView<EntityView>({"Battler", battlerIndex});
    return view ? view->TryGetChildView<BattlerEntityViewElement>({"Battler0", ""}) : nullptr;
}

void RollbackSimulationView::ShowBlowsAndArmour(int battlerIndex) const
{
    BattlerEntityViewElement* const body = BodyOf(battlerIndex);
    if (!body)
        return;
    constexpr Platform::Color k_none{0, 0, 0, 0};
    Platform::SkinRenderer& skin = body->Figure().Renderer();
    skin.SetFlash(IsLitByBlow(*_battleModel, battlerIndex) ? Palette::bone : k_none);
    skin.SetAura(ImmunityOf(*_battleModel, battlerIndex).isSuperArmor ? AuraOf(body->Figure(), skin) : k_none);
}

void RollbackSimulationView::KeepBodiesApart()
{
    BattlerEntityViewElement* const one = BodyOf(0);
    BattlerEntityViewElement* const other = BodyOf(1);
    if (one && other)
        KeepApart(*one, *other);
}

int RollbackSimulationView::GetProjectileIndex(int projectileInstanceId) const
{
    return IndexOf(_battleModel->BattleState().coreState.projectiles, projectileInstanceId, [](const auto& projectile) {
        return projectile.projectile.instanceId;
    });
}

int RollbackSimulationView::GetHitIndex(int hitInstanceId) const
{
    return IndexOf(_battleModel->TempState().hits, hitInstanceId, &Hit::instanceId);
}

TickAdvanceType RollbackSimulationView::GetTickAdvanceType(const ZUB::BattleModel& model)
{
    return AdvanceIn(model, true, false);
}

TickAdvanceType RollbackSimulationView::GetTickAdvanceTypeForBattler(const ZUB::BattleModel& model, int battlerIndex)
{
    const CoreState& state = model.BattleState().coreState;
    return AdvanceIn(
        model, battlerIndex == state.globalBattleState.superTimeSourceId,
        state.battlers.at(static_cast<std::size_t>(battlerIndex)).state.partialTick > 0);
}

TickAdvanceType
RollbackSimulationView::GetTickAdvanceTypeForProjectile(const ZUB::BattleModel& model, int projectileIndex)
{
    const auto& projectiles = model.BattleState().coreState.projectiles;
    return AdvanceIn(
        model, false, projectiles.at(static_cast<std::size_t>(projectileIndex)).projectileState.partialTick > 0);
}

} // namespace ZUB
