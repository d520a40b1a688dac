#pragma once

#include "platform/scene/Place.h"
#include "platform/ui/LineEditor.h"
#include "platform/ui/Selectable.h"

namespace Platform
{

class Text;

// A single-line text input. A touch opens the keyboard.
class TextField : public Selectable, public IPointerClickHandler, public IKeyHandler
{
public:
    Ref<Text> text;               // scrolls within its parent to keep the caret visible
    Ref<SceneObject> placeholder; // shown while the field is empty; may be null
    Ref<SceneObject> caret;       // caret and selection are children of the text's object
    Ref<SceneObject> selection;

    std::string GetText() const { return _line.Text(); }
    void SetText(std::string_view text);
    void SetLimit(int length);

    // Raised by the player's input, not by SetText.
    Event<const std::string&> onTextChanged;
    Event<const std::string&> onSubmitted; // on Enter, unless the field is empty

    void OnPointerClick(const PointerEvent& event) override;
    void OnKey(const InputEvent& event) override;
    void OnKeyboardLost() override;

protected:
    void OnCreate() override { Show(); }
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Press(Key key, bool isShiftDown);
    void Show();
    void KeepInView(float caretX, float length);

    LineEditor _line;
    std::string _composed; // text that an input method (IME) is composing, not yet part of the line
    double _blinkStart = 0;
    bool _isWriting = false;
};

// Adds a text field, whose text still needs a font and a colour.
TextField& AddTextField(SceneObject& parent, const Place& place);

} // namespace Platform
