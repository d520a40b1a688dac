#include "views/battle/BattlePreload.h"

#include "battle/content/BattleDefinition.h"
#include "battle/content/SimulationIds.h"
#include "battle/runtime/BattleDrivers.h"
#include "propagator/ValueExtensions.h"
#include "views/battle/RollbackSimulationView.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/entities/ElementDataAssets.h"
#include "views/entities/EntityView.h"

namespace ZUB
{
namespace
{

using Platform::SharedList;
using Propagator::NodeGroupComposer;
using Ids = SharedList<std::string>; // null until the ids are known
using IdsValue = std::shared_ptr<Propagator::IValue<Ids>>;
using PendingIds = std::shared_ptr<Propagator::ReactiveMultiInput<std::string>>;
using Recipe = EntityView::IPoseBuilderData;

// Keeps the asset of each id loaded. `pendingIds` contains the ids that are still loading.
template <typename T>
void Request(
    NodeGroupComposer& composer, const IdsValue& ids, const std::shared_ptr<IAssetLoaderDatabase<T>>& database,
    const PendingIds& pendingIds)
{
    composer.FactoryNode(ids, [=](NodeGroupComposer& child, const std::string& id) {
        if (id.empty())
            return;
        const auto status = database->GetLoadingStatus(child, Propagator::ConstantValue::Create(id));
        child.SingleFactoryNode(status, [=](NodeGroupComposer& waiting, Platform::AssetLoadStatus current) {
            if (current == Platform::AssetLoadStatus::None)
                AddInput(waiting, pendingIds, id);
        });
    });
}

// Instantiates all models and effects of the battle off screen, so that they are already on the GPU when they are
// first needed.
void WarmUp(
    NodeGroupComposer& composer, const IdsValue& recipeIds,
    const std::shared_ptr<IAssetLoaderDatabase<Recipe>>& recipes)
{
    const auto templates = std::make_shared<PreloadTemplates>();
    composer.FactoryNode(recipeIds, [=](NodeGroupComposer& child, const std::string& id) {
        const auto recipe = recipes->LoadAsset(child, Propagator::ConstantValue::Create(id));
        child.SingleFactoryNode(recipe, [=](NodeGroupComposer& loaded, const std::shared_ptr<const Recipe>& current) {
            if (!current)
                return;
            current->GetPreloadAssets(*templates);
            for (const auto& elementTemplate : templates->TakeNew())
            {
                Platform::SceneObject& object = Instantiate(*elementTemplate, "Warm-up").Object();
                object.SetLocalPosition({0, -100, -500}); // so far away that its shadow is out of view, too
                loaded.RegisterOnDispose([object = Platform::Ref<Platform::SceneObject>(object)] { Destroy(object); });
            }
        });
    });
}

} // namespace

void PreloadBattle(NodeGroupComposer& composer, const BattlePreloadInput& input, Platform::Scope& resolver)
{
    const auto cardIds = Propagator::SelectToValue(input.mapper, composer, [](const auto& mapper) {
        return mapper ? Platform::MakeSharedList(mapper->GetCardIds()) : Ids();
    });
    const auto recipeIds = Propagator::SelectToValue(input.mapper, composer, [](const auto& mapper) {
        return mapper ? Platform::MakeSharedList(RecipesOf(*mapper)) : Ids();
    });
    const auto fighterIds = Propagator::SelectToValue(input.battleViewDefinition, composer, [](const auto& definition) {
        std::vector<std::string> ids;
        if (definition)
            for (const BattlerViewDefinition& battler : definition->battlerViews)
                ids.push_back(battler.readyPlayerMeUrl);
        return definition ? Platform::MakeSharedList(std::move(ids)) : Ids();
    });

    const auto recipes = resolver.Resolve<IAssetLoaderDatabase<Recipe>>();
    const auto pendingIds = composer.ReactiveMultiInput<std::string>();
    const auto pending = composer.Convert(pendingIds); // before the requests, because it only notices later changes
    Request(composer, cardIds, resolver.Resolve<IAssetLoaderDatabase<CardBasicViewData>>(), pendingIds);
    Request(composer, recipeIds, recipes, pendingIds);
    Request(composer, fighterIds, resolver.Resolve<IAssetLoaderDatabase<IBattlerViewData>>(), pendingIds);

    composer.SingleFactoryNode(input.isLoading, [=](NodeGroupComposer& loading) {
        WarmUp(loading, recipeIds, recipes);
        loading.SmartFunctionNode([=, updater = input.networkAndTimeUpdater](auto& subscriptions) {
            const auto ready = GetValue(subscriptions, updater);
            // The list of pending ids is also empty as long as the battle's content isn't known.
            const bool isKnown = GetValue(subscriptions, cardIds) && GetValue(subscriptions, recipeIds) &&
                                 GetValue(subscriptions, fighterIds);
            if (GetValue(subscriptions, pending)->empty() && isKnown && ready)
                ready->SetReadyToStart();
        });
    });
}

} // namespace ZUB
