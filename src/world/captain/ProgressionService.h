#pragma once

#include "chart/libraries/LevelProgression.h"
#include "narrative/above/ICharacterProvider.h"
#include "rules/KnownQualities.h"
#include "world/captain/GameEventHub.h"

namespace vaylorn {

/// From experience come levels, up to 20; beyond them it pays for upgrades of the four stats, each ten times
/// at most.
class IProgressionService {
public:
    static constexpr int32_t HighestLevel = 20;

    virtual ~IProgressionService() = default;

    /// Begins to watch the current character's experience.
    virtual void Initialise() = 0;
    virtual void Dispose() = 0;
    /// Sends the new level.
    virtual Stream<int32_t> LevelReached() const = 0;

    virtual void AddExperience(int32_t amount, bool toSecondPool) = 0;
    virtual int32_t GetTotalExperience() const = 0;
    /// Null below the first level.
    virtual const LevelRecord* GetLevelRecordForExperience(int32_t experience) const = 0;
    virtual void RefreshLevelRecords() = 0;
    virtual int32_t GetLevelSpan() const = 0;
    virtual int32_t GetProgressInLevel() const = 0;
    virtual int32_t GetAppliedLevelSpan() const = 0;
    virtual std::optional<int32_t> GetAppliedLevelThreshold() const = 0;
    /// What a discovery in the current region is worth; the second figure with `second`.
    virtual int32_t GetDiscoveryExperience(bool second) const = 0;

    virtual bool CanRaiseLevel() const = 0;
    virtual int32_t GetRaisableLevels() const = 0;
    virtual bool IsAtLevelCap() const = 0;
    virtual bool HasSomethingToSpend() const = 0;

    virtual int32_t GetUpgradeCount(const Shared<Quality>& stat) const = 0;
    /// `absolute`: the experience at which it can be had.
    virtual int32_t GetUpgradeCost(const Shared<Quality>& stat, bool absolute) const = 0;
    virtual bool CanBuyUpgrade(const Shared<Quality>& stat) const = 0;
    virtual bool CanAffordAnyUpgrade() const = 0;
    /// Ask `CanBuyUpgrade` first.
    virtual void BuyUpgrade(const Shared<Quality>& stat) = 0;
    virtual int32_t GetUnspentUpgradePoints() const = 0;
    virtual int32_t GetTotalUpgradeCount() const = 0;
    /// Up to five promotions; the same character is always offered the same ones.
    virtual std::vector<Shared<Branch>> DrawOffers() const = 0;
};

class ProgressionService final : public IProgressionService {
public:
    ProgressionService(ICharacterProvider& characters, IStoryletRepository& storylets,
                       LevelProgression& levels, IGameEventSink& events, IQualityChangeSource& changes,
                       IKnownQualities& known)
        : _characters(characters),
          _storylets(storylets),
          _levels(levels.Levels),
          _events(events),
          _changes(changes),
          _known(known) {}

    void Initialise() override;
    void Dispose() override { _subscriptions.Dispose(); }
    Stream<int32_t> LevelReached() const override { return _levelReached.AsStream(); }

    void AddExperience(int32_t amount, bool toSecondPool) override;
    int32_t GetTotalExperience() const override;
    const LevelRecord* GetLevelRecordForExperience(int32_t experience) const override;
    void RefreshLevelRecords() override;
    int32_t GetLevelSpan() const override;
    int32_t GetProgressInLevel() const override;
    int32_t GetAppliedLevelSpan() const override;
    std::optional<int32_t> GetAppliedLevelThreshold() const override;
    int32_t GetDiscoveryExperience(bool second) const override;

    bool CanRaiseLevel() const override { return GetRaisableLevels() > 0; }
    int32_t GetRaisableLevels() const override;
    bool IsAtLevelCap() const override;
    bool HasSomethingToSpend() const override { return CanRaiseLevel() || CanAffordAnyUpgrade(); }

    int32_t GetUpgradeCount(const Shared<Quality>& stat) const override;
    int32_t GetUpgradeCost(const Shared<Quality>& stat, bool absolute) const override;
    bool CanBuyUpgrade(const Shared<Quality>& stat) const override;
    bool CanAffordAnyUpgrade() const override;
    void BuyUpgrade(const Shared<Quality>& stat) override;
    int32_t GetUnspentUpgradePoints() const override;
    int32_t GetTotalUpgradeCount() const override;
    std::vector<Shared<Branch>> DrawOffers() const override;

private:
    CharacterEquipmentModel& Character() const { return *_characters.Current(); }
    int32_t Level(const Shared<Quality>& quality) const { return Character().GetEffectiveLevel(quality); }
    const LevelRecord* RecordOfLevel(int32_t level) const;
    /// The counter of a stat's upgrades; null, with an error in the log, for anything else.
    int32_t* CounterOf(const Shared<Quality>& stat) const;
    void OnExperienceChanged();

    ICharacterProvider& _characters;
    IStoryletRepository& _storylets;
    const std::vector<LevelRecord>& _levels;
    IGameEventSink& _events;
    IQualityChangeSource& _changes;
    IKnownQualities& _known;
    Subscriptions _subscriptions;
    Subject<int32_t> _levelReached;
    const LevelRecord* _current = nullptr;
    /// Null at the last level.
    const LevelRecord* _next = nullptr;
};

}  // namespace vaylorn
