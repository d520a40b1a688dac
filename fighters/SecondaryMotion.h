#pragma once

#include "fighters/PoseSolver.h"

#include <vector>

namespace Art
{

// Secondary motion: simulates hair, ribbons, skirts, coat tails and trouser legs as ropes (Verlet integration). It's
// baked into the clips, so that it's the same at each tick, even after a rollback.
class SecondaryMotion
{
public:
    explicit SecondaryMotion(const PoseSolver& bender);

    // Simulates one tick. The battle has moved the fighter by `travel` since the clip's start, `time` seconds ago.
    void Step(SolvedPose& bent, Vector3 travel, float time);

private:
    // A chain of points, the first of which is fixed.
    struct Rope
    {
        std::vector<Platform::Joint> bones;
        float length;       // metres per bone
        float drag = 0.86F; // share of the speed left after a tick
        std::vector<Vector3> now;
        std::vector<Vector3> before;

        Rope(std::vector<Platform::Joint> bones, float length) : bones(std::move(bones)), length(length) {}

        // `pull` is the acceleration of a point, and `limit` moves it out of the body.
        template <typename Pull, typename Limit>
        void Step(Vector3 root, Vector3 rest, const Pull& pull, const Limit& limit);
    };
    void StepTail(SolvedPose& bent, Vector3 travel, float time);
    void StepSkirt(Rope& skirt, SolvedPose& bent, Vector3 travel);
    void StepCuff(Rope& cuff, SolvedPose& bent, Vector3 travel);

    const PoseSolver& _bender;
    Rope _tail;
    std::vector<Rope> _skirts;
    std::vector<Rope> _cuffs;
};

} // namespace Art
