#pragma once

#include "battle/content/IBattleSimulationModel.h"
#include "platform/cameras/CameraBrain.h"
#include "simulation/BattleModel.h"
#include "simulation/GameInputActions.h"
#include "simulation/IBattleInputs.h"
#include "views/battle/BattleTracker.h"
#include "views/battle/DefaultVirtualCamera.h"
#include "views/battle/InfiniteArena.h"
#include "views/battle/TestBattleView.h"
#include "views/entities/BattlerEntityViewElement.h"

#include <algorithm>
#include <optional>
#include <span>

namespace ZUB
{

// The network latency, jitter and packet loss of the opponent's inputs.
struct NetworkDelay
{
    int ticks = 0;
    int jitter = 0; // maximum additional ticks
    int lost = 0;   // packet loss in percent; the next packet repeats the lost inputs

    // `delay` is the one-way latency in seconds. Inputs are late by twice as much, because the local clock runs ahead
    // by the latency. The input delay is subtracted.
    static NetworkDelay Of(double delay)
    {
        const auto ticks = static_cast<int>(2 * delay * BattleConstants::TicksPerSecond);
        return {std::max(ticks - k_defaultInputDelayFrames, 0), ticks / 5, 5};
    }
};

// The positions of everything that a frame shows.
struct ShownFrame
{
    static constexpr std::size_t k_parts = 6; // points of each body: hips, head, hands and feet
    static constexpr std::size_t k_camera = 2 * k_parts;

    std::array<Platform::Vector3, k_camera + 1> places; // the player's body, the opponent's body, and the camera
    const Platform::VirtualCamera* camera = nullptr;    // the live camera; if it changes, the cut is intended
    std::array<std::pair<int, int>, 2> states;          // each battler's state id and tick
};

// Replays the same fight, as seen by a player whose opponent's inputs arrive late.
class LateFight final : private IBattleNetworkAndTimeUpdater, private IBattleInputs
{
public:
    // `fight` decides how the first player fights.
    explicit LateFight(int ticks, std::uint64_t fight = 1) : _ticks(ticks), _shown(0)
    {
        _shown.choices[0] = Platform::Random(fight);
        for (int tick = 0; tick < ticks; ++tick)
            _shown.Frame();
        // Drops the view's own subscription to CompleteFrame, because this class has to call the view before the
        // camera.
        _shown.subscriptions.pop_back();
        auto& model = _shown.battle.Model();
        const auto add = [this](Platform::DisposableHandle one) { _shown.subscriptions.push_back(std::move(one)); };
        add(model.TickConfirmed().Subscribe([this](const auto& tick) { _tracker->TickConfirmed(tick); }));
        add(model.TickPredicted().Subscribe([this](const auto& tick) { _tracker->TickPredicted(tick); }));
        add(model.RollbackToSnapshot().Subscribe([this] { _tracker->RollbackToSnapshot(); }));
        add(model.CreateSnapshot().Subscribe([this] { _tracker->CreateSnapshot(); }));
        add(model.CompleteFrame().Subscribe([this](const auto&) { CompleteFrame(); }));

        const Platform::Building building;
        Platform::SceneObject& output = _shown.scenes.Active().AddObject("Output");
        _arena = _shown.scenes.Active().AddObject("Arena").Add<InfiniteArenaView>();
        _arena->outputCamera = output.Add<Platform::Camera>();
        _arena->battleCamera = output.Add<Platform::CameraBrain>();
    }

    std::vector<ShownFrame> Watch(const NetworkDelay& lateness)
    {
        _lateness = lateness;
        _chance = Platform::Random(5);
        _tick = 0;
        _known = 0;
        _messages.clear();
        _frames.clear();
        _tracker.emplace(0);
        _shown.Begin({std::shared_ptr<void>(), static_cast<const IBattleInputs*>(this)});
        NullBattleAIUpdater nobody;
        while (_tick < _ticks)
        {
            _shown.battle.Model().UpdateSimulation(*this, nullptr, &nobody, 0);
            _shown.frames.Step(1.0 / 60);
        }
        return std::move(_frames);
    }

private:
    void SetReadyToStart() override {}
    void SendMessages() override {}
    AdjustedTime UpdateAndGetAdjustedTime() override
    {
        ++_tick;
        if (_chance.Range(0, 100) >= _lateness.lost)
            _messages.emplace_back(_tick + _lateness.ticks + _chance.Range(0, _lateness.jitter + 1), _tick);
        std::erase_if(_messages, [this](const auto& message) {
            const auto& [arrival, inputs] = message;
            if (arrival <= _tick)
                _known = std::max(_known, inputs);
            return arrival <= _tick;
        });
        return {_tick, 0};
    }

