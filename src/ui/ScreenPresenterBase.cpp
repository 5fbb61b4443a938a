#include "ui/ScreenPresenterBase.h"

#include "engine/objects/World.h"
#include "engine/ui/events/UiSelection.h"
#include "state/Gate.h"
#include "ui/PanelModeSwitcher.h"

namespace vaylorn {

int32_t ScreenPresenterBase::Id() const {
    const bool isTab = IsSideScreen(_screen) && _screen != ScreenId::GroupedList;
    return isTab ? static_cast<int32_t>(_screen) - static_cast<int32_t>(ScreenId::Outfitting) : -1;
}

bool ScreenPresenterBase::IsInputUnblocked() const { return Gate::OfScreens().IsOpen(GameState()); }

bool ScreenPresenterBase::CanNavigate() const {
    // What lies over the screen has the prompts, and the stick.
    return (HasFocus() || !GameState().IsUsingGamepad) && !_arePromptsSuppressed &&
           PresenterBase::CanNavigate();
}

void ScreenPresenterBase::Open() {
    // Somebody else may have closed the view.
    if (!_parts.View) Close();
    if (!_isOpen) {
        BuildView();
        if (_switcher) {
            _switcher->Activate(*this);
        } else if (IsSideScreen(_screen)) {
            Log::Warning("the side screen \"" + _label + "\" is no tab, so others stay open under it");
        }
        GameState().IsScreenOpen.Set(true);
        const auto close = [this](bool isOver) {
            if (isOver && _isOpen) Close();
        };
        _ends.Add(GameState().IsSceneTransitionActive.Subscribe(close));
        // A gate could not take the vessel through while a screen of the ship stops the clock.
        if (IsSideScreen(_screen)) _ends.Add(GameState().IsVesselObjectAttached.Subscribe(close));
        _isOpen = true;
    }
    if (!HasFocus()) TakeFocus();
}

void ScreenPresenterBase::OpenOrClose() {
    if (_isOpen) return Close();
    if (IsInputUnblocked()) Open();
}

void ScreenPresenterBase::RefreshIfOpen() {
    if (!_isOpen) return;
    BuildView();
    if (HasFocus()) {
        TakeFocus();
    } else {
        SetFirstSelection(_parts.FirstSelection);
        RefreshControls();
    }
}

void ScreenPresenterBase::BuildView() {
    Transform& parent = IsSideScreen(_screen) ? MainView().TabContainer() : MainView().MainPanel();
    Parts parts = BuildOrNothing(parent);
    if (_parts.View) _parts.View->Close();
    _parts = std::move(parts);
    _parts.View->SetShowHideActions(nullptr, [this] { OnBack(); });
    MainView().OpenPanel(*_parts.View, Slot());
}

ScreenPresenterBase::Parts ScreenPresenterBase::BuildOrNothing(Transform& parent) {
    const size_t count = parent.ChildCount();
    try {
        return Build(parent);
    } catch (...) {
        while (parent.ChildCount() > count) World::Get().Destroy(parent.Child(count).Object());
        // The parent's panel opened when it was asked for.
        if (MainView().NoPanelOpen()) MainView().SetMainPanelOpen(false);
        throw;
    }
}

void ScreenPresenterBase::TakeFocus() {
    _screens->Open(
        _screen, [this] { GainFocus(); }, [this] { LoseFocus(); }, _parts.List);
    RegisterActions();
    GainFocus();
}

void ScreenPresenterBase::GainFocus() {
    IsSideScreen(_screen) ? MainView().ShowHeaderPrompts() : MainView().HideHeaderPrompts();
    _devices->BackAction = [this] { OnBack(); };
    _gamepad = GameState().IsUsingGamepad.Subscribe([this] { RefreshControls(); });
    // What the gamepad has a button for is hidden with it, and so nothing to begin at.
    if (!_parts.FirstSelection || !_parts.FirstSelection->IsActive()) _devices->ForgetSelection();
    SetFirstSelection(_parts.FirstSelection);
    OnFocusChanged(true);
}

void ScreenPresenterBase::LoseFocus() {
    // The player comes back to where they were.
    const Ref<GameObject> selected = UiSelection::GetSelected();
    if (selected && _parts.View && selected->GetTransform().IsBelow(_parts.View->GetTransform()))
        _parts.FirstSelection = selected;
    EndGamepadSelection();
    RefreshControls();
    OnFocusChanged(false);
}

void ScreenPresenterBase::RefreshControls() {
    if (_parts.Controls) _parts.Controls->SetInteractable(HasFocus() || !GameState().IsUsingGamepad);
    if (HasFocus()) StartGamepadSelection();
    RefreshPrompts();
}

void ScreenPresenterBase::RefreshPrompts() {
    const bool hasOwn = bool(_parts.Prompts);
    // Without the focus, the main view's prompts may be those of another screen.
    if (!hasOwn && !HasFocus()) return;
    ButtonPromptBar& prompts = hasOwn ? *_parts.Prompts : MainView().PromptBar();
    prompts.HideAll();
    if (!HasFocus() || !GameState().IsUsingGamepad || _arePromptsSuppressed) return;
    ShowPrompts(prompts);
    prompts.RebuildLayout();
}

void ScreenPresenterBase::SuppressPrompts(bool isSuppressed) {
    _arePromptsSuppressed = isSuppressed;
    if (_isOpen) RefreshPrompts();
}

void ScreenPresenterBase::SetFirstSelection(const Ref<GameObject>& object) {
    _parts.FirstSelection = object;
    _screens->SetSelectTarget(_screen, object);
}

void ScreenPresenterBase::OnBack() {
    if (IsInputUnblocked()) Close();
}

void ScreenPresenterBase::GiveUpFocus() { _screens->Remove(_screen); }

void ScreenPresenterBase::Close() {
    if (!_isOpen) return;
    CloseQuietly();
    // Of what else may be open only the panels count here, and the last page of a tale, which is still to
    // come.
    if (MainView().NoPanelOpen() && !GameState().IsStoryFadingOut) GameState().IsScreenOpen.Set(false);
}

void ScreenPresenterBase::CloseQuietly() {
    if (!std::exchange(_isOpen, false)) return;
    _gamepad.Dispose();
    _ends.Dispose();
    if (HasFocus() && !_parts.Prompts) MainView().PromptBar().HideAll();
    _screens->CloseAndResume(_screen);
    // Another view may stand in the panel by now.
    if (_parts.View) MainView().ClosePanel(Slot());
    _parts = {};
    OnClosed();
}

}  // namespace vaylorn
