#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

class BranchOptionViewModel;

/// The text of a choice tells of it, and then says behind a mark what it gives: "Warm. • A coat".
struct MarkedText {
    static constexpr std::string_view Mark = "• ";

    /// Authors may write "* " for the mark. What stands behind a second mark is dropped.
    explicit MarkedText(std::string_view text);

    std::string Head;
    /// With the mark; empty when there is none.
    std::string Tail;
};

/// One of the things that a new captain may have been, want or own. A card with nothing but its icon mirrors
/// the chosen one.
class OptionCardView final : public UiViewBase, public ISelectHandler {
public:
    FIELDS(UiViewBase, _title, _altTitle, _head, _tail, _icon, _button, _animator, _highlight)

    void Setup(const BranchOptionViewModel& item, std::string_view label, std::function<void()> onClick,
               const Ref<Sprite>& icon, bool altTitle, bool neverLocked);
    int32_t Id() const { return _id; }
    vaylorn::Button& Button() const { return *_button; }
    Ref<Sprite> GetIcon() const { return _icon->Sprite(); }
    void SetIcon(const Ref<Sprite>& icon) { _icon->SetSprite(icon); }
    bool IsLocked() const { return _isLocked; }
    void SetLocked(bool isLocked);

    void ShowHighlight() { SetHighlight(1); }
    void HideHighlight() { SetHighlight(0); }
    void PlayChosen();

    /// Has the selection, and was neither chosen nor passed over since.
    bool IsSelected() const { return _isSelected; }
    /// With its whole width, as of the last `UpdateOnScreen`.
    bool IsOnScreen() const { return _isOnScreen; }
    void UpdateOnScreen();

    void OnSelect() override { _isSelected = true; }
    void OnDeselect() override { _isSelected = false; }

private:
    void SetHighlight(float alpha);

    Ref<Label> _title;
    Ref<Label> _altTitle;
    Ref<Label> _head;
    Ref<Label> _tail;
    Ref<Image> _icon;
    Ref<vaylorn::Button> _button;
    Ref<Animator> _animator;
    Ref<Graphic> _highlight;

    int32_t _id = 0;
    bool _isLocked = false;
    bool _isOnScreen = false;
    bool _isSelected = false;
};

}  // namespace vaylorn
