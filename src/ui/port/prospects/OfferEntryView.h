#pragma once

#include "narrative/viewmodels/StoryletViewModels.h"
#include "ui/EntryViewBase.h"
#include "ui/port/DealButton.h"
#include "ui/story/QualitiesPanelView.h"
#include "ui/widgets/ItemPicture.h"
#include "ui/widgets/RequirementsPopup.h"

namespace vaylorn {

/// Base of the cards on the exchange: the goods, the tale that goes with them, what it asks of the captain, a
/// button that closes the deal, and room below for what came of it.
class OfferEntryView : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _picture, _name, _description, _terms, _options, _remark, _deal, _popupParent)

    /// Of the prospect or the bargain.
    int32_t Id() const { return _id; }
    /// Whether the button closes a deal now.
    bool IsReady() const { return _deal->IsReady(); }

    /// Something that the popup could explain.
    bool HasOptions() const { return !_requirements.empty(); }
    void OpenOptionsPopup() { _optionsPopup.Open(_name->Text(), _requirements, *Button); }

    /// An empty panel below the card.
    QualitiesPanelView& AddResult();

    void Unbind() override;

protected:
    void ShowOffer(int32_t id, const std::string& name, const std::string& description, const Quality& goods,
                   const std::vector<RequirementLineViewModel>& requirements);
    void ShowTerms(const std::string& text) { _terms->SetText(text); }
    /// Beside the button.
    void ShowRemark(const std::string& text) { _remark->SetText(text); }
    DealButton& Deal() const { return *_deal; }

private:
    Ref<ItemPicture> _picture;
    Ref<Label> _name;
    Ref<Label> _description;
    Ref<Label> _terms;
    Ref<Transform> _options;
    Ref<Label> _remark;
    Ref<DealButton> _deal;
    Ref<Transform> _popupParent;

    int32_t _id = 0;
    std::vector<RequirementLineViewModel> _requirements;
    RequirementsPopup _optionsPopup{this};
};

/// A prospect that can be taken on.
class ItemEntryView final : public OfferEntryView {
public:
    FIELDS(OfferEntryView)

    void Show(const VentureViewModel& prospect, const Quality& goods, const std::string& destination);
    /// Why it can't be taken on; empty when it can.
    void SetLocked(const std::string& reason);
    void MarkTaken();
};

}  // namespace vaylorn
