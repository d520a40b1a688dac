#include "tools/moves/Inspection.h"

#include "tools/moves/Body.h"
#include "tools/moves/SideView.h"
#include "tools/moves/Takes.h"

#include <algorithm>
#include <array>
#include <string_view>

using namespace Platform;

namespace
{

// Faults whose weight doesn't depend on how long they last.
constexpr std::string_view k_jumps = "jumps";
constexpr std::string_view k_stays = "hardly moves when struck";

class Inspection
{
public:
    Inspection(Rehearsal& rehearsal, SideView& view, const Take& take)
    {
        rehearsal.Begin(take.scene);
        for (int step = 0; step <= take.steps; step++)
        {
            for (const int i : {0, 1})
            {
                const bool isVictory = take.scene.state.empty();
                _moments[static_cast<std::size_t>(i)].push_back(
                    {Body::Of(view.BodyOf(i)), isVictory ? take.name : rehearsal.StateOf(i),
                     rehearsal.Battler(i).state.currentTick});
            }
            rehearsal.Step();
            if (rehearsal.IsHitting())
                _blows.push_back(static_cast<std::size_t>(step) + 1);
        }
    }

    std::vector<Fault> Faults() &&
    {
        LookAtMoves();
        if (!_blows.empty())
        {
            LookAtBlow(_blows[0]);
            LookAtReaction(_blows[0]);
        }
        for (Fault& fault : _faults) // short faults are hardly noticed
            if (fault.what != k_jumps && fault.what != k_stays)
                fault.weight *= std::min(static_cast<float>(fault.ticks) / 5, 1.0F);
        std::erase_if(_faults, [](const Fault& fault) { return fault.weight < 1; });
        return std::move(_faults);
    }

private:
    struct Moment
    {
        Body body;
        std::string state;
        int tick = 0;
    };
    const std::vector<Moment>& Own() const { return _moments[_who]; }

    void Note(std::string_view what, float metres, float least)
    {
        if (metres < least)
            return;
        const Moment& moment = Own()[_step];
        auto known = std::ranges::find_if(
            _faults, [&](const Fault& fault) { return fault.what == what && fault.state == moment.state; });
        if (known == _faults.end())
            known = _faults.insert(known, {.state = moment.state, .what = std::string(what)});
        known->ticks++;
        if (metres / least <= known->weight)
            return;
        known->weight = metres / least;
        known->size = metres * 100;
        known->tick = moment.tick;
        known->battler = static_cast<int>(_who);
        known->step = static_cast<int>(_step);
    }

    void LookAtMoves()
    {
        constexpr std::size_t k_entry = 5; // skips the transition from the idle pose, which is rare in a fight
        for (_who = 0; _who < 2; _who++)
        {
            _slid = {};
            for (_step = _who == 0 ? k_entry : 1; _step < Own().size(); _step++)
            {
                const Body& body = Own()[_step].body;
                LookAtWeapons(body);
                LookAtArms(body);
                LookAtFeet(body);
                LookForJumps();
            }
        }
    }

    void LookAtWeapons(const Body& body)
    {
        constexpr float k_min = 0.04F;
        for (const Body::Weapon& weapon : body.weapons)
            for (const Capsule& part : body.parts)
            {
                float depth = 0;
                for (const Vector3 point : weapon.points)
                    depth = std::max(depth, part.DepthOf(point));
                Note(weapon.name + " in own " + part.name, depth, k_min);
            }
        // A weapon that is visible before the move mustn't disappear during it.
        for (const Body::Weapon& own : Own()[0].body.weapons)
            if (std::ranges::find(body.weapons, own.name, &Body::Weapon::name) == body.weapons.end())
                Note(own.name + " is gone", 1, 0.1F);
    }

    void LookAtArms(const Body& body)
    {
        constexpr float k_min = 0.04F;
        for (const auto& [elbow, wrist, knuckles] :
             {std::tuple(Joint::LeftForearm, Joint::LeftHand, Joint::LeftFingers),
              {Joint::RightForearm, Joint::RightHand, Joint::RightFingers}})
            for (const Capsule& part : body.parts)
            {
                const float depth =
                    std::max(part.DepthOf((body.At(elbow) + body.At(wrist)) * 0.5F), part.DepthOf(body.At(wrist)));
                Note(std::string("forearm in own ") + part.name, depth, k_min);
                Note(std::string("hand in own ") + part.name, part.DepthOf(body.At(knuckles)), k_min);
            }
    }

