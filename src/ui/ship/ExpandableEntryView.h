#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "narrative/text/QualityChangeText.h"
#include "ui/EntryViewBase.h"

namespace vaylorn {

class HeldQualityViewModel;

/// An entry of the journal: a story and, when it is open, how it stands and what belongs to it.
class ExpandableEntryView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _icon, _name, _details, _items, _motion)

    void Setup(const HeldQualityViewModel& entry, bool isExpanded, const SessionStateModel* character);
    bool IsExpanded() const { return _isExpanded; }
    void ToggleExpanded() { SetExpanded(!_isExpanded); }
    Transform& ItemParent() const { return _items->GetTransform(); }

private:
    void SetExpanded(bool isExpanded);

    Ref<Image> _icon;
    Ref<Label> _name;
    Ref<Label> _details;
    Ref<GameObject> _items;
    Ref<Animator> _motion;

    Service<QualityChangeText> _words{this};
    bool _isExpanded = false;
};

/// Something that belongs to a story. What is done has a tick.
class MarkedTextView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _picture, _text, _tick)

    void Setup(std::string_view text, bool isDone) {
        _text->SetText(text);
        if (isDone) _picture->SetSprite(_tick);
    }

private:
    Ref<Image> _picture;
    Ref<Label> _text;
    Ref<Sprite> _tick;
};

}  // namespace vaylorn
