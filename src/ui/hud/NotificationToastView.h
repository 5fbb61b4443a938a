#pragma once

#include <deque>

#include "engine/animation/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

struct Notification {
    std::string Text;
    Ref<Sprite> Icon = nullptr;

    bool operator==(const Notification&) const = default;
};

/// Shows short notifications one after another; also while the game is paused.
class NotificationToastView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _group, _motion, _text, _icon)
    CALLS(UiViewBase, AnimationFinished)

    /// Nothing when it is shown already, or will be.
    void Show(const Notification& notification);
    /// Forgets all of them at once.
    void Clear();
    void AnimationFinished() { _isBusy = false; }

private:
    Routine ShowAll();
    void ShowNext();

    Ref<CanvasGroup> _group;
    Ref<Animator> _motion;
    Ref<Label> _text;
    Ref<Image> _icon;

    std::deque<Notification> _waiting;
    std::optional<Notification> _current;
    RoutineHandle _showing;
    bool _isBusy = false;
};

}  // namespace vaylorn
