#pragma once

#include "fighters/Bender.h"

#include <vector>

namespace Art
{

// What hangs from a fighter and comes after it: ribbons and hair, skirts, coat tails, trouser legs. It goes into the
// clips, so that each tick has its own place for it, wherever a battle is taken back to.
class Swing
{
public:
    explicit Swing(const Bender& bender);

    // Turns all that hangs, one tick on. The fighter has been carried along that far.
    void Step(Bent& bent, Vector3 travel, float time);

private:
    // Knots on a string, the first of which is held.
    struct Rope
    {
        std::vector<Platform::Joint> bones;
        float length;       // of each
        float drag = 0.86F; // what a tick leaves of its speed
        std::vector<Vector3> now;
        std::vector<Vector3> before;

        Rope(std::vector<Platform::Joint> bones, float length) : bones(std::move(bones)), length(length) {}

        // A pull is how much faster a knot gets; limits keep it from where it can't be.
        template <typename Pull, typename Limit>
        void Step(Vector3 root, Vector3 rest, const Pull& pull, const Limit& limit);
    };
    void StepTail(Bent& bent, Vector3 travel, float time);
    void StepSkirt(Rope& skirt, Bent& bent, Vector3 travel);
    void StepCuff(Rope& cuff, Bent& bent, Vector3 travel);

    const Bender& _bender;
    Rope _tail;
    std::vector<Rope> _skirts;
    std::vector<Rope> _cuffs;
};

} // namespace Art
