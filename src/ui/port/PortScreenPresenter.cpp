#include "ui/port/PortScreenPresenter.h"

namespace vaylorn {

bool PortScreenPresenter::IsMenuShown() const {
    const Ref<IPopup> menu = Screens().GetPopup();
    return menu && menu->IsMenuShown();
}

void PortScreenPresenter::RegisterActions() {
    if (IsMenuShown()) Screens().GetPopup()->ToggleMenu(false);
    // The same key takes the menu back.
    Screens().Register(
        OwnScreen(), ActionId::Interact, *this, [this] { ToggleMenu(); }, true);
}

void PortScreenPresenter::ToggleMenu() {
    const Ref<IPopup> menu = Screens().GetPopup();
    if (!menu || !IsInputUnblocked()) return;
    if (IsMenuShown()) OnMenuLeaves();
    menu->ToggleMenuByKey();
    if (IsMenuShown() && _returnSelection) Devices().Select(_returnSelection);
}

void PortScreenPresenter::OnAction(int32_t action, std::function<void()> handler) {
    Screens().Register(OwnScreen(), action, *this, [this, handler = std::move(handler)] {
        if (IsInputUnblocked() && !IsMenuShown()) handler();
    });
}

void PortScreenPresenter::OnStep(const std::function<void(bool)>& handler) {
    for (const bool isUp : {true, false}) {
        Screens().RegisterPair(OwnScreen(), ActionId::NavigateHorizontal, isUp, *this, [this, handler, isUp] {
            if (IsInputUnblocked() && !IsMenuShown()) handler(isUp);
        });
    }
}

}  // namespace vaylorn
