#pragma once

#include <mutex>

#include "content/entities/Character.h"
#include "content/entities/Quality.h"
#include "content/results/OutcomeValue.h"
#include "content/results/RuleValue.h"
#include "engine/base/Scratch.h"
#include "rules/session/ISessionStateListener.h"

namespace vaylorn {

class Branch;
class ContentGroup;
class Loadout;
class SessionStateModel;
class StoryContext;
class StoryContextRule;
class Storylet;
class StoryletDeck;

/// What one source gives to a status quality. Each has a contribution of its own, and the highest one is the
/// level.
class Contribution : public QualityAmount {
public:
    ENTITY(QualityAmount, SourceId)
    int32_t SourceId = 0;
};

/// An item in a numbered slot of a loadout.
class LoadoutSlot : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, SlotNumber, Item)
    int32_t SlotNumber = 0;
    Shared<Quality> Item;
};

/// A saved set of equipment; one at most is active and follows what is put on.
class Loadout : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, IsActive, Slots)
    bool IsActive = false;
    List<Shared<LoadoutSlot>> Slots = List<Shared<LoadoutSlot>>::Empty();
};

/// A storylet that others have shared with the character.
class SharedStorylet : public IdentifiedEntity {
public:
    ENTITY_DECLARED
    Shared<vaylorn::Storylet> Storylet;
};

/// A factor by the key of a quality.
class SessionFactor : public IdentifiedEntity {
public:
    ENTITY(IdentifiedEntity, Key, Factor)
    int32_t Key = 0;
    int32_t Factor = 1;
};

/// Whom a session belongs to; it has one at most.
class SessionRecord : public NamedEntity {
public:
    ENTITY_DECLARED

    /// Of the session that it was attached to last.
    int32_t SessionId = 0;

    void OnAttached(const SessionStateModel& session);
};

/// The running state of a character: what it holds and wears, where it is, which storylet it plays, and the
/// points it plays with. Every change of a quality passes through `ApplyEffect`.
class SessionStateModel : public NamedEntity, public QualityHolder {
public:
    ENTITY_DECLARED

    SessionStateModel();

    // What is stored.

    Shared<vaylorn::Character> CharacterRecord;
    Shared<Storylet> CurrentStorylet;
    Shared<StoryContext> CurrentContext;
    /// The surroundings of the place. Slots with a group change only there.
    Shared<ContentGroup> CurrentGroup;
    Shared<StoryletDeck> CurrentDeck;
    /// One entry for each quality; entries stay at level 0.
    List<Shared<CharacterQuality>> Qualities = List<Shared<CharacterQuality>>::Empty();
    List<Shared<Contribution>> Contributions = List<Shared<Contribution>>::Empty();
    List<Shared<Loadout>> Loadouts = List<Shared<Loadout>>::Empty();
    List<Shared<SessionFactor>> Factors;
    Shared<Quality> QualityA, QualityB;
    Shared<SessionRecord> AttachedRecord() const { return _attachedRecord; }
    std::optional<std::string> KeyText;
    int32_t ActionPoints = 0;
    int32_t ReservePoints = 0;
    /// Steps of ten minutes that the points have grown by already.
    int64_t AppliedTicks = 0;
    std::optional<DateTime> StartedAt;
    std::optional<DateTime> ExtendedUntil;
    /// Start of the timed gain, and the last refill.
    std::optional<DateTime> StampA, StampB;
    /// Counters that storylets raise.
    int32_t SessionNumber5 = 0, SessionNumber6 = 0;
    /// Switches `IsExtendedOnly` off.
    bool SessionFlag3 = false;
    /// Below 1, protected qualities don't change.
    int32_t ProtectedChangesAllowed = 1;
    /// The next storylet costs nothing.
    bool FreePlay = false;

    // Qualities.

