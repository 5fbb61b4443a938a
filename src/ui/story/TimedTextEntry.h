#pragma once

#include "ui/story/IconLabelView.h"

namespace vaylorn {

/// A text, and below it choices that appear one after the other.
class TimedTextEntry final : public UiViewBase {
public:
    FIELDS(UiViewBase, _text, _entries, _motion)

    /// Says so below the text when there is nothing to choose.
    void SetText(const std::string& text, bool isEmpty);
    Transform& EntryParent() const { return *_entries; }
    void Reveal(std::vector<Ref<IconLabelView>> entries) { StartRoutine(RevealEach(std::move(entries))); }

private:
    Routine RevealEach(std::vector<Ref<IconLabelView>> entries) const;

    Ref<Label> _text;
    Ref<Transform> _entries;
    Ref<Animator> _motion;
};

}  // namespace vaylorn
