#pragma once

#include "engine/reactive/Stream.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

/// Whoever changes the current character's state tells it here.
class IGameEventSink : public ISessionStateListener {
public:
    /// What is left in the present barrel.
    virtual void OnFuelFractionChanged(float) {}
    virtual void OnSuppliesFractionChanged(float) {}
    virtual void OnFuelCue(bool) {}
    /// All experience together.
    virtual void OnExperienceChanged(int32_t) {}
    virtual void OnSuppliesCue(bool) {}
    virtual void OnUpgradePointsChanged(int32_t) {}
};

/// Tells of changes of the current character, as they happen.
class IQualityChangeSource {
public:
    using QualityHandler = std::function<void(const Shared<CharacterQuality>&)>;

    virtual ~IQualityChangeSource() = default;
    virtual Stream<int32_t> ActionPointsSpent() const = 0;
    virtual Stream<int32_t> ReservePointsSpent() const = 0;
    virtual Stream<Shared<CharacterQuality>> QualityChanges() const = 0;
    virtual Stream<Shared<Quality>> Equipped() const = 0;
    virtual Stream<Shared<Quality>> Unequipped() const = 0;
    virtual Stream<int32_t> ObservedNumbers() const = 0;
    virtual Stream<Shared<EquipmentSlot>> SlotChanges() const = 0;
    virtual Stream<float> FuelFraction() const = 0;
    virtual Stream<int32_t> Heat() const = 0;
    virtual Stream<float> SuppliesFraction() const = 0;
    virtual Stream<bool> FuelCue() const = 0;
    virtual Stream<int32_t> Experience() const = 0;
    virtual Stream<bool> SuppliesCue() const = 0;
    virtual Stream<int32_t> UpgradePoints() const = 0;

    [[nodiscard]] Subscription ObserveQuality(const Shared<Quality>& quality, QualityHandler handler,
                                              const CodeLine& line = CodeLine::current()) const {
        return QualityChanges().Subscribe(
            [quality, handler = std::move(handler)](const Shared<CharacterQuality>& entry) {
                if (entry->Quality == quality) handler(entry);
            },
            {}, {}, line);
    }
    [[nodiscard]] Subscription ObserveEquipped(const Shared<Quality>& item, std::function<void()> handler,
                                               const CodeLine& line = CodeLine::current()) const {
        return Equipped().Subscribe(
            [item, handler = std::move(handler)](const Shared<Quality>& equipped) {
                if (equipped == item) handler();
            },
            {}, {}, line);
    }
};

/// Passes on what it is told to all who listen. It keeps nothing: who comes later hears only what comes
/// later.
class GameEventHub final : public IGameEventSink, public IQualityChangeSource, public Tracked {
public:
    void OnActionPointsSpent(SessionStateModel&, int32_t amount) override { _actionPoints.Send(amount); }
    void OnReservePointsSpent(SessionStateModel&, int32_t amount) override { _reservePoints.Send(amount); }
    void OnEntryChanged(SessionStateModel&, const Shared<CharacterQuality>& entry) override {
        _qualities.Send(entry);
    }
    void OnEquipped(SessionStateModel&, const Shared<Quality>& item) override { _equipped.Send(item); }
    void OnUnequipped(SessionStateModel&, const Shared<Quality>& item) override { _unequipped.Send(item); }
    void OnObservedNumberChanged(SessionStateModel& character) override {
        _observedNumbers.Send(character.ObservedNumber());
    }
    void OnSlotChanged(const Shared<EquipmentSlot>& slot) override { _slots.Send(slot); }
    void OnFuelFractionChanged(float value) override { _fuel.Send(value); }
    void OnHeatChanged(int32_t value) override { _heat.Send(value); }
    void OnSuppliesFractionChanged(float value) override { _supplies.Send(value); }
    void OnFuelCue(bool value) override { _fuelCue.Send(value); }
    void OnExperienceChanged(int32_t value) override { _experience.Send(value); }
    void OnSuppliesCue(bool value) override { _suppliesCue.Send(value); }
    void OnUpgradePointsChanged(int32_t value) override { _upgradePoints.Send(value); }

    Stream<int32_t> ActionPointsSpent() const override { return _actionPoints.AsStream(); }
    Stream<int32_t> ReservePointsSpent() const override { return _reservePoints.AsStream(); }
    Stream<Shared<CharacterQuality>> QualityChanges() const override { return _qualities.AsStream(); }
    Stream<Shared<Quality>> Equipped() const override { return _equipped.AsStream(); }
    Stream<Shared<Quality>> Unequipped() const override { return _unequipped.AsStream(); }
    Stream<int32_t> ObservedNumbers() const override { return _observedNumbers.AsStream(); }
    Stream<Shared<EquipmentSlot>> SlotChanges() const override { return _slots.AsStream(); }
    Stream<float> FuelFraction() const override { return _fuel.AsStream(); }
    Stream<int32_t> Heat() const override { return _heat.AsStream(); }
    Stream<float> SuppliesFraction() const override { return _supplies.AsStream(); }
    Stream<bool> FuelCue() const override { return _fuelCue.AsStream(); }
    Stream<int32_t> Experience() const override { return _experience.AsStream(); }
    Stream<bool> SuppliesCue() const override { return _suppliesCue.AsStream(); }
    Stream<int32_t> UpgradePoints() const override { return _upgradePoints.AsStream(); }

private:
    Subject<int32_t> _actionPoints, _reservePoints, _observedNumbers, _heat, _experience, _upgradePoints;
    Subject<Shared<CharacterQuality>> _qualities;
    Subject<Shared<Quality>> _equipped, _unequipped;
    Subject<Shared<EquipmentSlot>> _slots;
    Subject<float> _fuel, _supplies;
    Subject<bool> _fuelCue, _suppliesCue;
};

}  // namespace vaylorn
