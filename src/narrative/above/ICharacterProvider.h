#pragma once

#include "narrative/viewmodels/QualityViewModels.h"
#include "rules/session/ISessionService.h"

namespace vaylorn {

class EquipmentItem;

/// Where a stored character would come back to.
struct SessionChartSummary {
    std::string RegionKey;
    std::string SceneName;
    std::string PlaceName;
    ChartCellAddress Cell;
};

/// Told when the item in the special slot was put in anew.
class ISpecialSlotListener {
public:
    virtual ~ISpecialSlotListener() = default;
    virtual void SpecialSlotRefreshed() = 0;
};

/// The character that is being played, and how it comes and goes.
class ICharacterProvider {
public:
    using ViewModels = std::vector<HeldQualityViewModel>;

    /// The heading of the qualities by which facets are held.
    static constexpr std::string_view FacetHeading = "Facets";

    virtual ~ICharacterProvider() = default;

    /// Absent while nobody is played. Ask again at each use: another session brings another character.
    virtual Shared<CharacterEquipmentModel> Current() const = 0;
    virtual void SetCurrent(const Shared<CharacterEquipmentModel>& character) = 0;

    /// `withHeirs`: the kind of game. The new character becomes the current one.
    virtual Shared<CharacterEquipmentModel> CreateCharacter(const std::string& name, bool withHeirs,
                                                            bool skipStartingSetup, bool skipDefaultItem) = 0;
    /// A new game. Without a key it gets one of its own.
    virtual void StartNewCharacter(const std::string& name, bool withHeirs, const std::string& sessionKey,
                                   bool prologueStart) = 0;
    /// False, with the present character still there, for a session that can't be read.
    virtual bool LoadSession(const std::string& sessionKey, bool resetChart) = 0;
    virtual bool LoadLatestSession(bool resetChart) = 0;
    /// These don't make it the current one.
    virtual Shared<CharacterEquipmentModel> LoadSessionCharacter(const std::string& sessionKey) = 0;
    virtual Shared<CharacterEquipmentModel> LoadLatestCharacter() = 0;
    virtual std::string GetLatestSessionKey() = 0;
    virtual std::optional<SessionChartSummary> GetSessionChartSummary(const std::string& sessionKey) = 0;
    /// Never between a choice and what follows it, nor with one life while the ship is being lost. Whoever
    /// stores a voyage asks first; only a new captain is stored in any case.
    virtual bool CanSave() const = 0;
    /// Throws when it can't be stored.
    virtual void SaveCurrent() = 0;

    // Equipment.

    /// Mounts what guns and scouts lie in the hold, as far as there are empty places for them.
    virtual void EquipStartingLoadout() = 0;
    virtual void ReapplySpecialSlot(ISpecialSlotListener* listener) = 0;
    /// Of the first or the second mount; empty when there is none.
    virtual Ref<IEquippableItem> GetWeaponInSlot(int32_t mount) const = 0;
    virtual Ref<EquipmentItem> FindSpareScout(CharacterEquipmentModel& character) const = 0;
    virtual Ref<EquipmentItem> FindSpareLightWeapon(CharacterEquipmentModel& character) const = 0;
    virtual void GrantDefaultSpecialItem() = 0;

    // What follows from other things.

    virtual void ApplyChartRegionFlags() = 0;
    virtual void SyncLevel() = 0;
    /// Keeps the last seven.
    virtual void RecordHistoryEntry(int32_t value) = 0;
    virtual void RecomputeItemBonuses() = 0;
    /// Goods, and equipment that lies in no slot.
    virtual void RecomputeCargoLoad() = 0;

    // What screens show of the character's qualities.

    virtual ViewModels BuildAmountViewModels(const Dictionary<int32_t, int32_t>& amounts) const = 0;
    /// The facets that promotions have brought.
    virtual ViewModels BuildFacetViewModels() const = 0;
    virtual HeldQualityViewModel GetQualityViewModel(const Shared<Quality>& quality) const = 0;
    /// Of what lies in a slot: for the ship's slot the ship.
    virtual HeldQualityViewModel GetSlotContentViewModel(const Shared<Quality>& slot) const = 0;
    virtual ViewModels GetHoldingsOfGroup(const Shared<Quality>& group) const = 0;
    virtual ViewModels GetHoldingsInCategories(const std::vector<int32_t>& categories) const = 0;
    virtual ViewModels GetHoldingsLinkedTo(int32_t qualityId) const = 0;
    /// What a stored character holds and the content no longer has.
    virtual std::vector<Shared<CharacterQuality>> FindUnknownQualities(const SessionSummary& session) = 0;
};

}  // namespace vaylorn
