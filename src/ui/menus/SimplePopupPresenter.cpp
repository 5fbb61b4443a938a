#include "ui/menus/SimplePopupPresenter.h"

#include "ui/CreateView.h"
#include "ui/menus/title/TitleTexts.h"

namespace vaylorn {

void SimplePopupPresenter::Show(std::function<void()> closed) {
    if (_view) _view->Close();
    _view = CreateView<MessageTickerView>(MainView().ScreenRoot());
    const Ref<ButtonPromptBar>& prompts = _view->Prompts();
    prompts->HideAll();
    prompts->Show(PromptKind::SecondAction, TitleTexts::Get().Faster);
    prompts->Show(PromptKind::Back, TitleTexts::Get().Back);
    prompts->RebuildLayout();
    _view->Play([this, closed = std::move(closed)] {
        _view->Close();
        if (closed) closed();
    });
}

}  // namespace vaylorn
