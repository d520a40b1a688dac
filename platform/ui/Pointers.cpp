#include "platform/ui/Pointers.h"

#include "platform/async/Failure.h"
#include "platform/drawing/Graphic.h"
#include "platform/scene/Screen.h"
#include "platform/scene/VisibleGraphics.h"
#include "platform/ui/PointerEvent.h"
#include "platform/ui/ScreenPoint.h"
#include "platform/ui/Selectable.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace Platform
{
namespace
{

constexpr int k_first = 0;
constexpr float k_dragMillimetres = 1.5F; // movement that starts a drag
constexpr float k_dragUnits = 10;         // drag threshold in canvas units, if the screen's density is unknown
constexpr float k_millimetresPerInch = 25.4F;

Pointers* s_current = nullptr;

bool IsInside(const VisibleGraphics& graphics, int cut, Vector2 screenPoint)
{
    for (; cut != VisibleGraphics::k_none; cut = graphics.ClipRegions()[static_cast<std::size_t>(cut)].parent)
    {
        const VisibleGraphics::ClipRegion& edge = graphics.ClipRegions()[static_cast<std::size_t>(cut)];
        const std::optional<Vector2> point = PointOn(edge.toWorld, screenPoint);
        if (!point || !edge.rect.Contains(*point))
            return false;
    }
    return true;
}

struct Touched
{
    Ref<SceneObject> object;
    float scaleFactor = 1; // scale factor of its canvas
};

Touched FindTouched(const VisibleGraphics& graphics, Vector2 screenPoint)
{
    for (auto entry = graphics.Entries().rbegin(); entry != graphics.Entries().rend(); ++entry)
    {
        const auto& graphic = static_cast<const Graphic&>(*entry->graphic);
        if (!entry->takesTouches || !graphic.TakesTouches())
            continue;
        const std::optional<Vector2> point = PointOn(entry->toWorld, screenPoint);
        if (point && entry->rect.Contains(*point) && graphic.IsHit(*point) &&
            IsInside(graphics, entry->cut, screenPoint))
            return {entry->object, entry->scaleFactor};
    }
    return {};
}

// Which of an object's components Tell calls.
enum class Who
{
    Active,
    All
};
// Calls the object's components that implement the handler. They may destroy the object.
template <typename Handler, typename Function>
void Tell(const Ref<SceneObject>& target, const Function& function, Who who = Who::Active)
{
    SceneObject* const object = target.Get();
    for (std::size_t i = 0; object && i < object->Components().size(); ++i)
    {
        Component& component = *object->Components()[i];
        auto* const handler = who == Who::All || component.IsActive() ? dynamic_cast<Handler*>(&component) : nullptr;
        if (handler)
            CallAndLogFailure("Input for \"" + object->Name() + "\" failed", [&] { function(*handler); });
    }
}

template <typename Handler>
void Tell(
    const Ref<SceneObject>& target, void (Handler::*method)(const PointerEvent&), const PointerEvent& event,
    Who who = Who::Active)
{
    Tell<Handler>(target, [&](Handler& handler) { (handler.*method)(event); }, who);
}

template <typename Handler>
Ref<SceneObject> FindHandler(const Ref<SceneObject>& touched)
{
    for (SceneObject* object = touched.Get(); object; object = object->Parent())
        for (const auto& component : object->Components())
            if (component->IsActive() && dynamic_cast<Handler*>(component.get()))
                return object;
    return nullptr;
}

// An object that takes part in a press. Once it is hidden, it no longer does, even if it is shown again.
class PressTarget
{
public:
    PressTarget() = default;
    PressTarget(const Ref<SceneObject>& object) : _object(object), _timesHidden(object ? object->TimesHidden() : 0) {}

    // Null once it has been hidden.
    Ref<SceneObject> Get() const { return _object && _object->TimesHidden() == _timesHidden ? _object : nullptr; }
    // Also returns a hidden object: after a down or begin drag, it still has to receive the up or end drag.
    const Ref<SceneObject>& EvenIfHidden() const { return _object; }

private:
    Ref<SceneObject> _object;
    unsigned _timesHidden = 0;
};

// A pressed pointer: a finger on the screen, or the mouse with its button down.
struct Press
{
    PointerEvent event;
    PressTarget pressed; // receives OnPointerUp
    PressTarget clicked; // receives the click if the pointer is released on it
    PressTarget dragged; // receives the drag if one begins
    float dragDistance = 0;
};

// Asks the touched object and its ancestors whether one of them catches the press, as a moving list does.
bool FindCatcher(Press& press)
{
    Ref<SceneObject> asked = FindHandler<IDragHandler>(press.event.touched);
    while (asked)
    {
        SceneObject* const parent = asked->Parent();
        press.dragged = asked;
        bool isCaught = false;
        Tell<IDragHandler>(asked, [&](IDragHandler& handler) {
            if (handler.CatchPress(press.event))
                isCaught = true;
        });
        if (isCaught)
            return true;
        asked = FindHandler<IDragHandler>(parent);
    }
    return false;
}

void BeginDrag(Press& press)
{
    press.event.isDragging = true;
    press.event.dragged = press.dragged.Get();
    press.clicked = {};
    if (press.pressed.EvenIfHidden() != press.event.dragged)
        Tell(std::exchange(press.pressed, {}).EvenIfHidden(), &IPointerUpHandler::OnPointerUp, press.event, Who::All);
    Tell(press.event.dragged, &IDragHandler::OnBeginDrag, press.event);
}

} // namespace

struct Pointers::State
{
    void Down(const InputEvent& event);
    void Move(const InputEvent& event);
    void Up(const InputEvent& event);
    void End(int pointer, bool isLetGo);
    void Scroll(const InputEvent& event);

    void SetKeyboardFocus(const Ref<SceneObject>& object);

    Touched Find(Vector2 position)
    {
        graphics.Refresh();
        return FindTouched(graphics, position);
    }

    VisibleGraphics& graphics;
    std::vector<Press> presses;
    Vector2 position; // the first pointer's position
    Ref<SceneObject> keyboardFocus;
};

Pointers::Pointers(VisibleGraphics& graphics) : _state(new State{graphics}) { s_current = this; }
Pointers::~Pointers() { s_current = nullptr; }
Pointers& Pointers::Current() { return *s_current; }
bool Pointers::Exist() { return s_current != nullptr; }

Vector2 Pointers::Position() const { return _state->position; }

bool Pointers::IsDown() const
{
    return std::ranges::any_of(_state->presses, [](const Press& press) { return press.event.pointer == k_first; });
}

Ref<SceneObject> Pointers::FindPressable(Vector2 position) const
{
    const Ref<SceneObject> touched = _state->Find(position).object;
    const Ref<SceneObject> pressed = FindHandler<IPointerDownHandler>(touched);
    const auto* control = pressed ? pressed->Find<Selectable>() : nullptr;
    if (control && !control->IsInteractive())
        return nullptr;
    if (pressed)
        return pressed;
    const Ref<SceneObject> clicked = FindHandler<IPointerClickHandler>(touched);
    return clicked ? clicked : FindHandler<IDragHandler>(touched);
}

void Pointers::SetKeyboardFocus(const Ref<SceneObject>& object) { _state->SetKeyboardFocus(object); }
const Ref<SceneObject>& Pointers::KeyboardFocus() const { return _state->keyboardFocus; }

void Pointers::Handle(const InputEvent& event)
{
    using Kind = InputEvent::Kind;
    if (event.pointer == k_first && event.kind <= Kind::Scrolled)
        _state->position = event.position;
    switch (event.kind)
    {
    case Kind::PointerDown:
        return _state->Down(event);
    case Kind::PointerMoved:
        return _state->Move(event);
    case Kind::PointerUp:
        return _state->Up(event);
    case Kind::PointerLost:
        return _state->End(event.pointer, false);
    case Kind::Scrolled:
        return _state->Scroll(event);
    case Kind::KeyDown:
    case Kind::TextEntered:
    case Kind::TextComposing:
        return Tell<IKeyHandler>(_state->keyboardFocus, [&](IKeyHandler& handler) { handler.OnKey(event); });
    }
}

void Pointers::State::SetKeyboardFocus(const Ref<SceneObject>& object)
{
    if (object != keyboardFocus)
        Tell<IKeyHandler>(
            std::exchange(keyboardFocus, object), [](IKeyHandler& handler) { handler.OnKeyboardLost(); }, Who::All);
}

void Pointers::State::Down(const InputEvent& event)
{
    End(event.pointer, false); // in case the end of the last press was missed
    const auto [touched, scaleFactor] = Find(event.position);
    Press press;
    press.event = {
        .pointer = event.pointer, .position = event.position, .pressPosition = event.position, .touched = touched};
    const float dotsPerInch = CurrentScreen().dotsPerInch;
    press.dragDistance =
        dotsPerInch > 0 ? k_dragMillimetres / k_millimetresPerInch * dotsPerInch : k_dragUnits * scaleFactor;

    if (keyboardFocus && !(touched && touched->IsBelow(*keyboardFocus)))
        SetKeyboardFocus(nullptr);

    if (FindCatcher(press))
        BeginDrag(press);
    else
    {
        press.dragged = FindHandler<IDragHandler>(press.event.touched);
        press.clicked = FindHandler<IPointerClickHandler>(press.event.touched);
        press.pressed = FindHandler<IPointerDownHandler>(press.event.touched);
        Tell(press.pressed.Get(), &IPointerDownHandler::OnPointerDown, press.event);
    }
    presses.push_back(press);
}

void Pointers::State::Move(const InputEvent& event)
{
    for (Press& press : presses)
    {
        if (press.event.pointer != event.pointer || press.event.position == event.position)
            continue;
        press.event.movement = event.position - press.event.position;
        press.event.position = event.position;
        if (!press.event.isDragging && press.dragged.Get() &&
            Length(event.position - press.event.pressPosition) >= press.dragDistance)
            BeginDrag(press);
        if (press.event.isDragging)
            Tell(press.dragged.Get(), &IDragHandler::OnDrag, press.event);
    }
}

void Pointers::State::Up(const InputEvent& event)
{
    Move(event); // after a swift movement, this may be the only event
    End(event.pointer, true);
}

void Pointers::State::End(int pointer, bool isLetGo)
{
    const auto found =
        std::ranges::find_if(presses, [pointer](const Press& press) { return press.event.pointer == pointer; });
    if (found == presses.end())
        return;
    const Press press = *found;
    presses.erase(found);

    PointerEvent event = press.event;
    event.isCancelled = !isLetGo;
    if (isLetGo)
        event.touched = Find(event.position).object;
    Tell(press.pressed.EvenIfHidden(), &IPointerUpHandler::OnPointerUp, event, Who::All);
    if (isLetGo && press.dragged.Get() && event.isDragging)
        Tell(FindHandler<IDropHandler>(event.touched), &IDropHandler::OnDrop, event);
    else if (isLetGo && press.clicked.Get() == FindHandler<IPointerClickHandler>(event.touched))
        Tell(press.clicked.Get(), &IPointerClickHandler::OnPointerClick, event);
    if (event.isDragging)
        Tell(press.dragged.EvenIfHidden(), &IDragHandler::OnEndDrag, event, Who::All);
}

void Pointers::State::Scroll(const InputEvent& event)
{
    const PointerEvent pointer{
        .pointer = event.pointer,
        .position = event.position,
        .pressPosition = event.position,
        .touched = Find(event.position).object};
    Tell<IScrollHandler>(FindHandler<IScrollHandler>(pointer.touched), [&](IScrollHandler& handler) {
        handler.OnScroll(pointer, event.scroll);
    });
}

} // namespace Platform
