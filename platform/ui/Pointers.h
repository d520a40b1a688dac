#pragma once

#include "platform/scene/SceneObject.h"

#include <memory>

namespace Platform
{

struct InputEvent;
class VisibleGraphics;

// Dispatches the player's input to components, as events (PointerEvent.h).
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
    // The object that would respond if the player pressed at this position now; null if there is none.
    Ref<SceneObject> FindPressable(Vector2 position) const;
    bool CanPress(Vector2 position) const { return bool(FindPressable(position)); }

    // The mouse, or the first finger: where it was last, in pixels of the screen, and whether it presses.
    Vector2 Position() const;
    bool IsDown() const;

    // Gives an object the keyboard focus; null takes it away. It also ends when the player touches another object.
    void SetKeyboardFocus(const Ref<SceneObject>& object);
    const Ref<SceneObject>& KeyboardFocus() const;

private:
    struct State;
    std::unique_ptr<State> _state;
};

} // namespace Platform
