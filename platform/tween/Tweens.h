#pragma once

#include <memory>

namespace Platform
{

class FrameLoop;

// Moves all tweens and sequences in the update phase. There is one at a time, made before the Scenes, so that
// components see this frame's values.
class Tweens
{
public:
    explicit Tweens(FrameLoop& frames);
    ~Tweens();

    static Tweens& Current();

private:
    struct State;
    std::unique_ptr<State> _state;
};

} // namespace Platform