    int GetFirstUnconfirmedIndex() const override { return _known; }
    int GetInput(int frame, int player) const override
    {
        const InputRecording& played = _shown.battle.Played(player);
        const auto input = played.find(player == 0 ? frame : std::min(frame, _known - 1));
        return input == played.end() ? static_cast<int>(GameInputActions::Idle) : input->second;
    }

    void CompleteFrame()
    {
        _shown.view.CompleteFrame(1.0F / 60);
        _tracker->CompleteFrame();
        const BattleTracker::Moment& moment = _tracker->Current();
        _camera.SetSourceAndTarget(moment.local, moment.target);
        _camera.SetFelled(moment.isLocalFelled, moment.isTargetFelled);
        _camera.climax->Show(moment.accent, _shown.view);
        _arena->UpdateArena(moment.tick, {}, moment.accent, 0);

        using enum BattlerElementTransform;
        constexpr std::array<BattlerElementTransform, ShownFrame::k_parts> k_parts{Root,      Head,     LeftHand,
                                                                                   RightHand, LeftFoot, RightFoot};
        ShownFrame& frame = _frames.emplace_back();
        auto place = frame.places.begin();
        for (const int battler : {0, 1})
        {
            const auto& state =
                _shown.battle.Model().GetBattleModel()->BattleState().coreState.battlers[std::size_t(battler)].state;
            frame.states.at(std::size_t(battler)) = {state.stateId, state.currentTick};
            for (const BattlerElementTransform part : k_parts)
                *place++ = _shown.view.BodyOf(battler)->GetTransformPose(part).position;
        }
        *place = _arena->battleCamera->Object().WorldPosition();
        frame.camera = _arena->battleCamera->ActiveCamera();
    }

    const int _ticks;
    TestBattleView _shown;
    std::optional<BattleTracker> _tracker;
    DefaultVirtualCameraView& _camera = Platform::Instantiate(k_defaultVirtualCamera);
    Platform::Ref<InfiniteArenaView> _arena;

    NetworkDelay _lateness;
    Platform::Random _chance{5};
    int _tick = 0;
    int _known = 0;                             // how many of the opponent's inputs have arrived
    std::vector<std::pair<int, int>> _messages; // arrival tick, and number of inputs known by then
    std::vector<ShownFrame> _frames;
};

// Sudden movements that are caused by network delay: how much farther a point moves in one frame than in any frame
// around that time in the fight without delay, in metres. Frames that show a body in a mispredicted state don't count,
// nor does the camera then, because it follows both bodies.
struct Jumps
{
    float farthest = 0;
    int count = 0; // jumps of more than 60 cm
};

inline Jumps JumpsOf(
    std::span<const ShownFrame> seen, std::span<const ShownFrame> straight, const NetworkDelay& lateness,
    std::size_t firstPlace, std::size_t endPlace)
{
    constexpr std::size_t k_start = 60; // frames until the camera has settled
    constexpr float k_far = 0.6F;
    const auto before = static_cast<std::size_t>(lateness.ticks + lateness.jitter + 3);
    const auto step = [](std::span<const ShownFrame> frames, std::size_t frame, std::size_t place) {
        const bool isCut = place == ShownFrame::k_camera && frames[frame].camera != frames[frame - 1].camera;
        return isCut ? 0 : Length(frames[frame].places.at(place) - frames[frame - 1].places.at(place));
    };
    Jumps jumps;
    for (std::size_t place = firstPlace; place < endPlace; ++place)
        for (std::size_t frame = k_start; frame + 1 < seen.size(); ++frame)
        {
            const auto& states = seen[frame].states;
            const auto& real = straight[frame].states;
            const std::size_t battler = place / ShownFrame::k_parts;
            if (place == ShownFrame::k_camera ? states != real : states.at(battler) != real.at(battler))
                continue;
            float usual = 0;
            for (std::size_t other = frame - before; other <= frame + 1; ++other)
                usual = std::max(usual, step(straight, other, place));
            const float jump = step(seen, frame, place) - usual;
            jumps.farthest = std::max(jumps.farthest, jump);
            jumps.count += jump > k_far ? 1 : 0;
        }
    return jumps;
}

} // namespace ZUB
