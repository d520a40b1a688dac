#pragma once

#include "platform/scene/Place.h"
#include "platform/ui/LineEditor.h"
#include "platform/ui/Selectable.h"

namespace Platform
{

class Text;

// A line that the player can write. A touch brings the keyboard.
class TextField : public Selectable, public IPointerClickHandler, public IKeyHandler
{
public:
    Ref<Text> text;               // moves within its parent so that the caret is seen
    Ref<SceneObject> placeholder; // seen as long as nothing is written; may be null
    Ref<SceneObject> caret;       // children of the text's object
    Ref<SceneObject> selection;

    std::string GetText() const { return _line.Text(); }
    void SetText(std::string_view text);
    void SetLimit(int length);

    // What the player does, not SetText.
    Event<const std::string&> onTextChanged;
    Event<const std::string&> onSubmitted;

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
    std::string _composed; // by a method editor, and not yet part of the line
    double _blinkStart = 0;
    bool _isWriting = false;
};

// Its text has neither a font nor a colour yet.
TextField& AddTextField(SceneObject& parent, const Place& place);

} // namespace Platform
