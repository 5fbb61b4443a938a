#include "ui/creation/CharacterCreationView.h"

#include "engine/base/Text.h"
#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/PlainName.h"
#include "ui/creation/CreationTexts.h"

namespace vaylorn {

void CharacterCreationView::Setup(const std::vector<AvatarLayer>& layers, const NameParts& table) {
    const WizardTexts& texts = CreationTexts::Get().Wizard;
    _layers = layers;
    _table = table;
    std::vector<std::string> addresses;
    for (const auto& [address, level] : table) addresses.push_back(address);
    _valueSelector->Setup(std::move(addresses), {});

    _appearanceButton->SetLabel(texts.RandomLooks);
    _nameButton->SetLabel(texts.RandomName);
    Listen(_appearanceButton->Clicks(), [this] { RandomizeAppearance(); });
    Listen(_nameButton->Clicks(), [this] { RandomizeNameAndValue(); });
    Listen(_nameField->Changed(), [this](const std::string& name) { SetName(name); });
    SetName("");

    for (size_t layer = 0; layer < layers.size(); ++layer) {
        OptionCyclerView& selector = CreateView<OptionCyclerView>(*_selectorParent);
        selector.Object().Name = texts.Layers.at(layer);
        selector.Setup(BuildOptionLabels(layers[layer].Sprites, texts.Layers[layer]),
                       [this, layer](int32_t index) { ShowLayerOption(layer, index); });
        _selectors.emplace_back(selector);
    }
}

std::vector<std::string> CharacterCreationView::BuildOptionLabels(const std::vector<Ref<Sprite>>& sprites,
                                                                  const std::string& label) {
    const WizardTexts& texts = CreationTexts::Get().Wizard;
    std::vector<std::string> labels;
    size_t gaps = 0;
    for (const Ref<Sprite>& sprite : sprites) {
        labels.push_back(sprite ? Sentence(texts.Option, {label, labels.size() + gaps})
                                : Sentence(texts.NoOption, {ToLower(label)}));
        if (!sprite) ++gaps;
    }
    return labels;
}

void CharacterCreationView::ShowLayerOption(size_t layer, int32_t index) {
    const Ref<Sprite> sprite = index < 0 ? nullptr : _layers[layer].Sprites.at(index);
    _layers[layer].Picture->SetSprite(sprite);
    // An image without a sprite is a white square.
    _layers[layer].Picture->SetEnabled(static_cast<bool>(sprite));
}

std::optional<int32_t> CharacterCreationView::GetValue() const {
    if (_table.empty()) return std::nullopt;
    return _table[_valueSelector->Index()].second;
}

void CharacterCreationView::SetName(std::string name) {
    _nameField->SetTextSilently(PlainName(std::move(name)));
    _hint->SetText(GetName().empty() ? CreationTexts::Get().Wizard.NameHint : "");
}

void CharacterCreationView::RandomizeAppearance() {
    for (size_t layer = 0; layer < _layers.size(); ++layer) {
        const int32_t index = _random->Next(static_cast<int32_t>(_layers[layer].Sprites.size()));
        ShowLayerOption(layer, index);
        _selectors[layer]->SetIndex(index);
    }
}

void CharacterCreationView::RandomizeName() {
    std::vector<std::string> names = CreationTexts::Get().Wizard.Names;
    if (names.size() < 2) return;
    std::erase(names, GetName());
    if (!names.empty()) SetName(_random->PickOne(names));
}

void CharacterCreationView::RandomizeNameAndValue() {
    RandomizeName();
    _valueSelector->SetIndex(_random->Next(static_cast<int32_t>(_table.size())));
}

void CharacterCreationView::Focus(StepWizardView& screen, const StepButtons& buttons) {
    screen.Select(_selectors.front()->PreviousButton());
    screen.ShowTitle("");

    // A column of rows with a left and a right control, which may be the same one.
    using Row = std::pair<Ref<Selectable>, Ref<Selectable>>;
    const auto arrows = [](const OptionCyclerView& row) {
        return Row(row.PreviousButton(), row.NextButton());
    };
    const auto single = [](Selectable& control) { return Row(control, control); };
    std::vector<Row> rows = {{buttons.Previous, buttons.Middle}};
    for (const Ref<OptionCyclerView>& selector : _selectors) rows.push_back(arrows(*selector));
    rows.insert(rows.end(), {single(_appearanceButton->Button()), arrows(*_valueSelector),
                             single(*_nameField), single(_nameButton->Button()), single(*buttons.Previous)});
    for (size_t i = 1; i + 1 < rows.size(); ++i) {
        const auto& [left, right] = rows[i];
        UiUtility::SetExplicitNavigation(*right, left, nullptr, rows[i - 1].second, rows[i + 1].second);
        UiUtility::SetExplicitNavigation(*left, nullptr, right, rows[i - 1].first, rows[i + 1].first);
    }
    const Ref<Selectable> above = _nameButton->Button();
    UiUtility::SetExplicitNavigation(*buttons.Previous, nullptr, buttons.Middle, above, rows[1].first);
    UiUtility::SetExplicitNavigation(*buttons.Middle, buttons.Previous, buttons.Next, above, rows[1].second);
    UiUtility::SetExplicitNavigation(*buttons.Next, buttons.Middle, nullptr, above, rows[1].second);
}

}  // namespace vaylorn
