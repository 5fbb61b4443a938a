#pragma once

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
    FIELDS(EntryViewBase, _title, _description, _demands, _odds, _chips, _options, _group, _size, _sound)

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
    /// With its sound: how the challenges went, which may be none.
    void ShowOutcome(const ChallengeLines& lines);
    /// Fades, then gives its room away; it ends itself.
    void Leave();

    void Unbind() override;

private:
    void OnClick();
    void ShowDemands();
    void ShowOdds();
    void ShowOptions();

    Ref<Label> _title;
    Ref<Label> _description;
    /// What is needed, also when it is there.
    Ref<Label> _demands;
    Ref<Label> _odds;
    Ref<GameObject> _chips;
    Ref<GameObject> _options;
    Ref<CanvasGroup> _group;
    Ref<LayoutElement> _size;
    Ref<AudioClip> _sound;

    std::optional<BranchOptionViewModel> _branch;
    Ref<ScrollView> _list;
    std::function<void()> _chosen;
    /// A click in that frame was meant for what stood here before.
    RequirementsPopup _popup{this};
};

}  // namespace vaylorn
