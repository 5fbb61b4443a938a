#include "ui/menus/options/GraphicsOptionsPresenter.h"

#include "engine/ui/events/UiSelection.h"
#include "ui/menus/MenuTexts.h"
#include "ui/menus/PromptedTextPanelView.h"
#include "ui/menus/options/ControlsOptionsPanel.h"
#include "ui/menus/options/OptionControlViews.h"

namespace vaylorn {

void GraphicsOptionsPresenter::Open(std::function<void()> onClosed) {
    if (_menu) return;
    const MenuTexts& texts = MenuTexts::Get();
    PromptedTextPanelView& menu = CreateView<PromptedTextPanelView>(MainView().ScreenRoot());
    _menu = menu;
    _onClosed = std::move(onClosed);
    _cancel = Input().PressEvents(ActionId::Pause).Subscribe([this] { _devices.HandleBack(); });
    menu.Setup(texts.Options, true);

    Rows rows;
    const auto add = [&](const std::string& label, void (GraphicsOptionsPresenter::*open)()) {
        rows.push_back({menu.AddButton(label, [this, open] { (this->*open)(); })});
    };
    add(texts.Sound, &GraphicsOptionsPresenter::OpenAudioPage);
    add(texts.Display.Title, &GraphicsOptionsPresenter::OpenGraphicsPage);
    add(texts.Controls.Title, &GraphicsOptionsPresenter::OpenControlsPage);
    if (!GameState().IsTitleActive) add(texts.Play, &GraphicsOptionsPresenter::OpenGameplayPage);
    Finish(menu, rows, &GraphicsOptionsPresenter::Close);
}

void GraphicsOptionsPresenter::Finish(PromptedTextPanelView& panel, Rows rows,
                                      void (GraphicsOptionsPresenter::*back)()) {
    const Ref<Button> button = panel.AddButton(MenuTexts::Get().Back, [this, back] { (this->*back)(); });
    rows.push_back({button});
    GameState().IsUsingGamepad.Subscribe(panel, [button, rows](bool isOn) {
        button->Object().SetActive(!isOn);
        UiUtility::LinkRows(rows);
    });
    _devices.BackAction = [this, back] { (this->*back)(); };
    _devices.SelectAndRemember(rows.front().front()->Object());
}

void GraphicsOptionsPresenter::Close() {
    _cancel.Dispose();
    _settings.Commit();
    if (_page) _page->Close();
    if (_menu) _menu->Close();
    _page = nullptr;
    _menu = nullptr;
    if (const auto onClosed = std::exchange(_onClosed, nullptr)) onClosed();
}

PromptedTextPanelView& GraphicsOptionsPresenter::OpenPage(const std::string& title) {
    PromptedTextPanelView& page = CreateView<PromptedTextPanelView>(MainView().ScreenRoot());
    page.Setup(title, true);
    HideMenu();
    _page = page;
    return page;
}

void GraphicsOptionsPresenter::HideMenu() {
    _opener = UiSelection::GetSelected();
    _menu->SetActive(false);
}

void GraphicsOptionsPresenter::ClosePage() {
    _settings.Commit();
    if (_page) _page->Close();
    _page = nullptr;
    if (!_menu) return;
    _menu->SetActive(true);
    _devices.SelectAndRemember(_opener);
    _devices.BackAction = [this] { Close(); };
}

void GraphicsOptionsPresenter::OpenAudioPage() {
    const MenuTexts& texts = MenuTexts::Get();
    PromptedTextPanelView& page = OpenPage(texts.Sound);
    page.SetSecondaryPrompt(false);
    Rows rows;
    const auto add = [&](const std::string& label, float volume, std::function<void(float)> changed) {
        SliderOptionView& slider = page.AddRow<SliderOptionView>();
        slider.Setup(label, 0, 1, volume, std::move(changed));
        rows.push_back({slider.Control()});
    };
    add(texts.Music, _settings.MusicVolumeLevel(), [this](float volume) { _music.SaveVolume(volume); });
    add(texts.Effects, _settings.EffectsVolumeLevel(),
        [this](float volume) { _sounds.SaveEffectsVolume(volume); });
    add(texts.Ambience, _settings.AmbienceVolumeLevel(),
        [this](float volume) { _sounds.SaveAmbienceVolume(volume); });
    Finish(page, rows, &GraphicsOptionsPresenter::ClosePage);
}

void GraphicsOptionsPresenter::OpenControlsPage() {
    ControlsOptionsPanel& page = CreateView<ControlsOptionsPanel>(MainView().ListDetailRoot());
    HideMenu();
    _page = page;
    page.Open([this] { ClosePage(); });
}

void GraphicsOptionsPresenter::OpenGameplayPage() {
    const MenuTexts& texts = MenuTexts::Get();
    PromptedTextPanelView& page = OpenPage(texts.Play);
    Rows rows;
    if (_characters.Current()) {
        _hints = page.AddButton("", [this] { ToggleHints(); });
        rows.push_back({_hints});
        rows.push_back({page.AddButton(texts.ResetHints, [this] { ResetHints(); })});
        ShowHintLabel();
    }
    Finish(page, rows, &GraphicsOptionsPresenter::ClosePage);
}

void GraphicsOptionsPresenter::ShowHintLabel() {
    const MenuTexts& texts = MenuTexts::Get();
    _hints->GetInChildren<Label>()->SetText(_settings.AreHintsHidden() ? texts.HintsHidden
                                                                       : texts.HintsShown);
}

void GraphicsOptionsPresenter::ToggleHints() {
    _settings.SetHintsHidden(!_settings.AreHintsHidden());
    if (_settings.AreHintsHidden()) _tutorials.TakeDown();
    ShowHintLabel();
}

void GraphicsOptionsPresenter::ResetHints() {
    _tutorials.Reset();
    if (_settings.AreHintsHidden()) ToggleHints();
}

}  // namespace vaylorn
