#include "chart/IGameConfiguration.h"
#include "engine/objects/World.h"
#include "presentation/audio/SoundSettings.h"
#include "presentation/runtime/StaggeredActivator.h"
#include "world/things/messages/WorldTextPopup.h"
#include "world/vessel/AnimatorStateSetter.h"
#include "world/vessel/PlayerShipAssembler.h"
#include "world/vessel/PlayerVesselSystems.h"
#include "world/vessel/QualityGainPopup.h"
#include "world/vessel/VesselTexts.h"

namespace vaylorn {

namespace {

/// Which changes of a quality are worth a word.
enum class Noticed { All, NewHeights, Beginning };

struct Notice {
    Shared<Quality> (IKnownQualities::*About)() const;
    Noticed When;
};
constexpr Notice notices[] = {
    {&IKnownQualities::Fuel, Noticed::All},
    {&IKnownQualities::Supplies, Noticed::All},
    {&IKnownQualities::Rank, Noticed::All},
    {&IKnownQualities::Soundings, Noticed::All},
    {&IKnownQualities::Terror, Noticed::NewHeights},
    {&IKnownQualities::MusicLevel, Noticed::NewHeights},
    {&IKnownQualities::OutOfFuel, Noticed::Beginning},
    {&IKnownQualities::OverdriveRuns, Noticed::Beginning},
};

}  // namespace

void PlayerVesselSystems::ListenToCharacter() {
    const IKnownQualities& known = _services->Known;
    const IQualityChangeSource& changes = _services->Changes;
    _subscriptions.Add(changes.SlotChanges().Subscribe([this](const Shared<EquipmentSlot>& slot) {
        // Not with the slot's own item: another slot may stand for the same mount.
        if (slot->IsForWeapons())
            RebuildMount(slot->Grade == 1, _services->Characters.GetWeaponInSlot(slot->Grade));
        if (slot->SlotKindId == EquipmentSlot::SpecialItem) RefreshEngineMode();
    }));
    Set(known.HostileCompany(), 0);
    _subscriptions.Add(_services->Ticks.Ticks().Subscribe([this] {
        UpdateCombatFlag();
        // A story may have taken plating, or somebody who saw to the berths.
        if (const auto character = Character())
            PlayerShipAssembler::KeepWithinLimits(*character, _services->Known);
    }));

    for (const auto& [about, when] : notices) {
        const Shared<Quality> quality = (known.*about)();
        int32_t highest = LevelOf(quality);
        _subscriptions.Add(changes.ObserveQuality(quality, [=, this](const auto&) mutable {
            if (!HearsNotices()) return;
            const int32_t level = LevelOf(quality);
            if (when == Noticed::Beginning && level != 1) return;
            if (when == Noticed::NewHeights && level <= std::exchange(highest, std::max(highest, level)))
                return;
            // How bad it was stays true.
            ShowQualityNotice(*quality, when == Noticed::NewHeights);
        }));
    }
    // What the special item asks of the character may have changed.
    _subscriptions.Add(changes.QualityChanges().Subscribe([this] { RefreshEngineMode(); }));
    _subscriptions.Add(changes.ObserveQuality(known.Hull(), [this](const auto&) { OnHullChanged(); }));
    _subscriptions.Add(changes.Heat().Subscribe([this](int32_t heat) {
        if (_rig) _rig->ShowOverheated(heat >= Configuration().HeatCapacity);
    }));
    _subscriptions.Add(GameState().IsOverdriveBlocked.Subscribe([this] { RefreshEngineMode(); }));
    _subscriptions.Add(GameState().IsScreenOpen.Subscribe([this](bool isOpen) { PauseAudio(isOpen); }));
    _subscriptions.Add(_services->Ticks.Ticks().Subscribe([this] { SailingEventTick(); }));
}

void PlayerVesselSystems::Set(const Shared<Quality>& quality, int32_t level) const {
    if (const auto character = Character()) character->SetQualityValue(quality, level);
}

// Short remarks of the crew.

bool PlayerVesselSystems::HearsNotices() const {
    if (GameState().IsVesselDocked) return false;
    return !GameState().IsScreenOpen || GameState().IsDeveloperMenuOpen;
}

void PlayerVesselSystems::ShowQualityNotice(const Quality& about, bool lasts) {
    MessagePick message =
        GameUtilities::PickEntry(VesselTexts::Get().Notices, _services->Random, *Character(), about);
    if (lasts) message.Requirements.clear();
    if (!message.Lines.empty() && !message.Lines.front().empty())
        StartRoutine(ShowMessageLater(std::move(message)));
}

Routine PlayerVesselSystems::ShowMessageLater(MessagePick message) {
    co_yield NextFrame();
    co_yield Until{[] { return StaggeredActivator::ActivationDone; }};
    const auto holds = [self = Ref(*this), message] {
        const auto character = self ? self->Character() : nullptr;
        return character && message.HoldsFor(*character);
    };
    _services->Messages.Show(message.Lines, message.IsDated, nullptr, holds);
}

bool PlayerVesselSystems::IsShown(const Ref<WorldTextPopup>& popup) {
    return popup && popup->IsActiveAndEnabled();
}

void PlayerVesselSystems::ShowMessage(Ref<WorldTextPopup>& shown, const std::string& text) {
    shown = _services->Messages.Show({text});
    if (!shown) return;
    // The popup may show somebody else's text next.
    shown->WhenFinished([self = Ref(*this), &shown] {
        if (self) shown = nullptr;
    });
}

void PlayerVesselSystems::ShowFeedback(const Shared<Quality>& quality, int32_t amount, int32_t index) {
    if (!FeedbackPrefab) return;
    QualityGainPopup& popup = World::Get().Instantiate(FeedbackPrefab, GetTransform());
    popup.Object().SetActive(true);
    popup.Show(*quality, amount, index);
}

void PlayerVesselSystems::ApplyChanceEffects(const std::vector<ChanceEffects>& bundles) {
    const auto character = Character();
    for (const ChanceEffects& bundle : bundles) {
        if (!character || bundle.Chance < _services->Random.Percent()) continue;
        for (const SerializedQualityEffect& effect : bundle.Effects) {
            if (const auto change = effect.ToRuntime(_services->Qualities)) character->ApplyEffect(*change);
        }
    }
}

// In port the crew asks about things that the captain wears and can't use.

void PlayerVesselSystems::StartItemOffer() { StartRoutine(OfferItems()); }

Routine PlayerVesselSystems::OfferItems() {
    do {
        co_yield NextFrame();
    } while (GameState().IsBannerShown);
    const auto character = Character();
    if (!character) co_return;
    std::vector<Shared<EquipmentSlot>> slots = character->GetSlotsWithUnusableItems();
    std::erase_if(slots, [](const auto& slot) { return slot->SlotKindId == EquipmentSlot::SpecialItem; });
    if (slots.empty()) co_return;

    std::vector<std::string> names;
    for (const Shared<EquipmentSlot>& slot : slots)
        names.push_back(slot->Item->ItemQuality()->Name.value_or(""));
    // The discard screen makes way.
    if (GameState().IsVesselDocked) GameState().IsDiscardScreenOpen.Set(false);
    GameState().IsScreenOpen.SetAndNotify(true);
    const VesselTexts& texts = VesselTexts::Get();
    const auto answer = [self = Ref(*this)](std::vector<Shared<EquipmentSlot>> chosen) {
        return [self, chosen] {
            if (self) self->TakeOffItems(chosen);
        };
    };
    _services->Dialogs.ShowChoice(texts.UnusableTitle, ReplaceAll(texts.Unusable, "{0}", Join(names, ", ")),
                                  {texts.KeepThem, answer({})}, {texts.TakeThemOff, answer(slots)});
}

void PlayerVesselSystems::TakeOffItems(const std::vector<Shared<EquipmentSlot>>& slots) {
    for (const Shared<EquipmentSlot>& slot : slots) {
        if (!_services->Equipment.Unequip(slot).IsSuccess() || GameState().IsPrologue) continue;
        _services->Sounds.PlayCue(_services->Sounds.CueTable().UI.Equip);
    }
    CountUnusableItems();
    if (const auto character = Character())
        PlayerShipAssembler::KeepWithinLimits(*character, _services->Known);
    if (_services->MainView.NoPanelOpen()) GameState().IsScreenOpen.SetAndNotify(false);
}

void PlayerVesselSystems::CountUnusableItems() {
    const auto character = Character();
    if (!character) return;
    const auto count = static_cast<int32_t>(character->GetSlotsWithUnusableItems().size());
    if (LevelOf(_services->Known.UnusableItems()) != count) Set(_services->Known.UnusableItems(), count);
}

void PlayerVesselSystems::PauseAudio(bool isScreenOpen) {
    if (!isScreenOpen) {
        for (const Ref<AudioSource>& source : std::exchange(_pausedSources, {})) {
            if (source) source->Resume();
        }
        return;
    }
    _isThrustHeard = false;
    if (!_pausedSources.empty()) return;
    for (const Ref<AudioSource>& source : Object().GetAllInChildren<AudioSource>()) {
        if (!source->IsPlaying()) continue;
        source->Pause();
        _pausedSources.push_back(source);
    }
}

}  // namespace vaylorn
