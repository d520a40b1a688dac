#include "app/GameRobot.h"
#include "app/Thumb.h"
#include "battle/runtime/BattleInputMessages.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "simulation/BattleModel.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/PlayedGame.h"
#include "tools/bench/Sandbox.h"

#include <algorithm>
#include <cstdio>
#include <vector>

namespace
{

struct Frame
{
    double work = 0;    // ms of this thread's CPU time
    double drawing = 0; // ms
    double Whole() const { return work + drawing; }
};

constexpr double k_slow = 3;           // a slow frame takes this many times the median
constexpr int k_longest = 60 * 60 * 5; // frames after which a part of the session counts as stuck

struct Part
{
    std::string name;
    std::vector<Frame> frames;
};

// What a player does in the first minutes, and how long each frame keeps the game's thread busy.
class Session
{
public:
    explicit Session(const std::string& folder) : _game(folder) {}

    void Play()
    {
        Begin("start");
        Press("Reject");
        Until([&] { return ZUB::FindButton("Fight").has_value(); });
        Rest("home");
        Press("Fight");
        Begin("versus");
        Until([&] { return _game.IsShown("BattleScreen"); });
        Begin("fight, until the first super");
        Until([&] {
            TrySuper();
            return IsSuper() || !_game.IsShown("BattleScreen");
        });
        Bench::Check(IsSuper(), "a super");
        {
            const ZUB::Thumb thumb(_game.frames, _game.interface.pointers);
            Begin("fight, from the first super on");
            Until([&] { return !_game.IsShown("BattleScreen"); });
            Begin("result");
            Until([&] { return thumb.IsHome(); });
        }
        Rest("home again");
        Open(ZUB::OpenLoadoutMessage(), "deck");
        Open(ZUB::OpenCardInfoMessage{"AxeKick"}, "card");
        Open(ZUB::BackMessage(), "deck again");
        Open(ZUB::OpenStoreMessage(), "store");
        Open(ZUB::OpenFriendsListMessage(), "friends");
        Open(ZUB::OpenRankingsMessage(), "rankings");
        Open(ZUB::OpenHomeMessage(), "home, from the rankings");
        Open(ZUB::OpenSettingsMessage(), "settings");
    }

    const std::vector<Part>& Parts() const { return _parts; }

private:
    bool IsSuper() const
    {
        const auto fight = _game.TopScreen().TryResolve<ZUB::IObservableBattleSimulationModel>();
        const auto battle = fight ? fight->BattleModel()->GetSilently() : nullptr;
        return battle && battle->BattleState().coreState.globalBattleState.tickType == ZUB::TickType::SuperActivation;
    }
    // Drags one card onto another, and tries the next pair until two combine into a super.
    void TrySuper()
    {
        constexpr int k_cards = 4;
        constexpr int k_patience = 10; // frames for which each pair of cards is tried
        const int pair = static_cast<int>(_parts.back().frames.size()) / k_patience % (k_cards * k_cards);
        if (_parts.back().frames.size() % k_patience == 0 && pair / k_cards != pair % k_cards)
            _game.Publish(ZUB::BattleCardDragInputMessage{pair / k_cards, pair % k_cards});
    }
    void Begin(std::string name) { _parts.push_back({std::move(name), {}}); }
    void Rest(std::string name)
    {
        Begin(std::move(name));
        for (int i = 0; i < Bench::Runs(120); ++i)
            Step();
    }
    template <typename TMessage>
    void Open(TMessage message, std::string name)
    {
        _game.Publish(std::move(message));
        Rest(std::move(name));
    }
    void Until(const std::function<bool()>& isThere)
    {
        while (!isThere())
        {
            Bench::Check(std::ssize(_parts.back().frames) < k_longest, "an end of: " + _parts.back().name);
            Step();
        }
    }
    // Like PlayedGame::Press, but every frame is measured.
    void Press(std::string_view button)
    {
        using Kind = Platform::InputEvent::Kind;
        std::optional<Platform::Vector2> place;
        Until([&] {
            const auto last = std::exchange(place, ZUB::FindButton(button));
            return place && place == last;
        });
        _game.interface.pointers.Handle({.kind = Kind::PointerDown, .position = *place});
        Step();
        _game.interface.pointers.Handle({.kind = Kind::PointerUp, .position = *place});
    }
    void Step()
    {
        const double work = _game.Work();
        const double before = Bench::ThreadCpuTime();
        if (Bench::IsTimed())
            _game.interface.renderer.Draw(_game.interface.graphics);
        _parts.back().frames.push_back({work, (Bench::ThreadCpuTime() - before) * 1e3});
        _game.Rest();
    }

    Bench::PlayedGame _game;
    std::vector<Part> _parts;
};

} // namespace

void Bench::Session()
{
    Heading("A whole session, at 720 x 1280: the work of the game's thread");
    const Sandbox sandbox;
    ::Session session(sandbox.path);
    session.Play();
    std::vector<double> times;
    for (const Part& part : session.Parts())
        std::ranges::transform(part.frames, std::back_inserter(times), &Frame::Whole);
    std::ranges::nth_element(times, times.begin() + std::ssize(times) / 2);
    const double median = times[times.size() / 2];
    Row("a frame", median, "ms");
    for (const Part& part : session.Parts())
    {
        if (part.frames.empty())
            continue;
        Row(part.name + ": the slowest of " + std::to_string(part.frames.size()) + " frames",
            std::ranges::max(part.frames, {}, &Frame::Whole).Whole(), "ms");
        for (std::size_t i = 0; i < part.frames.size(); ++i)
            if (const Frame& frame = part.frames[i]; IsTimed() && frame.Whole() > k_slow * median)
                std::printf("    frame %4zu: %6.1f ms, of which drawing %6.1f ms\n", i, frame.Whole(), frame.drawing);
    }
}
