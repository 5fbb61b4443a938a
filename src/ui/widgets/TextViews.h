#pragma once

#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// A text among other things, such as the heading of a section.
class PlainTextView : public UiViewBase {
public:
    FIELDS(UiViewBase, _text)

    void SetText(std::string_view text) { _text->SetText(text); }

private:
    Ref<Label> _text;
};

/// The same in small letters: why a list is empty.
class NoteTextView final : public PlainTextView {
public:
    FIELDS(PlainTextView)
};

/// A heading with a place for what it counts, which gives way to a note while there is nothing.
class CountLabelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _text, _entries, _nothing)

    void SetText(std::string_view text, int32_t count) {
        _text->SetText(text);
        _entries->SetActive(count > 0);
        _nothing->SetActive(count <= 0);
    }
    Transform& EntryParent() const { return _entries->GetTransform(); }

private:
    Ref<Label> _text;
    Ref<GameObject> _entries;
    Ref<GameObject> _nothing;
};

}  // namespace vaylorn
