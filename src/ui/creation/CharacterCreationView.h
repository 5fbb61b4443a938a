#pragma once

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/ui/controls/InputField.h"
#include "ui/creation/StepWizardView.h"
#include "ui/widgets/OptionCyclerView.h"

namespace vaylorn {

/// The page on which a captain gets a face, a form of address and a name.
class CharacterCreationView final : public StepPageView {
public:
    FIELDS(StepPageView, _selectorParent, _appearanceButton, _valueSelector, _nameField, _hint, _nameButton)

    /// Forms of address, and the level that stands for each.
    using NameParts = std::vector<std::pair<std::string, int32_t>>;

    void Setup(const StepWizardView& screen, const NameParts& table);
    /// Blanks at its ends don't count.
    std::string GetName() const { return std::string(Trim(_nameField->Text())); }
    /// Of the form of address; absent when there are none.
    std::optional<int32_t> GetValue() const;
    /// Without the signs that would turn it into tags and tokens in the texts that tell of the captain.
    void SetName(std::string name);

    void RandomizeAppearance();
    /// Never the present name again.
    void RandomizeName();
    void RandomizeNameAndValue();
    static std::vector<std::string> BuildOptionLabels(const std::vector<Ref<Sprite>>& sprites,
                                                      const std::string& label);

    void Focus(StepWizardView& screen, const StepButtons& buttons) override;

private:
    void ShowLayerOption(size_t layer, int32_t index);

    Ref<Transform> _selectorParent;
    Ref<LabelButtonItemView> _appearanceButton;
    Ref<OptionCyclerView> _valueSelector;
    Ref<InputField> _nameField;
    Ref<Label> _hint;
    Ref<LabelButtonItemView> _nameButton;

    Service<IRandomSource> _random{this};
    NameParts _table;
    /// It has the layers of the portrait.
    Ref<const StepWizardView> _screen;
    std::vector<Ref<OptionCyclerView>> _selectors;
    /// Enter leads on to it from the name.
    Ref<Selectable> _next;
};

}  // namespace vaylorn