    int32_t KindNumber() const override { return HolderKinds::RunningCharacter; }
    Shared<QualityChangeEntry> ApplyEffect(const QualityEffect& effect) override {
        return ApplyEffect(effect, effect.SecondQuality);
    }
    /// `source` is whom a status comes from. Null when it was refused.
    virtual Shared<QualityChangeEntry> ApplyEffect(const QualityEffect& effect,
                                                   const Shared<IdentifiedEntity>& source);
    Shared<QualityChangeEntry> ChangeQuality(const Shared<Quality>& quality, int32_t amount);
    Shared<QualityChangeEntry> SetQualityValue(const Shared<Quality>& quality, int32_t level);
    int32_t GetEffectiveLevelByKey(int32_t qualityId) const override;
    int32_t GetLevelByKey(int32_t qualityId) const override;
    int32_t GetPointsByKey(int32_t qualityId) const override;
    /// Its level is never above the quality's highest one, even if that was lowered since.
    Shared<CharacterQuality> GetEntry(const Shared<Quality>& quality) const;
    /// The quality while it is held at level 1 or more, with equipment.
    Shared<Quality> PossessedOrNull(const Shared<Quality>& quality) const;
    Shared<Quality> PossessedQualityA() const { return PossessedOrNull(QualityA); }
    Shared<Quality> PossessedQualityB() const { return PossessedOrNull(QualityB); }
    int32_t FactorFor(int32_t key) const;
    std::vector<Shared<CharacterQuality>> ContainableEntries() const { return HeldOfKind(1); }
    std::vector<Shared<CharacterQuality>> EquipmentEntries() const { return HeldOfKind(2); }
    int32_t HeldCount() const;
    void ClearQualities();
    Shared<Quality> EquippedInSlotNumbered(int32_t number) const;
    void NotifyEntryChanged(const Shared<Quality>& quality);

    // Storylets and places.

    std::optional<int32_t> ContextId() const;
    std::string ContextName() const;
    bool HasCurrentStorylet() const { return CurrentStorylet != nullptr; }
    /// Beginning the one in progress succeeds and does nothing. `automatic` applies its effects.
    RuleValue BeginStorylet(const Shared<Storylet>& storylet, bool automatic,
                            List<Shared<SessionFactor>> factors = nullptr);
    /// Refuses outcomes, and answers an error with a failed result.
    RuleValue TryBeginStorylet(const Shared<Storylet>& storylet,
                               List<Shared<SessionFactor>> factors = nullptr);
    bool CanPlay(const Storylet& storylet) const;
    RuleValue CompleteStorylet();
    bool LeaveStorylet();
    RuleValue CanChooseBranch(const Shared<Branch>& branch) const;
    /// Refuses, with an error in the log, a group that is open only during the extended period.
    void SetGroup(const Shared<ContentGroup>& group);
    void SetContext(const Shared<StoryContext>& context);
    bool IsFromContext(const StoryContextRule& rule) const;
    bool HasKeyTextPrefix() const;
    std::optional<int32_t> RecordId() const;
    std::string RecordName() const;
    /// With a record attached already, the first gives false and the second logs an error.
    bool AttachRecord(const Shared<SessionRecord>& record);
    void SetAttachedRecord(const Shared<SessionRecord>& record);
    void DetachRecord();
    void ShareStorylet(const Shared<Storylet>& storylet);
    List<Shared<SharedStorylet>> SharedEntries() const;
    void SetSharedEntries(List<Shared<SharedStorylet>> entries);
    /// Forgets those that are gone from the content or being played.
    void RemoveSharedEntriesWhere();

    // Points that come back with time.

    void Regenerate();
    int32_t BaseActionCap() const;
    virtual int32_t ActionPointCap() const;
    int32_t ReserveCap() const { return IsExtended() ? 10 : 6; }
    int32_t HandSize() const;
    int32_t CurrentActionPoints() const { return ActionPoints; }
    void AddActionPoints(int32_t amount);
    void RefillActionPoints();
    void RefillActionPointsToBase() { ActionPoints = BaseActionCap(); }
    virtual void SpendActionPoints(int32_t amount);
    bool IsOutOfActionPoints() const { return ActionPoints < 1; }
    bool CanAfford(int32_t amount) const { return ActionPoints >= amount || FreePlay; }
    void AddReservePoints(int32_t amount);
    void SpendReservePoints(int32_t amount);
    int32_t EffectiveReservePoints() const;
    int32_t SecondsToNextTick() const;
    DateTime NextRefillTime() const;
    bool IsExtended() const;
    bool IsExtendedOnly() const { return IsExtended() && !SessionFlag3; }
    /// Takes `count` of each cost that is held, and tells of it. True when everything that the result had
    /// changed before was paid for again.
    bool PayCosts(RuleValue& result, int32_t points, const List<Shared<QualityAmount>>& costs, int32_t count);
    int32_t TimedGain(const Shared<Quality>& quality) const;
    void StartTimedGain();

