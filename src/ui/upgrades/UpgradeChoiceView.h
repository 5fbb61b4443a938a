#pragma once

#include "engine/animation/Animator.h"
#include "ui/EntryViewBase.h"

namespace vaylorn {

/// Base of what can be picked on the upgrade screen: it lights up under the selection, and stays marked from
/// when it is chosen until its panel resets it.
class UpgradeChoiceView : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _looks)

    void ResetLook();
    bool IsChosen() const { return _isChosen; }

    void Awake() override;

protected:
    virtual void Choose() = 0;
    virtual bool CanBeHighlighted() const { return true; }
    void ShowChosen();
    Animator& Looks() const { return *_looks; }

private:
    void Highlight(bool isOn);

    Ref<Animator> _looks;

    bool _isChosen = false;
};

}  // namespace vaylorn
