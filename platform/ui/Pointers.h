#pragma once

#include "platform/render/InputEvent.h"

#include <memory>

namespace Platform
{

class VisibleGraphics;

// Turns what the player does into the events of components (PointerEvent.h).
class Pointers
{
public:
    explicit Pointers(VisibleGraphics& graphics);
    ~Pointers();

    static Pointers& Current();

    void Handle(const InputEvent& event);

private:
    struct State;
    std::unique_ptr<State> _state;
};

} // namespace Platform
