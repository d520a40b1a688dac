#include "platform/ui/TextField.h"

#include "platform/drawing/Image.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Template.h"
#include "platform/text/Text.h"
#include "platform/ui/Pointers.h"
#include "platform/ui/ScreenPoint.h"
#include "platform/window/Window.h"

#include <algorithm>
#include <cmath>

namespace Platform
{
namespace
{

constexpr double k_blink = 1; // seconds; the caret is visible half of the time
constexpr float k_caretWidth = 4;

} // namespace

void TextField::SetText(std::string_view text)
{
    _line.SetText(text);
    _composed.clear();
    Show();
}

void TextField::SetLimit(int length)
{
    _line.SetLimit(length);
    Show();
}

void TextField::OnPointerClick(const PointerEvent& event)
{
    if (!IsInteractive() || !text)
        return;
    Pointers::Current().SetKeyboardFocus(Object());
    _isWriting = true;
    if (const std::optional<Vector2> point = PointOn(text->Object().ToWorld(), event.position);
        point && _composed.empty())
        _line.MoveTo(text->GetLayout().CharacterAt(*point));
    Show();
}

void TextField::OnKey(const InputEvent& event)
{
    const std::string former = GetText();
    _composed.clear();
    if (event.kind == InputEvent::Kind::TextComposing)
        _composed = event.text;
    else if (event.kind == InputEvent::Kind::TextEntered)
        _line.Insert(event.text);
    else
        Press(event.key, event.isShiftDown);
    Show();

    const std::string written = GetText();
    if (written != former)
        onTextChanged.Raise(written);
    if (event.key == Key::Enter)
    {
        Pointers::Current().SetKeyboardFocus(nullptr);
        if (!written.empty())
            onSubmitted.Raise(written);
    }
}

void TextField::Press(Key key, bool isShiftDown)
{
    switch (key)
    {
    case Key::Backspace:
        return _line.EraseBefore();
    case Key::Delete:
        return _line.EraseAfter();
    case Key::Left:
        return _line.MoveTo(_line.Caret() - 1, isShiftDown);
    case Key::Right:
        return _line.MoveTo(_line.Caret() + 1, isShiftDown);
    case Key::Home:
    case Key::Up:
        return _line.MoveTo(0, isShiftDown);
    case Key::End:
    case Key::Down:
        return _line.MoveTo(_line.Length(), isShiftDown);
    case Key::SelectAll:
        _line.MoveTo(0);
        return _line.MoveTo(_line.Length(), true);
    case Key::Copy:
    case Key::Cut:
        if (_line.SelectionStart() == _line.SelectionEnd())
            return;
        Window::SetClipboardText(_line.Selection());
        return key == Key::Cut ? _line.Insert("") : void();
    case Key::Paste:
        return _line.Insert(Window::ClipboardText());
    case Key::Escape:
        return Pointers::Current().SetKeyboardFocus(nullptr);
    case Key::Enter:
    case Key::Tab:
    case Key::None:
        return;
    }
}

void TextField::OnKeyboardLost()
{
    _isWriting = false;
    const bool hasComposed = !_composed.empty();
    _line.Insert(std::exchange(_composed, {})); // keeps the text that the IME was composing
    Show();
    if (hasComposed)
        onTextChanged.Raise(GetText());
}

void TextField::OnUpdate()
{
    if (_isWriting && caret)
        caret->SetActive(std::fmod(Frames().RealTime() - _blinkStart, k_blink) < k_blink / 2);
}

void TextField::OnDisable()
{
    if (_isWriting && Pointers::Exist())
        Pointers::Current().SetKeyboardFocus(nullptr);
    Selectable::OnDisable();
}

void TextField::Show()
{
    if (!text)
        return;
    LineEditor shown = _line;
    if (!_composed.empty())
        shown.Insert(_composed);
    text->SetText(shown.Text());
    if (placeholder)
        placeholder->SetActive(shown.Length() == 0);

    const TextLayout& layout = text->GetLayout();
    const Rect stroke = layout.CaretAt(shown.Caret());
    KeepInView(stroke.min.x, layout.Size().x);
    if (caret)
    {
        caret->SetActive(_isWriting);
        caret->SetLocalPosition({stroke.min.x, stroke.Centre().y, 0});
        caret->SetSize({k_caretWidth, stroke.Height()});
    }
    if (selection)
    {
        const float from = layout.CaretAt(shown.SelectionStart()).min.x;
        const float to = layout.CaretAt(shown.SelectionEnd()).min.x;
        selection->SetActive(_isWriting && from != to);
        selection->SetLocalPosition({(from + to) / 2, stroke.Centre().y, 0});
        selection->SetSize({std::abs(to - from), stroke.Height()});
    }
    _blinkStart = Frames().RealTime();
}

void TextField::KeepInView(float caretX, float length)
{
    SceneObject& line = *text;
    const Rect rect = line.LocalRect();
    const float width = rect.Width() - k_caretWidth;
    const float before = caretX - rect.min.x;
    Vector2 position = line.AnchoredPosition();
    position.x = std::max(position.x, width - length); // leaves no gap after the text
    position.x = std::min({position.x, width - before, 0.0F});
    position.x = std::max(position.x, -before);
    line.SetAnchoredPosition(position);
}

TextField& AddTextField(SceneObject& parent, const Place& place)
{
    const Building building;
    SceneObject& object = parent.AddChild("Text Field", place);
    object.Add<Image>();
    auto& field = object.Add<TextField>();

    SceneObject& area = object.AddChild("Area", Fill().Inset(16, 0));
    area.Add<Mask>();
    SceneObject& line = area.AddChild("Text", Fill());
    field.text = line.Add<Text>();
    field.text->SetRich(false);
    field.text->SetWraps(false);
    field.text->SetAlignment(TextAlign::Start, TextAlign::Centre);
    field.selection = line.AddChild("Selection");
    field.selection->Add<Image>();
    field.caret = line.AddChild("Caret");
    field.caret->Add<Image>();
    return field;
}

} // namespace Platform
