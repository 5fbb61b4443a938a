#pragma once

#include "ui/PresenterBase.h"
#include "ui/menus/IRollingScreen.h"
#include "ui/menus/MessageTickerView.h"

namespace vaylorn {

/// The end titles over everything else.
class SimplePopupPresenter final : public PresenterBase, public IRollingScreen {
public:
    FIELDS(PresenterBase)

    void Show(std::function<void()> closed) override;
    void SetFast(bool isFast) override {
        if (_view) _view->SetFastForward(isFast);
    }
    void FadeOut() override {
        if (_view) _view->BeginFadeOut();
    }

private:
    Ref<MessageTickerView> _view;
};

}  // namespace vaylorn
