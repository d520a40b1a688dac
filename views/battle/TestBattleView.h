#pragma once

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/OpponentDataDefinition.h"
#include "battle/runtime/HeadlessBattle.h"
#include "battle/runtime/ScoreAIUpdater.h"
#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Random.h"
#include "platform/scene/Scenes.h"
#include "simulation/BattleConstants.h"
#include "views/battle/RollbackSimulationView.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/EntityContent.h"

#include <map>

namespace ZUB
{

// Blocks until content is loaded, so that it's available at once.
template <typename T>
class BlockingDatabase : public IAssetLoaderDatabase<T>
{
public:
    BlockingDatabase(Platform::Assets& assets, Platform::FrameLoop& frames) : _assets(assets), _frames(frames) {}

    using IAssetLoaderDatabase<T>::RequestAsset;
    Platform::DisposableHandle RequestAsset(std::shared_ptr<Propagator::IValue<std::string>>) override { return {}; }
    std::shared_ptr<const T> GetAsset(const std::string& assetId) const override
    {
        auto [request, isNew] = _requests.try_emplace(assetId);
        if (isNew)
            request->second = _assets.Load<T>(assetId);
        while (request->second.Status() == Platform::AssetLoadStatus::None)
            _frames.Step(1.0 / 60);
        return request->second.Asset();
    }
    std::shared_ptr<Propagator::IValue<std::shared_ptr<const T>>>
    LoadAsset(Propagator::NodeGroupComposer&, const std::shared_ptr<Propagator::IValue<std::string>>&) override
    {
        return nullptr;
    }
    std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer&, const std::shared_ptr<Propagator::IValue<std::string>>&) override
    {
        return nullptr;
    }

private:
    Platform::Assets& _assets;
    Platform::FrameLoop& _frames;
    mutable std::map<std::string, Platform::AssetRequest<T>> _requests;
};

// A battle between two AI players with the game's content, and its view, without any rendering.
struct TestBattleView
{
    // Both players' decks are random, or hold only the given card.
    explicit TestBattleView(
        int mispredictedTicks, int seconds = 180, const std::string& card = {}, int initialHealth = 100000)
        : health(initialHealth), battle(jobs, mispredictedTicks)
    {
        const auto content = OpenBattleContent();
        RegisterBattleContent(assets, content);
        RegisterEntityContent(assets, OpenEntityContent());
        const auto opponents = LoadBattleContent<OpponentDataDefinition>(*content, "OpponentData");
        for (const int player : {0, 1})
        {
            definition.battlers.push_back(opponents->CreateBattler(2000, "Anyone", "", random).first);
            battle.AddPlayer(std::make_unique<ScoreAIUpdater>(
                battle.Inputs(), player, AISettings().CreateMaxInputAndTicksPerInputFromTrophies(2000),
                choices[static_cast<std::size_t>(player)]));
        }
        for (BattlerDefinition& battler : definition.battlers)
            for (BattlerCard& slot : battler.deck)
                slot.cardId = card.empty() ? slot.cardId : card;
        PreloadNow(database, definition, frames);
        battle.Model().SetSimulationIdToAssetIdMapper({std::shared_ptr<void>(), &database});
        Begin(battle.BattleInputs(), seconds);
        auto& model = battle.Model();
        subscriptions.push_back(
            model.TickConfirmed().Subscribe([this](const auto& tick) { view.TickConfirmed(tick); }));
        subscriptions.push_back(
            model.TickPredicted().Subscribe([this](const auto& tick) { view.TickPredicted(tick); }));
        subscriptions.push_back(model.RollbackToSnapshot().Subscribe([this] { view.RollbackToSnapshot(); }));
        subscriptions.push_back(model.CreateSnapshot().Subscribe([this] { view.CreateSnapshot(); }));
        subscriptions.push_back(
            model.CompleteFrame().Subscribe([this](const auto&) { view.CompleteFrame(1.0F / 60); }));
    }

    void Begin(std::shared_ptr<const IBattleInputs> inputs, int seconds = 180)
    {
        battle.Model().CreateBattleModel(
            definition,
            BattleInitialSettings(
                false, false, health, BattleConstants::InitialStamina, seconds * BattleConstants::TicksPerSecond),
            std::move(inputs), database, BattleSimulationDatabasesCreator());
        SetFighters("Ember", "Anvil");
    }

    void SetFighters(const std::string& one, const std::string& other)
    {
        view.Setup(
            std::make_shared<BattleViewDefinition>(BattleViewDefinition{{{"Ada", one}, {"Bo", other}}, ""}), 0,
            std::make_shared<BlockingDatabase<IBattlerViewData>>(assets, frames),
            std::make_shared<BlockingDatabase<EntityView::IPoseBuilderData>>(assets, frames));
    }

    void Frame(bool predicts = true)
    {
        battle.Step(predicts);
        frames.Step(1.0 / 60);
    }

    Platform::FrameLoop frames;
    Platform::Scenes scenes{frames};
    Platform::Jobs jobs;
    Platform::Assets assets{frames, jobs};
    AssetsDatabase database{assets};
    Platform::Random random{7};
    BattleDefinition definition;
    int health; // each battler's initial health
    std::array<Platform::Random, 2> choices{Platform::Random(1), Platform::Random(2)};
    HeadlessBattle battle;
    RollbackSimulationView& view = scenes.Active().AddObject("Battle").Add<RollbackSimulationView>();
    std::vector<Platform::DisposableHandle> subscriptions;
};

} // namespace ZUB
