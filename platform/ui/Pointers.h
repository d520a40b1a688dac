#pragma once

#include "platform/scene/SceneObject.h"

#include <memory>

namespace Platform
{

struct InputEvent;
class VisibleGraphics;

// Turns what the player does into the events of components (PointerEvent.h).
class Pointers
{
public:
    explicit Pointers(VisibleGraphics& graphics);
    ~Pointers();
    Pointers(const Pointers&) = delete;
    Pointers& operator=(const Pointers&) = delete;

    static Pointers& Current();
    static bool Exist();

    void Handle(const InputEvent& event);
    // What a press there would reach, if that answers now.
    Ref<SceneObject> FindPressable(Vector2 position) const;
    bool CanPress(Vector2 position) const { return bool(FindPressable(position)); }

    // The mouse, or the first finger: where it was last, in pixels of the screen, and whether it presses.
    Vector2 Position() const;
    bool IsDown() const;

    // Whoever has the keyboard hears its keys until it is given to another, or to nobody, or the player touches
    // something else.
    void GiveKeyboard(const Ref<SceneObject>& object);
    const Ref<SceneObject>& KeyboardOwner() const;

private:
    struct State;
    std::unique_ptr<State> _state;
};

} // namespace Platform