    // Equipment: items go into the slot that their `QualityLink1` names.

    virtual std::vector<Shared<Quality>> GetEquippedItems();
    virtual OutcomeValue Equip(const Shared<Quality>& item, bool ignoreGroup);
    virtual OutcomeValue Unequip(const Shared<Quality>& item, bool recalculate, bool force);
    Shared<Loadout> ApplyLoadout(const Shared<Loadout>& loadout);

    // What listens.

    int32_t ObservedNumber() const { return _observedNumber; }
    void SetObservedNumber(int32_t number);
    void AddListener(Ref<ISessionStateListener> listener);
    void RemoveListener(const Ref<ISessionStateListener>& listener);
    bool HasListener(const Ref<ISessionStateListener>& listener) const;
    void ClearListeners() { _listeners.clear(); }

    /// Builds the table of entries anew, after `Qualities` was replaced.
    void ForgetLookup() { _lookup.clear(); }

protected:
    using Affected = std::vector<Shared<Quality>>;

    size_t EntryCount() const override { return Qualities.Count(); }
    CharacterQuality& EntryAt(size_t index) const override { return *Qualities[index]; }
    Shared<CharacterQuality> AddEntry(const Shared<Quality>& quality) override;
    CharacterQuality* FindEntry(const Shared<Quality>& quality) const override;

    template <class Action>
    void Tell(Action action) {
        // A listener may bring others or take itself away.
        for (const Ref<ISessionStateListener>& listener : Scratch<Ref<ISessionStateListener>>(_listeners)) {
            if (listener) Guarded("a listener of the character", [&] { action(*listener); });
        }
    }

    /// Takes away what the items add to other qualities; gives those.
    Affected ResetBonuses(const std::vector<Shared<Quality>>& items);
    /// Those of all that is worn, when the entry is a slot or belongs into something that is worn.
    bool ResetBonusesIfEquipment(const Shared<CharacterQuality>& entry);
    void ApplyBonusesSilently(const std::vector<Shared<Quality>>& items, Affected& affected);
    /// Also tells of every quality whose bonus may have changed.
    void ApplyBonuses(const std::vector<Shared<Quality>>& items, Affected affected);
    void ApplyItemEffects(const Shared<Quality>& item);

private:
    CharacterQuality* Lookup(int32_t qualityId) const;
    std::vector<Shared<CharacterQuality>> HeldOfKind(int32_t kind) const;
    Shared<QualityChangeEntry> ChangeContributions(const QualityEffect& effect,
                                                   const Shared<IdentifiedEntity>& source);
    void ClearTextOnLoss(const QualityEffect& effect);
    bool IsEquipped(const Shared<Quality>& item);
    /// The slot for the item, or why it can't change.
    OutcomeWith<Shared<CharacterQuality>> FindSlot(const Shared<Quality>& item, bool ignoreGroup) const;
    void RecordInActiveLoadout(int32_t slotNumber, const Shared<Quality>& item);
    int64_t ElapsedTicks() const;

    Shared<SessionRecord> _attachedRecord;
    int32_t _observedNumber = 0;
    std::vector<Ref<ISessionStateListener>> _listeners;
    /// How many changes are being told of, each in answer to the one before.
    int _changesTold = 0;
    /// Entries by the id of their quality; built on first use.
    mutable std::unordered_map<int32_t, Shared<CharacterQuality>> _lookup;

    static std::mutex _sharedEntriesMutex;
    List<Shared<SharedStorylet>> _sharedEntries = List<Shared<SharedStorylet>>::Empty();
};

}  // namespace vaylorn
