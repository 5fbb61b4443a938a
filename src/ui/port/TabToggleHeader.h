#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/ui/graphics/Image.h"
#include "ui/ButtonPromptBar.h"
#include "ui/UiViewBase.h"

namespace vaylorn {

/// How the gamepad sees two tabs: a frame around each label tells which one is chosen, and a prompt how to
/// change that. Whatever is left out in the prefab is done without.
class TabToggleHeader final : public UiViewBase {
public:
    FIELDS(UiViewBase, _chosenFrame, _otherFrame, _firstLabel, _secondLabel, _prompts, _click, _whole,
           _firstSide, _secondSide, PromptKind)

    vaylorn::PromptKind PromptKind = vaylorn::PromptKind::OtherSection;

    /// The first tab, or the second.
    void SetSection(bool isFirst, bool withSound = false);
    void SetSectionWithSound(bool isFirst) { SetSection(isFirst, true); }
    /// Shows the second tab and dims the first side, or the other way round.
    void SetDimmed(bool isFirstDimmed);
    void ResetDimming();
    void ShowPrompt();
    void ShowPromptBar() { _prompts->Object().SetActive(true); }
    void HidePromptBar() { _prompts->Object().SetActive(false); }

    /// The labels have their places only now, and they may move with the size of the text.
    void LateUpdate() override { PlaceFrames(); }

private:
    void PlaceFrames();

    Ref<RectTransform> _chosenFrame;
    Ref<RectTransform> _otherFrame;
    Ref<RectTransform> _firstLabel;
    Ref<RectTransform> _secondLabel;
    Ref<ButtonPromptBar> _prompts;
    Ref<AudioClip> _click;
    Ref<CanvasGroup> _whole;
    Ref<CanvasGroup> _firstSide;
    Ref<CanvasGroup> _secondSide;

    bool _isFirst = true;
};

}  // namespace vaylorn
