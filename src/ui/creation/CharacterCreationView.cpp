#include "ui/creation/CharacterCreationView.h"

#include "narrative/text/Sentence.h"
#include "ui/CreateView.h"
#include "ui/PlainName.h"
#include "ui/creation/CreationTexts.h"

namespace vaylorn {

void CharacterCreationView::Setup(const StepWizardView& screen, const NameParts& table) {
    const WizardTexts& texts = CreationTexts::Get().Wizard;
    _screen = screen;
    _table = table;
    std::vector<std::string> addresses;
    for (const auto& [address, level] : table) addresses.push_back(address);
    _valueSelector->Setup(std::move(addresses), {});

    _appearanceButton->SetLabel(texts.RandomLooks);
    _nameButton->SetLabel(texts.RandomName);
    Listen(_appearanceButton->Clicks(), [this] { RandomizeAppearance(); });
    Listen(_nameButton->Clicks(), [this] { RandomizeNameAndValue(); });
    Listen(_nameField->Changed(), [this](const std::string& name) { SetName(name); });
    Listen(_nameField->Submitted(), [this] { _next->Select(); });
    SetName("");

    for (size_t layer = 0; layer < screen.Layers.size(); ++layer) {
        OptionCyclerView& selector = CreateView<OptionCyclerView>(*_selectorParent);
        selector.Object().Name = texts.Layers.at(layer);
        selector.Setup(BuildOptionLabels(screen.Layers[layer].Sprites, texts.Layers[layer]),
                       [this, layer](int32_t index) { ShowLayerOption(layer, index); });
        _selectors.emplace_back(selector);
    }
}

std::vector<std::string> CharacterCreationView::BuildOptionLabels(const std::vector<Ref<Sprite>>& sprites,
                                                                  const std::string& label) {
    const WizardTexts& texts = CreationTexts::Get().Wizard;
    std::vector<std::string> labels;
    size_t number = 0;
    for (const Ref<Sprite>& sprite : sprites) {
        labels.push_back(sprite ? Sentence(texts.Option, {label, ++number})
                                : Sentence(texts.NoOption, {ToLower(label)}));
    }
    return labels;
}

void CharacterCreationView::ShowLayerOption(size_t layer, int32_t index) {
    const auto& [picture, sprites] = _screen->Layers.at(layer);
    const Ref<Sprite> sprite = index < 0 ? nullptr : sprites.at(index);
    picture->SetSprite(sprite);
    // An image without a sprite is a white square.
    picture->SetEnabled(static_cast<bool>(sprite));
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
    for (size_t layer = 0; layer < _screen->Layers.size(); ++layer) {
        const int32_t index = _random->Next(static_cast<int32_t>(_screen->Layers[layer].Sprites.size()));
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
    screen.ShowTitle("");
    _next = buttons.Next;

    // Two columns side by side, of rows with a left and a right control, which may be the same one.
    using Row = std::pair<Ref<Selectable>, Ref<Selectable>>;
    using Column = std::vector<Row>;
    const auto arrows = [](const OptionCyclerView& row) {
        return Row(row.PreviousButton(), row.NextButton());
    };
    const auto single = [](Selectable& control) { return Row(control, control); };
    Column looks;
    for (const Ref<OptionCyclerView>& selector : _selectors) looks.push_back(arrows(*selector));
    looks.push_back(single(_appearanceButton->Button()));
    screen.Select(*looks.front().first);
    const Column naming = {arrows(*_valueSelector), single(*_nameField), single(_nameButton->Button())};

    const auto beside = [](const Column& column, size_t row) {
        return column[std::min(row, column.size() - 1)];
    };
    const auto link = [&](const Column& column, const Ref<Selectable>& button, bool isLeft) {
        for (size_t i = 0; i < column.size(); ++i) {
            const auto& [left, right] = column[i];
            const Row above = i > 0 ? column[i - 1] : Row(button, button);
            const Row below = i + 1 < column.size() ? column[i + 1] : Row(button, button);
            const Ref<Selectable> before = isLeft ? nullptr : beside(looks, i).second;
            const Ref<Selectable> after = isLeft ? beside(naming, i).first : nullptr;
            const bool isSingle = left == right;
            UiUtility::SetExplicitNavigation(*right, isSingle ? before : left, after, above.second,
                                             below.second);
            if (!isSingle) UiUtility::SetExplicitNavigation(*left, before, right, above.first, below.first);
        }
    };
    link(looks, buttons.Previous, true);
    link(naming, buttons.Next, false);
    UiUtility::SetExplicitNavigation(*buttons.Previous, nullptr, buttons.Middle, looks.back().first,
                                     looks.front().first);
    UiUtility::SetExplicitNavigation(*buttons.Middle, buttons.Previous, buttons.Next, looks.back().first,
                                     looks.front().first);
    UiUtility::SetExplicitNavigation(*buttons.Next, buttons.Middle, nullptr, naming.back().first,
                                     naming.front().first);
}

}  // namespace vaylorn
