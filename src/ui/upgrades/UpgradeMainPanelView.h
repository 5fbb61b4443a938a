#pragma once

#include "engine/ui/graphics/Image.h"
#include "ui/scrolling/GamepadScrollController.h"
#include "ui/upgrades/UpgradeChoiceView.h"
#include "ui/widgets/CompanionView.h"
#include "ui/widgets/LabelButtonItemView.h"
#include "world/above/IInputDeviceManager.h"
#include "world/above/IUpgradeScreenService.h"
#include "world/captain/ProgressionService.h"

namespace vaylorn {

/// Room for one facet, with the sign of the stat that it did most for.
class UpgradeEntryView final : public UpgradeChoiceView {
public:
    FIELDS(UpgradeChoiceView, _icon, _badge)

    /// A click that came before is answered now.
    void Setup(const HeldQualityViewModel& slot, std::function<void()> click);
    /// Absent until it is filled.
    std::optional<int32_t> SlotId() const { return _slotId; }
    void PlayAttention() { Looks().SetTrigger("Attention"); }

protected:
    void Choose() override;
    bool CanBeHighlighted() const override { return _slotId.has_value(); }

private:
    Ref<Image> _icon;
    Ref<Image> _badge;

    Service<IUpgradeScreenService> _upgrades{this};
    std::optional<int32_t> _slotId;
    std::function<void()> _click;
};

/// How the captain came by a facet, and what it brought.
class BranchEntryView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _text, _nextTitle, _nextText, _note, _changes, _whileShown, _scroll)

    void BindScrollGate(std::function<bool()> gate) { _scroll->EnableStickScrolling(std::move(gate)); }
    /// Without a slot it tells what facets are.
    void Show(const HeldQualityViewModel* slot);

private:
    void Clear();
    /// The text of the choice, and that of its outcome.
    std::string Tell(const Branch& choice) const;

    Ref<Label> _title;
    Ref<Label> _text;
    Ref<Label> _nextTitle;
    Ref<Label> _nextText;
    Ref<Label> _note;
    Ref<Transform> _changes;
    std::vector<Ref<GameObject>> _whileShown;
    Ref<GamepadScrollController> _scroll;

    Service<IUpgradeScreenService> _upgrades{this};
    Service<ICharacterProvider> _characters{this};
    Service<QualityChangeText> _wording{this};
};

/// The facets that the captain has, in rows of five, and the way to the next one.
class UpgradeMainPanelView final : public UiViewBase {
public:
    FIELDS(UiViewBase, _title, _grid, _status, _back, _choose, _detail, _mouseHint, _prompts)

    /// `newSlotId` is that of the facet that was just taken, which draws attention; 0 for none.
    void Setup(std::function<void()> choose, std::function<void()> back, int32_t newSlotId,
               std::function<bool()> scrollGate);

private:
    void FillEntries(int32_t newSlotId);
    void ShowStatus();
    void ChooseEntry(const HeldQualityViewModel& slot);
    void WireNavigation();

    Ref<Label> _title;
    /// Its children are the slots.
    Ref<Transform> _grid;
    Ref<Label> _status;
    Ref<LabelButtonItemView> _back;
    Ref<LabelButtonItemView> _choose;
    Ref<BranchEntryView> _detail;
    Ref<Label> _mouseHint;
    Ref<CompanionView> _prompts;

    Service<IUpgradeScreenService> _upgrades{this};
    Service<IProgressionService> _progression{this};
    Service<IGameState> _state{this};
    Service<IInputDeviceManager> _devices{this};
    /// Those that hold a facet.
    std::vector<Ref<UpgradeEntryView>> _entries;
};

}  // namespace vaylorn
