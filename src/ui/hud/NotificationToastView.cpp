#include "ui/hud/NotificationToastView.h"

namespace vaylorn {

void NotificationToastView::Show(const Notification& notification) {
    if (_current == notification || std::ranges::count(_waiting, notification) > 0) return;
    _waiting.push_back(notification);
    if (_showing.IsRunning()) return;
    SetActive(true);
    _isBusy = false;
    _showing = StartRoutine(ShowAll());
}

void NotificationToastView::Clear() {
    _waiting.clear();
    _current.reset();
    _showing.Stop();
    _group->SetAlpha(0);
    SetActive(false);
}

Routine NotificationToastView::ShowAll() {
    while (!_waiting.empty()) {
        ShowNext();
        co_yield Until{[this] { return !_isBusy; }};
    }
    _current.reset();
    SetActive(false);
}

void NotificationToastView::ShowNext() {
    _current = _waiting.front();
    _waiting.pop_front();
    _text->SetText(_current->Text);
    _icon->SetSprite(_current->Icon);
    _group->SetAlpha(0);
    _isBusy = true;
    _motion->Play("Show", Animator::AnyLayer, 0);
}

}  // namespace vaylorn
