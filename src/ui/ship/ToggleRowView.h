#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "ui/EntryViewBase.h"

namespace vaylorn {

/// The heading of a section, which opens and closes it: closed it shows its entries as a strip of icons, open
/// as rows with all details.
class ToggleRowView : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _label, _entries, _details, _motion)

    void Setup(std::string_view label, bool isOn);
    std::string Label() const { return _label->Text(); }
    bool IsOn() const { return _isOn; }
    virtual void Toggle() { SetOn(!_isOn); }
    void TurnOff() { SetOn(false); }

    Transform& EntryParent() const { return _entries->GetTransform(); }
    Transform& DetailParent() const { return _details->GetTransform(); }

    /// The way to the right, from a control to another, that is there while the section is open.
    void SetNavigation(const Ref<Selectable>& source, const Ref<Selectable>& target);

protected:
    void ApplyNavigation() const;

private:
    void SetOn(bool isOn);

    Ref<vaylorn::Label> _label;
    Ref<GameObject> _entries;
    Ref<GameObject> _details;
    Ref<Animator> _motion;

    bool _isOn = false;
    Ref<Selectable> _source;
    Ref<Selectable> _target;
};

/// The same, whose way to the right comes and goes with each toggle.
class LinkedToggleRowView final : public ToggleRowView {
public:
    FIELDS(ToggleRowView)

    void Toggle() override {
        ToggleRowView::Toggle();
        ApplyNavigation();
    }
};

}  // namespace vaylorn
