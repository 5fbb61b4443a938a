#include "presentation/scenery/ParallaxDepthLayer.h"
#include "ui/menus/MenuTexts.h"
#include "ui/menus/PromptedTextPanelView.h"
#include "ui/menus/options/GraphicsOptionsPresenter.h"
#include "ui/widgets/LinkedOptionCyclerView.h"
#include "ui/widgets/TextViews.h"

namespace vaylorn {

LinkedOptionCyclerView& GraphicsOptionsPresenter::AddSelector(PromptedTextPanelView& page, Rows& rows,
                                                              const std::string& label,
                                                              std::vector<std::string> choices, int32_t index,
                                                              std::function<void(int32_t)> changed) {
    LinkedOptionCyclerView& selector = page.AddRow<LinkedOptionCyclerView>();
    selector.Setup(label, std::move(choices), index, std::move(changed));
    rows.push_back({selector.PreviousButton(), selector.NextButton()});
    return selector;
}

void GraphicsOptionsPresenter::OpenGraphicsPage() {
    const DisplayTexts& texts = MenuTexts::Get().Display;
    PromptedTextPanelView& page = OpenPage(texts.Title);
    Rows rows;
    _resolution = AddSelector(page, rows, texts.Resolution, {}, 0);
    ShowResolutions();
    // The player can pull at the window, too.
    Screen::Resized().Subscribe(page, [this] { ShowResolutions(); });
    _fullScreen =
        AddSelector(page, rows, texts.FullScreen, {texts.Off, texts.On}, _settings.IsFullScreen() ? 1 : 0);
    _largeText =
        AddSelector(page, rows, texts.LargeText, {texts.Normal, texts.Large}, _settings.IsTextLarge() ? 1 : 0,
                    [this](int32_t choice) { SetLargeText(choice == 1); });
    _movingDepths =
        AddSelector(page, rows, texts.MovingDepths, {texts.Off, texts.On}, _settings.IsParallaxOn() ? 1 : 0,
                    [this](int32_t choice) { SetMovingDepths(choice == 1); });
    _textures = AddSelector(page, rows, texts.Textures, {texts.Normal, texts.Reduced},
                            _settings.IsTextureQualityReduced() ? 1 : 0);
    _verticalSync =
        AddSelector(page, rows, texts.VerticalSync, {texts.Off, texts.On}, _settings.VerticalSync());
    page.AddRow<NoteTextView>().SetText(texts.Waits);
    rows.push_back({page.AddButton(texts.Apply, [this] { Apply(); })});
    rows.push_back({page.AddButton(texts.Defaults, [this] { ResetToDefaults(); })});
    Finish(page, rows, &GraphicsOptionsPresenter::ClosePage);
}

void GraphicsOptionsPresenter::ShowResolutions() {
    const auto sizeOf = [](const Resolution& one) { return std::pair(one.Width, one.Height); };
    const Vec2F minimum = Configuration().MinimumResolution;
    // A window can have a size that no display offers.
    const Resolution present = _settings.CurrentResolution();
    _resolutions = _settings.Resolutions();
    std::erase_if(_resolutions,
                  [&](const Resolution& one) { return one.Width < minimum.X || one.Height < minimum.Y; });
    _resolutions.push_back(present);
    std::ranges::sort(_resolutions, {}, sizeOf);
    // The same size with another rate is no other choice.
    const auto repeated = std::ranges::unique(_resolutions, {}, sizeOf);
    _resolutions.erase(repeated.begin(), repeated.end());

    std::vector<std::string> names;
    for (const Resolution& one : _resolutions)
        names.push_back(std::to_string(one.Width) + " × " + std::to_string(one.Height));
    const auto place = std::ranges::find(_resolutions, sizeOf(present), sizeOf);
    _presentResolution = static_cast<int32_t>(place - _resolutions.begin());
    _resolution->Setup(MenuTexts::Get().Display.Resolution, names, _presentResolution, {});
    // In full screen it is that of the display.
    for (Button* const step : {&_resolution->PreviousButton(), &_resolution->NextButton()})
        step->SetInteractable(!_settings.IsFullScreen());
}

void GraphicsOptionsPresenter::Apply() {
    _settings.SetTextureQualityReduced(_textures->Index() == 1);
    _settings.SetVerticalSync(_verticalSync->Index());
    const bool isOtherSize = _resolution->Index() != _presentResolution;
    const Resolution chosen = _resolutions[static_cast<size_t>(_resolution->Index())];
    if (const bool isFull = _fullScreen->Index() == 1; isFull != _settings.IsFullScreen())
        _settings.SetFullScreen(isFull);
    if (isOtherSize) _settings.SetCurrentResolution(chosen.Width, chosen.Height);
    _settings.Commit();
    // The display may have had other ideas.
    ShowResolutions();
}

void GraphicsOptionsPresenter::ResetToDefaults() {
    _fullScreen->SetIndex(1);
    _resolution->SetIndex(static_cast<int32_t>(_resolutions.size()) - 1);
    _textures->SetIndex(0);
    _verticalSync->SetIndex(1);
    _largeText->SetIndex(0);
    SetLargeText(false);
    _movingDepths->SetIndex(1);
    SetMovingDepths(true);
    Apply();
}

void GraphicsOptionsPresenter::SetMovingDepths(bool isOn) {
    _settings.SetParallax(isOn);
    ParallaxDepthLayer::ApplyToAll(isOn);
}

void GraphicsOptionsPresenter::SetLargeText(bool isOn) {
    _settings.SetTextLarge(isOn);
    GameState().IsTextLarge.Set(isOn);
}

}  // namespace vaylorn