    void LookAtFeet(const Body& body)
    {
        constexpr float k_min = 0.04F;
        constexpr float k_still = 0.003F; // metres a tick
        const Body& before = Own()[_step - 1].body;
        // The fighter is paused, or has entered a new state.
        const bool isHeld = Own()[_step].tick <= Own()[_step - 1].tick;
        for (const std::size_t side : {0U, 1U})
        {
            const Vector3 sole = body.soles[side];
            const Joint toes = side == 0 ? Joint::LeftToes : Joint::RightToes;
            const Vector3 way = body.At(toes) - before.At(toes);
            Note("a foot sinks", -sole.y, k_min);
            if (!isHeld && sole.y < 0.1F && Length(way) < k_still)
                Note("a foot floats", sole.y, k_min);
            // Feet may skid while the battle moves the fighter.
            if (isHeld || sole.y > 0.015F || before.soles[side].y > 0.015F ||
                Length(body.place - before.place) > k_still || Length(way) < 4 * k_still)
                _slid[side] = 0;
            else
                Note("a foot slides", _slid[side] += Length(Vector2{way.x, way.z}), 0.4F);
        }
    }

    // Finds joints that move much faster in one tick than in the ticks around it. That's normal only for a blow.
    void LookForJumps()
    {
        constexpr float k_min = 0.1F;
        constexpr std::size_t k_strike = 4; // ticks before the hit in which a blow may be this fast
        const bool isBlow = std::ranges::any_of(
            _blows, [&](std::size_t blow) { return _step + k_strike >= blow && _step <= blow + 1; });
        if (isBlow || _step < 2 || _step + 1 >= Own().size())
            return;
        const auto speed = [&](std::size_t step, Joint joint) {
            const Body& body = Own()[step].body;
            const Body& before = Own()[step - 1].body;
            return Length(body.At(joint) - body.place - before.At(joint) + before.place);
        };
        float jump = 0;
        for (const Joint joint : {Joint::Hips, Joint::Chest, Joint::Head})
            jump =
                std::max(jump, speed(_step, joint) - 1.8F * std::max(speed(_step - 1, joint), speed(_step + 1, joint)));
        Note(k_jumps, jump, k_min);
    }

    // The limb that strikes may intersect the victim a little.
    void LookAtBlow(std::size_t blow)
    {
        constexpr float k_min = 0.08F;
        constexpr std::size_t k_after = 24; // ticks that are checked from the hit on
        _who = 1;
        for (_step = blow; _step < std::min(blow + k_after, Own().size()); _step++)
            for (const auto& [joint, name] :
                 {std::pair(Joint::LeftHand, "hand"),
                  {Joint::RightHand, "hand"},
                  {Joint::LeftFoot, "foot"},
                  {Joint::RightFoot, "foot"},
                  {Joint::LeftShin, "knee"},
                  {Joint::RightShin, "knee"},
                  {Joint::LeftBrow, "head"}})
                for (const Capsule& part : Own()[_step].body.parts)
                    Note(
                        std::string("the other's ") + name + " in " + part.name,
                        part.DepthOf(_moments[0][_step].body.At(joint)), k_min);
    }

    void LookAtReaction(std::size_t blow)
    {
        constexpr float k_min = 0.15F;
        constexpr int k_reactionTicks = 16; // the victim has to move within this time
        _who = 1;
        const auto at = [&](std::size_t step, Joint joint) {
            const Body& body = Own()[step].body;
            return body.At(joint) - body.place;
        };
        float farthest = 0;
        int ticks = 0;
        for (_step = blow; _step < Own().size() && ticks < k_reactionTicks; _step++)
        {
            ticks += Own()[_step].tick == Own()[_step - 1].tick ? 0 : 1;
            for (const Joint joint : {Joint::Head, Joint::Chest, Joint::Hips})
                farthest = std::max(farthest, Length(at(_step, joint) - at(blow - 1, joint)));
        }
        _step = blow;
        if (ticks == k_reactionTicks && farthest < k_min)
            Note(k_stays, k_min - farthest, k_min / 4);
    }

    std::vector<Fault> _faults;
    std::array<std::vector<Moment>, 2> _moments; // each fighter's recorded ticks; entry 0 is from before the take
    std::vector<std::size_t> _blows;             // indices of the moments that show a hit
    std::array<float, 2> _slid{};
    std::size_t _who = 0;
    std::size_t _step = 0;
};

} // namespace

std::vector<Fault> Inspect(Rehearsal& rehearsal, SideView& view, const Take& take)
{
    return Inspection(rehearsal, view, take).Faults();
}
