#pragma once

#include "chart/RegionChart.h"
#include "chart/libraries/EquipmentSlot.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

class BargainOffer;
class ProspectOffer;

/// Which hints the player has seen.
struct HintRecord : Described {
    FIELDS(Described, ShownTutorialIds, HintsHidden)
    List<int32_t> ShownTutorialIds = List<int32_t>::Empty();
    /// Only in voyages of earlier versions: it has become a setting.
    bool HintsHidden = false;
};

/// What something cost on a day.
struct HistoryEntry : Described {
    FIELDS(Described, Day, Value)
    int32_t Day = 0;
    int32_t Value = 0;
};

/// The character of a running game, with its vessel's slots, its charts and all else that is saved with it.
class CharacterEquipmentModel final : public SessionStateModel {
public:
    ENTITY_DECLARED

    CharacterEquipmentModel();

    /// Under which the session is stored.
    std::string SessionKey;
    List<Shared<EquipmentSlot>> EquipmentSlots = List<Shared<EquipmentSlot>>::Empty();
    Shared<ChartRingData> ChartSet = MakeShared<ChartRingData>();
    /// Of the last cell with a place in it that the vessel entered.
    std::string CellName;
    HintRecord HintState;

    /// Things put aside for the market, by quality; stored by id.
    Dictionary<Shared<Quality>, int32_t> QualityValues;
    std::map<int32_t, int32_t> QualityValueIds;
    /// By their keys, all docks that were near enough to be there: 1 once they were visited, 0 before.
    std::map<std::string, int32_t> VisitedDocks;
    List<Shared<HistoryEntry>> History = List<Shared<HistoryEntry>>::Empty();
    List<Shared<ProspectOffer>> ContextRecords = List<Shared<ProspectOffer>>::Empty();
    List<Shared<BargainOffer>> DrawnRecords = List<Shared<BargainOffer>>::Empty();
    List<int32_t> HandledDeeds = List<int32_t>::Empty();
    List<int32_t> HandledDeedsAlt = List<int32_t>::Empty();

    /// Which kind of game it is: whether an heir follows a lost character.
    bool SummaryFlag = false;
    /// A new game whose creation is not finished.
    bool NewCharacter = false;
    /// Loaded in the middle of a place, and not yet back at its jetty.
    bool ResumeAtMarker = false;
    /// How the vessel last lay in port: the dock's berth, and whether with her bow against its axis.
    std::string BerthName;
    bool LiesReversed = false;
    /// The player has put them out. A new ship's burn.
    bool AreLampsOut = false;
    bool HasSeenChartHint = false;
    /// What the scout reported since the chart was last opened.
    int32_t NewsOnChart = 0;
    bool TutorialStepOneDone = false;
    bool TutorialStepTwoDone = false;
    /// What is left in the present barrel of fuel and unit of supplies.
    float FuelFraction = 0;
    float SuppliesFraction = 0;
    float FuelRateFactor = 1;
    int32_t DifficultyIndex = 0;
    int32_t EnemyLevel = 0;
    int32_t PlayerLevel = 0;
    /// With which the captain last saw the promotions at sea, and in port. Not stored: whoever comes back
    /// after a rest is told once more.
    int32_t RankSeenAtSea = 0, RankSeenInPort = 0;
    /// Upgrades bought of each of the four stats, in the order of their ids.
    std::array<int32_t, 4> UpgradeCounters{};
    int32_t InheritanceAllowance = 0;
    /// 0 normal, 1 overheated, 2 cooling.
    int32_t CounterMode = 0;

    /// Takes over what belongs to the player and not to the captain: the voyage's place in the store, the
    /// kind of game and how hard it is, and which hints were seen.
    void ContinueGameOf(const CharacterEquipmentModel& predecessor);

    /// 0 to 100. Listeners are told before it changes, also when it stays the same.
    int32_t Heat() const { return _notifiedCounter; }
    void SetHeat(int32_t value);

    /// What is lost also leaves the vessel's slots.
    Shared<QualityChangeEntry> ApplyEffect(const QualityEffect& effect,
                                           const Shared<IdentifiedEntity>& source) override;
    using SessionStateModel::ApplyEffect;
    /// Replaces what is in the slot. Refused when the character owns no more of the item, can't use it, or
    /// the slot is of another kind; the special slot also takes what the character can't use while it is
    /// empty.
    OutcomeValue TryEquip(const Shared<EquipmentSlot>& slot, const Ref<IEquippableItem>& item, bool silent);
    using SessionStateModel::Unequip;
    OutcomeValue Unequip(const Shared<EquipmentSlot>& slot, bool silent);
    std::vector<Shared<EquipmentSlot>> GetAvailableSlots() const;
    /// The first empty one that takes it; nothing when there is none.
    Shared<EquipmentSlot> FindFreeSlotFor(const Quality& item) const;
    std::vector<Shared<EquipmentSlot>> GetSlotsWithUnusableItems() const;
    std::vector<Shared<Quality>> GetEquippedItems() override;
    void RefreshEquippedItems();
    const std::vector<Shared<Quality>>& CachedEquippedItems() const { return _equippedItems; }
    /// Works the bonuses out anew and tells nobody.
    void Recalculate();
    std::vector<Shared<CharacterQuality>> GetCargo() const;

    // Playing never runs dry.
    int32_t ActionPointCap() const override { return 20; }
    void SpendActionPoints(int32_t) override {}

private:
    /// Empties as many slots as there are more of them with the item than the character has left.
    void TakeOutLost(const Shared<Quality>& item);

    int32_t _notifiedCounter = 0;
    std::vector<Shared<Quality>> _equippedItems;
};

}  // namespace vaylorn
