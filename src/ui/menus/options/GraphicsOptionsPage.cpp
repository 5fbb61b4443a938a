#include "presentation/scenery/ParallaxDepthLayer.h"
#include "ui/menus/MenuTexts.h"
#include "ui/menus/PromptedTextPanelView.h"
#include "ui/menus/options/GraphicsOptionsPresenter.h"
#include "ui/widgets/LinkedOptionCyclerView.h"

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
    const int32_t current = BuildResolutionList();
    std::vector<std::string> sizes;
    for (const Resolution& resolution : _resolutions) {
        sizes.push_back(std::to_string(resolution.Width) + " × " + std::to_string(resolution.Height));
    }
    Rows rows;
    _resolution = AddSelector(page, rows, texts.Resolution, sizes, current);
    _fullScreen =
        AddSelector(page, rows, texts.FullScreen, {texts.Off, texts.On}, _settings.IsFullScreen() ? 1 : 0);
    _largeText = AddSelector(page, rows, texts.LargeText, {texts.Normal, texts.Large},
                             _settings.IsTextDisplayOptionOn() ? 1 : 0,
                             [this](int32_t choice) { SetLargeText(choice == 1); });
    _movingDepths = AddSelector(page, rows, texts.MovingDepths, {texts.Off, texts.On},
                                _settings.IsSwitchOptionOn() ? 1 : 0,
                                [this](int32_t choice) { SetMovingDepths(choice == 1); });
    _textures = AddSelector(page, rows, texts.Textures, {texts.Normal, texts.Reduced},
                            _settings.IsTextureQualityReduced() ? 1 : 0);
    _verticalSync =
        AddSelector(page, rows, texts.VerticalSync, {texts.Off, texts.On}, _settings.DisplayOption());
    rows.push_back({page.AddButton(texts.Apply, [this] { Apply(); })});
    rows.push_back({page.AddButton(texts.Defaults, [this] { ResetToDefaults(); })});
    Finish(page, rows, &GraphicsOptionsPresenter::ClosePage);
}

int32_t GraphicsOptionsPresenter::BuildResolutionList() {
    const Vec2F minimum = Configuration().MinimumResolution;
    _resolutions.clear();
    int32_t current = 0;
    for (const Resolution& offered : _settings.Resolutions()) {
        if (offered.Width < minimum.X || offered.Height < minimum.Y) continue;
        // The same size with another rate is no other choice.
        const bool isListed = std::ranges::any_of(_resolutions, [&](const Resolution& listed) {
            return listed.Width == offered.Width && listed.Height == offered.Height;
        });
        if (isListed) continue;
        if (_settings.IsCurrentResolution(offered.Width, offered.Height)) {
            current = static_cast<int32_t>(_resolutions.size());
        }
        _resolutions.push_back(offered);
    }
    return current;
}

void GraphicsOptionsPresenter::Apply() {
    _settings.SetTextureQualityReduced(_textures->Index() == 1);
    _settings.SetDisplayOption(_verticalSync->Index());
    _settings.SetFullScreen(_fullScreen->Index() == 1);
    // A small display may have no size that is large enough.
    if (!_resolutions.empty()) {
        const Resolution& chosen = _resolutions[static_cast<size_t>(_resolution->Index())];
        _settings.SetCurrentResolution(chosen.Width, chosen.Height);
    }
    _settings.Commit();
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
    _settings.SetSwitchOption(isOn);
    ParallaxDepthLayer::ApplyToAll(isOn);
}

void GraphicsOptionsPresenter::SetLargeText(bool isOn) {
    _settings.SetTextDisplayOption(isOn);
    GameState().IsTextDisplayOptionOn.Set(isOn);
}

}  // namespace vaylorn
