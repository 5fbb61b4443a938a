#pragma once

#include "engine/ui/controls/Toggle.h"
#include "ui/developer/ReadoutPanelView.h"
#include "ui/developer/SuggestionListView.h"

namespace vaylorn {

/// The developer menu: qualities on the left, places in the middle, switches and services on the right.
class DeveloperMenuView final : public UiViewBase {
public:
    FIELDS(UiViewBase, Search, QualityPanel, AmountPanel, Readout, QualityList, SpecialList, RegionList,
           ApplyButton, ReloadButton, QualitiesButton, RevealButton, RegionsButton, DealButton, CloseButton,
           HeirsSwitch, LabelsSwitch, LogSwitch, FrameRateSwitch, _stats, _level, _currentValue, _entry)

    Ref<SuggestionListView> Search;
    /// For the selected quality.
    Ref<NumberCommandView> QualityPanel;
    /// For the money.
    Ref<NumberEntryView> AmountPanel;
    Ref<ReadoutPanelView> Readout;

    Ref<Transform> QualityList;
    Ref<Transform> SpecialList;
    Ref<Transform> RegionList;

    Ref<Button> ApplyButton;
    Ref<Button> ReloadButton;
    Ref<Button> QualitiesButton;
    Ref<Button> RevealButton;
    Ref<Button> RegionsButton;
    Ref<Button> DealButton;
    Ref<Button> CloseButton;

    Ref<Toggle> HeirsSwitch;
    Ref<Toggle> LabelsSwitch;
    Ref<Toggle> LogSwitch;
    Ref<Toggle> FrameRateSwitch;

    void SetStats(int32_t hull, int32_t fuel, int32_t supplies) const;
    void SetLevel(int32_t level) const;
    void ShowCurrentValue(int32_t money) const;
    /// At the end of a list. Without an action it is a heading.
    void AddEntry(Transform& list, const std::string& name, std::string_view label,
                  std::function<void()> clicked = {}) const;

    void Awake() override;

private:
    Ref<Label> _stats;
    Ref<Label> _level;
    Ref<Label> _currentValue;
    /// The prefab of all lists' entries.
    Ref<LabelButtonItemView> _entry;
};

}  // namespace vaylorn
