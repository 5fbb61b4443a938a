#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/LayoutElement.h"
#include "narrative/viewmodels/StoryletViewModels.h"
#include "ui/EntryViewBase.h"
#include "ui/widgets/RequirementsPopup.h"

namespace vaylorn {

class TextLineViewModel;

/// A choice of a storylet: what it is about, what it asks for, and how likely it is to go well.
class OptionsRowView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _title, _description, _demands, _odds, _chips, _options, _group, _size, _motion,
           _sound)

    using ChallengeLines = std::vector<Shared<TextLineViewModel>>;

    /// A click on a row that is partly out of the list's view brings it into view first.
    void Setup(const BranchOptionViewModel& branch, ScrollView& list, std::function<void()> chosen);
    int32_t Id() const { return _branch ? _branch->Id : 0; }

    /// Something that the popup could explain.
    bool HasOptions() const { return _branch && !_branch->Requirements.empty(); }
    /// Explains to the gamepad what the icons of the row stand for.
    void OpenOptionsPopup();
    void CloseOptionsPopup();

    /// It can't be chosen any more, but still be read.
    void Disable();
    /// Marks it as the chosen one, and tells how the challenges went, which may be none.
    void ShowOutcome(const ChallengeLines& lines);
    /// Fades, then gives its room away; after so many seconds it is gone.
    void Leave(double seconds);

    void Update() override;
    void Unbind() override;

private:
    void OnClick();
    void ShowDemands();
    void ShowOdds();
    void ShowOptions();
    void PlayResult(std::string_view motion, const Ref<AudioClip>& sound);

    Ref<Label> _title;
    Ref<Label> _description;
    /// What is needed, also when it is there.
    Ref<Label> _demands;
    /// In words for gamepad and keys, which can't point at the chips; and then how it went.
    Ref<Label> _odds;
    Ref<GameObject> _chips;
    Ref<GameObject> _options;
    Ref<CanvasGroup> _group;
    Ref<LayoutElement> _size;
    Ref<Animator> _motion;
    Ref<AudioClip> _sound;

    Service<IInputDeviceManager> _devices{this};
    std::optional<BranchOptionViewModel> _branch;
    Ref<ScrollView> _list;
    std::function<void()> _chosen;
    bool _hasOdds = false;
    RequirementsPopup _popup{this};
};

}  // namespace vaylorn
