#pragma once

#include "battle/content/AssetsDatabase.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/frame/FrameLoop.h"
#include "platform/reactive/Subject.h"
#include "simulation/BattleModel.h"

#include <memory>
#include <string>
#include <vector>

// Two fighters under the caller's control: the first one enters any state, at any distance from the other, and the
// simulation computes what follows.
class Rehearsal final : public ZUB::IObservableBattleSimulationModel
{
public:
    // The cards are split between both decks.
    Rehearsal(const std::string& moveSet, const std::string& otherMoveSet, const std::vector<std::string>& cards);

    struct Scene
    {
        std::string state; // the state to enter; empty for a victory
        bool isReaction = false;
        bool isFromBehind = false; // for reactions: whether the hit comes from behind
        float distance = 2;
        float pushback = 0; // for reactions, in metres
        int stun = 0;
        int pause = 0;
        ZUB::TickType phase = ZUB::TickType::Normal;
    };
    bool Knows(const std::string& state) const { return StateId(state) >= 0; }
    // Both fighters idle for a moment before the scene begins.
    void Begin(const Scene& scene);
    void Step();

    const ZUB::BattlerCoreState& Battler(int index) const;
    const std::string& StateOf(int index) const;
    bool IsHitting() const { return !_model->TempState().hits.empty(); }

    Platform::FrameLoop frames;
    Platform::Jobs jobs;
    Platform::Assets assets{frames, jobs};

    const ZUB::SharedValue<std::shared_ptr<const ZUB::ISimulationIdToAssetIdMapper>>&
    SimulationIdToAssetIdMapper() const override
    {
        return _mapper;
    }
    const ZUB::SharedValue<int>& CurrentLogicTick() const override { return _zero; }
    const ZUB::SharedValue<std::shared_ptr<const ZUB::BattleModel>>& BattleModel() const override { return _shared; }
    const ZUB::SharedValue<int>& AdjustedFrame() const override { return _zero; }
    Platform::IStream<ZUB::ConfirmedTick>& TickConfirmed() override { return _tickConfirmed; }
    Platform::IStream<ZUB::PredictedTick>& TickPredicted() override { return _tickPredicted; }
    Platform::Notifier& RollbackToSnapshot() override { return _rollbackToSnapshot; }
    Platform::Notifier& CreateSnapshot() override { return _createSnapshot; }
    Platform::IStream<const ZUB::BattleModel*>& CompleteFrame() override { return _completeFrame; }

private:
    int StateId(const std::string& state) const;

    ZUB::AssetsDatabase _database{assets};
    std::shared_ptr<ZUB::BattleModel> _model;
    ZUB::BattleState _beginning;

    ZUB::SharedValue<std::shared_ptr<const ZUB::ISimulationIdToAssetIdMapper>> _mapper;
    ZUB::SharedValue<std::shared_ptr<const ZUB::BattleModel>> _shared;
    ZUB::SharedValue<int> _zero;
    Platform::Subject<ZUB::ConfirmedTick> _tickConfirmed;
    Platform::Subject<ZUB::PredictedTick> _tickPredicted;
    Platform::Notifier _rollbackToSnapshot;
    Platform::Notifier _createSnapshot;
    Platform::Subject<const ZUB::BattleModel*> _completeFrame;
};
