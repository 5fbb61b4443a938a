#include "ui/hud/ActionCardView.h"

#include "content/storage/ResourceLoader.h"
#include "narrative/text/Sentence.h"
#include "narrative/viewmodels/QualityViewModels.h"
#include "ui/DelayedPointerEvents.h"
#include "ui/hud/HudTexts.h"
#include "ui/widgets/ItemPicture.h"

namespace vaylorn {

namespace {

constexpr int32_t highestLevel = 20;

}  // namespace

void ActionSlotView::Setup(const HeldQualityViewModel& item, bool isDisabled) {
    SetActive(true);
    const Ref<Sprite> scene = ItemPicture::FindSceneInstead(item.LevelIcon);
    _icon->SetSprite(scene ? scene : ResourceLoader::Load(item.LevelIcon, SpriteKind::Icon));
    Tooltips().Bind(_button->Object(), item.QualityName, item.Description);
    _button->SetInteractable(!isDisabled);
    _button->Clicked().RemoveListeners();
    if (const int32_t storylet = item.LinkedStoryletId; storylet > 0) {
        _button->Clicked().AddListener([this, storylet] { _stories->OpenStorylet(storylet); });
    }
}

void ActionSlotView::Clear() {
    SetActive(false);
    _button->Clicked().RemoveListeners();
}

void ActionCardView::Awake() {
    for (const Ref<Button>& button : {_primaryButton, _secondaryButton}) {
        button->Clicked().Subscribe(*this, [this] { Sounds().PlayThrottledClip(_click, false); });
    }
    _devices->SecondDefault = _primaryButton->Object();
    // The tooltip would stay over the screen that the click opened.
    _state->IsUpgradeScreenOpen.Subscribe(*this, [this](bool isOpen) {
        const Ref<DelayedPointerEvents> hover = _primaryButton->Get<DelayedPointerEvents>();
        if (!isOpen && hover) hover->ResetPending();
    });
}

void ActionCardView::Setup(std::unique_ptr<Texture> portrait, const std::string& name) {
    _texture = std::move(portrait);
    _portrait->SetTexture(*_texture);
    _captain = name.empty() ? HudTexts::Get().Card.Nobody : name;
    _name->SetText(_captain);
    RefreshTooltip();
}

void ActionCardView::AddAction(size_t kind, const HeldQualityViewModel& item, bool isDisabled) {
    if (kind < _slots.size()) _slots[kind]->Setup(item, isDisabled);
}

void ActionCardView::RemoveAction(size_t kind) {
    if (kind < _slots.size()) _slots[kind]->Clear();
}

void ActionCardView::SetProgress(int32_t current, int32_t maximum) {
    _current = current;
    _maximum = maximum;
    RefreshTooltip();
}

void ActionCardView::SetLevelState(int32_t pending, int32_t level) {
    _pending = pending;
    _shownLevel = level;
    ShowPending();
    RefreshTooltip();
}

void ActionCardView::RefreshTooltip() {
    const CardTexts& texts = HudTexts::Get().Card;
    if (_shownLevel == 0) return Tooltips().BindTitle(_primaryButton->Object(), _captain);
    _progress->SetFillAmount(_maximum == 0 ? 1 : static_cast<float>(_current) / static_cast<float>(_maximum));
    _level->SetText(Sentence(texts.Level, {_shownLevel}));
    const bool isAtTop = _shownLevel >= highestLevel && _pending <= 0;
    Tooltips().BindTooltip(_primaryButton->Object(), _captain,
                           Sentence(texts.Progress, {_shownLevel, _current}) +
                               (isAtTop ? texts.AtTop : Sentence(texts.Ahead, {_maximum, _pending})));
}

}  // namespace vaylorn
