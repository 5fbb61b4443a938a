#include "engine/ui/controls/InputField.h"

#include "engine/base/Text.h"
#include "engine/input/ControlLetters.h"

namespace vaylorn {

namespace {

constexpr double blinkTime = 1.06;
constexpr float caretWidth = 2;
constexpr float selectionAlpha = 0.4f;

}  // namespace

void InputField::SetText(std::string_view text) {
    const std::string old = _text;
    SetTextSilently(text);
    if (_text != old) _changed.Send(std::string(_text));
}

void InputField::SetTextSilently(std::string_view text) {
    _text = _characterLimit > 0 ? Utf16Prefix(text, static_cast<size_t>(_characterLimit)) : text;
    _caret = std::min(_caret, ToCodePoints(_text).size());
    _isAllSelected = false;
    ShowText();
}

void InputField::SetCharacterLimit(int32_t limit) {
    _characterLimit = limit;
    SetText(std::string(_text));
}

void InputField::Awake() {
    Selectable::Awake();
    if (!_label) return;
    // What the player writes is shown as it is.
    TextFormat format = _label->Format();
    format.HasMarkup = false;
    format.Wraps = _isMultiLine;
    _label->SetFormat(format);
}

void InputField::OnEnable() {
    Selectable::OnEnable();
    ShowText();
}

void InputField::OnDisable() {
    End();
    Selectable::OnDisable();
}

void InputField::OnDestroy() {
    _changed.Complete();
    _ended.Complete();
    _submitted.Complete();
    _selected.Complete();
    _deselected.Complete();
}

void InputField::Begin() {
    if (_isWriting || !IsInteractable()) return;
    _isWriting = true;
    _textBefore = _text;
    _caret = ToCodePoints(_text).size();
    _caretMoved = Time::UnscaledNow();
    EventSystem::Get().SetTyping(true);
    KeepCaretInView();
}

void InputField::End() {
    if (!std::exchange(_isWriting, false)) return;
    _isAllSelected = false;
    EventSystem::Get().SetTyping(false);
    _ended.Send(std::string(_text));
}

void InputField::Submit() {
    End();
    _submitted.Send();
}

void InputField::OnPointerDown(const PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (event.Button != PointerButton::Left || !IsInteractable()) return;
    Begin();
    _isAllSelected = false;
    if (!_label) return;
    _caret = _label->Arranged().CharacterAt(_label->Rect().FromScreen(event.Position) - _label->TextCorner());
    _caretMoved = Time::UnscaledNow();
}

void InputField::OnSelect() {
    Selectable::OnSelect();
    Begin();
    _selected.Send();
}

void InputField::OnDeselect() {
    Selectable::OnDeselect();
    End();
    _deselected.Send();
}

void InputField::OnSubmit() { _isWriting ? Submit() : Begin(); }

void InputField::OnCancel() {
    if (!_isWriting) return;
    SetText(std::string(_textBefore));
    End();
}

void InputField::OnTyped(const std::string& text, const std::vector<EditKey>& keys) {
    if (!_isWriting) return;
    std::u32string letters = ToCodePoints(text);
    if (const size_t command = letters.rfind(selectAllLetter); command != std::u32string::npos) {
        Insert(letters.substr(0, command));
        SelectAll();
        letters.erase(0, command + 1);
    }
    Insert(std::move(letters));
    for (const EditKey key : keys) {
        if (_isWriting) Press(key);
    }
    _caretMoved = Time::UnscaledNow();
    if (_isWriting) KeepCaretInView();
}

void InputField::SelectAll() {
    _caret = ToCodePoints(_text).size();
    _isAllSelected = !_text.empty();
}

void InputField::Insert(std::u32string letters) {
    std::erase_if(letters,
                  [&](char32_t letter) { return letter < ' ' && !(letter == '\n' && _isMultiLine); });
    if (letters.empty()) return;
    const std::string kept = _isAllSelected ? "" : _text;
    // A full field takes no more: what stands behind the caret is not pushed out.
    const size_t written = Utf16Length(kept);
    const size_t room = _characterLimit > 0 ? static_cast<size_t>(_characterLimit) - written : SIZE_MAX;
    const std::u32string fitting = ToCodePoints(Utf16Prefix(ToUtf8(letters), room));
    std::u32string all = ToCodePoints(kept);
    _caret = std::min(_caret, all.size());
    all.insert(_caret, fitting);
    _caret += fitting.size();
    SetText(ToUtf8(all));
}

void InputField::Press(EditKey key) {
    if (_isAllSelected && (key == EditKey::Backspace || key == EditKey::Delete)) return SetText("");
    std::u32string all = ToCodePoints(_text);
    const auto erase = [&](size_t place) {
        all.erase(place, 1);
        _caret = place;
        SetText(ToUtf8(all));
    };
    switch (key) {
        case EditKey::Left:
            _caret = _isAllSelected || _caret == 0 ? 0 : _caret - 1;
            break;
        case EditKey::Right:
            _caret += _caret < all.size() ? 1 : 0;
            break;
        case EditKey::Home:
            _caret = 0;
            break;
        case EditKey::End:
            _caret = all.size();
            break;
        case EditKey::Up:
            _isMultiLine ? MoveCaretToLine(-1) : OnMove(Direction::Up);
            break;
        case EditKey::Down:
            _isMultiLine ? MoveCaretToLine(1) : OnMove(Direction::Down);
            break;
        case EditKey::Backspace:
            if (_caret > 0) erase(_caret - 1);
            break;
        case EditKey::Delete:
            if (_caret < all.size()) erase(_caret);
            break;
        case EditKey::Enter:
            _isMultiLine ? Insert(U"\n") : Submit();
            break;
    }
    _isAllSelected = false;
}

void InputField::MoveCaretToLine(int32_t lines) {
    if (!_label || !_isMultiLine) return;
    const TextLayout& layout = _label->Arranged();
    const float height = _label->FontSize() * Font::Default().LineHeight();
    _caret = layout.CharacterAt(layout.PenPlace(_caret) - Vec2F{0, height * static_cast<float>(lines)});
}

void InputField::ShowText() {
    if (_label) _label->SetText(_text);
    if (_hint) _hint->SetEnabled(_text.empty());
}

void InputField::KeepCaretInView() const {
    const RectTransform* const window = _label ? _label->Rect().ParentRect() : nullptr;
    if (!window) return;
    RectTransform& text = _label->Rect();
    const Vec2F pen = _label->TextCorner() + _label->Arranged().PenPlace(_caret);
    const Vec2F caret = pen + text.Position.XY();
    const RectF view = window->Rect();
    Vec2F moved = text.AnchoredPosition();
    if (_isMultiLine) {
        const float above = caret.Y + _label->FontSize();
        moved.Y -= std::max(0.0f, above - view.YMax()) + std::min(0.0f, caret.Y - view.Y);
    } else {
        moved.X -= std::max(0.0f, caret.X + caretWidth - view.XMax()) + std::min(0.0f, caret.X - view.X);
    }
    text.SetAnchoredPosition(moved);
}

void InputField::Draw(CanvasPainter& painter, const ShownState& state) {
    Selectable::Draw(painter, state);
    if (!_isWriting || !_label) return;
    ShownState inText = state;
    inText.ToPainter =
        state.ToPainter * (GetTransform().ToWorld().Inverse() * _label->GetTransform().ToWorld());
    vaylorn::Colour colour = _caretColour;
    colour.A *= state.Alpha;
    if (_isAllSelected) return DrawSelection(painter, inText, colour);
    if (std::fmod(Time::UnscaledNow() - _caretMoved, blinkTime) > blinkTime / 2) return;
    const Vec2F pen = _label->TextCorner() + _label->Arranged().PenPlace(_caret);
    const float size = _label->FontSize();
    painter.AddRect(inText, nullptr, {pen.X, pen.Y - size * 0.2f, caretWidth, size}, {}, colour);
}

void InputField::DrawSelection(CanvasPainter& painter, const ShownState& inText,
                               vaylorn::Colour colour) const {
    colour.A *= selectionAlpha;
    ShownState seen = inText;
    if (const RectTransform* const window = _label->Rect().ParentRect()) {
        RectF area = window->Rect();
        area.X -= _label->Rect().Position.X;
        area.Y -= _label->Rect().Position.Y;
        seen.Narrow(area);
    }
    painter.PushClip(seen.Window);
    painter.AddRect(inText, nullptr, _label->TextBounds(), {}, colour);
    painter.PopClip();
}

}  // namespace vaylorn
