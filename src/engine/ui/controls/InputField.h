#pragma once

#include "engine/ui/controls/ControlEvent.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/graphics/Label.h"

namespace vaylorn {

/// A text that the player writes. Selecting the field begins the writing; Enter, Cancel or selecting
/// something else ends it. Control and A select all of it, which the next letter replaces.
class InputField : public Selectable, public ITypingHandler, public ISubmitHandler, public ICancelHandler {
public:
    FIELDS(Selectable, _text, _characterLimit, _isMultiLine, _label, _hint, _caretColour, _changed.Calls)

    const std::string& Text() const { return _text; }
    /// Tells when it changes, as if the player had written it.
    void SetText(std::string_view text);
    void SetTextSilently(std::string_view text);
    /// 0 for any number.
    int32_t CharacterLimit() const { return _characterLimit; }
    void SetCharacterLimit(int32_t limit);
    bool IsMultiLine() const { return _isMultiLine; }
    bool IsWriting() const { return _isWriting; }

    ControlEvent<std::string>& Changed() { return _changed; }
    /// The player has finished, with the text as it is now.
    ControlEvent<std::string>& Ended() { return _ended; }
    /// After that, when it was Enter.
    ControlEvent<>& Submitted() { return _submitted; }
    ControlEvent<>& Selected() { return _selected; }
    ControlEvent<>& Deselected() { return _deselected; }

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    void OnSubmit() override;
    /// The text becomes what it was before.
    void OnCancel() override;
    void OnTyped(const std::string& text, const std::vector<EditKey>& keys) override;

protected:
    void Draw(CanvasPainter& painter, const ShownState& state) override;

private:
    void Begin();
    void End();
    void Submit();
    void SelectAll();
    void Insert(std::u32string letters);
    void Press(EditKey key);
    void MoveCaretToLine(int32_t lines);
    void ShowText();
    void KeepCaretInView() const;
    void DrawSelection(CanvasPainter& painter, const ShownState& inText, vaylorn::Colour colour) const;

    std::string _text;
    int32_t _characterLimit = 0;
    bool _isMultiLine = false;
    /// Shows the text; its parent is the window through which it is seen.
    Ref<Label> _label;
    /// Seen while there is no text.
    Ref<Graphic> _hint;
    vaylorn::Colour _caretColour = {0.9f, 0.9f, 0.9f, 1};
    ControlEvent<std::string> _changed;
    ControlEvent<std::string> _ended;
    ControlEvent<> _submitted;
    ControlEvent<> _selected;
    ControlEvent<> _deselected;

    bool _isWriting = false;
    std::string _textBefore;
    /// The letter before which the next one goes.
    size_t _caret = 0;
    bool _isAllSelected = false;
    double _caretMoved = 0;
};

}  // namespace vaylorn
