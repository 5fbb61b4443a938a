#include "ui/hud/hints/TutorialPromptPanel.h"

#include "engine/objects/World.h"
#include "ui/hud/HudTexts.h"

namespace vaylorn {

void TutorialPromptPanel::Start() {
    SetVisible(false);
    Evaluate();
    _state->IsUsingGamepad.Subscribe(*this, [this] { ShowOrHide(); });
    _state->IsInStorylet.Subscribe(*this, [this] { ShowOrHide(); });
    _state->IsRadialMenuOpen.Subscribe(*this, [this](bool isOpen) { OnQuickMenu(isOpen); });
    _state->IsChartOpen.Subscribe(*this, [this](bool isOpen) { OnChart(isOpen); });
    _changes->QualityChanges().Subscribe(
        *this, [this](const Shared<CharacterQuality>& entry) { OnGateQuality(*entry); });
}

void TutorialPromptPanel::LateUpdate() {
    const Ref<Transform> parent = GetTransform().Parent();
    if (!parent) return;
    GetTransform().SetWorldAngle(0);
    GetTransform().SetWorldPosition(parent->WorldPosition() - Vec3F(0, DropBelowParent));
}

TutorialPromptPanel::Step TutorialPromptPanel::CurrentStep() const {
    const Shared<CharacterEquipmentModel> character = _characters->Current();
    if (!character) return Step::Waiting;
    const bool isElsewhere = _state->IsStandaloneScene || _state->IsPrologue;
    if (isElsewhere && !character->HasQuality(_known->OpensTutorial())) return Step::Waiting;
    if (!character->TutorialStepOneDone) return Step::QuickMenu;
    return character->TutorialStepTwoDone ? Step::Done : Step::Chart;
}

void TutorialPromptPanel::Evaluate() {
    _fade.Stop();
    _step = CurrentStep();
    if (_step == Step::Done) World::Get().Destroy(Object());
}

bool TutorialPromptPanel::IsWanted() const {
    if (_step == Step::Waiting || !_state->IsUsingGamepad) return false;
    // During a story nothing of the quick menu can be used.
    return _step != Step::QuickMenu || !_state->IsInStorylet;
}

void TutorialPromptPanel::ShowOrHide() {
    if (IsWanted()) return Show();
    _fade.Stop();
    SetVisible(false);
}

void TutorialPromptPanel::OnGateQuality(const CharacterQuality& entry) {
    if (_step != Step::Waiting || !(entry.Quality == _known->OpensTutorial()) || entry.EffectiveAmount() < 1)
        return;
    Evaluate();
    if (_step == Step::QuickMenu) ShowOrHide();
}

void TutorialPromptPanel::OnQuickMenu(bool isOpen) {
    if (isOpen) {
        // It would peep out from behind the menu.
        _fade.Stop();
        SetVisible(false);
    }
    if (isOpen && _step == Step::QuickMenu) {
        _characters->Current()->TutorialStepOneDone = true;
        Evaluate();
    }
    if (!isOpen && _step == Step::Chart && !_fade.IsRunning() && Group->Alpha() < 1 &&
        _state->IsUsingGamepad) {
        _fade = StartRoutine(FadeIn());
    }
}

void TutorialPromptPanel::OnChart(bool isOpen) {
    if (!isOpen || _step != Step::Chart || !_state->IsUsingGamepad) return;
    _characters->Current()->TutorialStepTwoDone = true;
    SetVisible(false);
    Evaluate();
}

void TutorialPromptPanel::FillPrompts() {
    const bool isChart = _step == Step::Chart;
    PromptBar->HideAll();
    PromptBar->Show(isChart ? PromptKind::NextTutorialStep : PromptKind::TutorialStep,
                    isChart ? HudTexts::Get().OpenChart : HudTexts::Get().OpenQuickMenu);
    PromptBar->RebuildLayout();
}

void TutorialPromptPanel::Show() {
    _fade.Stop();
    FillPrompts();
    SetVisible(true);
}

Routine TutorialPromptPanel::FadeIn() {
    FillPrompts();
    co_yield Seconds{FadeDelay, ClockKind::Real};
    while (Group->Alpha() < 1) {
        co_yield NextFrame();
        Group->SetAlpha(Group->Alpha() + (FadeInTime > 0 ? Time::UnscaledDelta() / FadeInTime : 1));
    }
}

}  // namespace vaylorn
