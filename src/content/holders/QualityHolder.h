#pragma once

#include "content/holders/IQualityState.h"

namespace vaylorn {

/// Answers `IQualityState` over a list of entries, one for each quality. Levels never rise above the
/// quality's `MaxLevel`, and an entry at level 0 stays.
class QualityHolder : public IQualityState {
public:
    bool QualityIs(const Quality& quality) const override;
    List<Shared<CharacterQuality>> HeldEntries() const override;

    int32_t GetEffectiveLevel(const Shared<Quality>& quality) const override;
    int32_t GetLevel(const Shared<Quality>& quality) const override;
    bool HasQuality(const Shared<Quality>& quality) const override { return HasAtLeast(quality, 1); }
    bool HasAtLeast(const Shared<Quality>& quality, int32_t level) const override;
    bool HasAtMost(const Shared<Quality>& quality, int32_t level) const override;
    bool LevelEquals(const Shared<Quality>& quality, int32_t level) const override {
        return GetLevel(quality) == level;
    }

    int32_t GetEffectiveLevelByKey(int32_t qualityId) const override;
    int32_t GetLevelByKey(int32_t qualityId) const override;
    int32_t GetPointsByKey(int32_t qualityId) const override;
    bool LevelEquals(int32_t qualityId, int32_t level) const override {
        return GetLevelByKey(qualityId) == level;
    }
    bool MatchesHolder(const IQualityState* other) const override;

    Shared<QualityChangeEntry> ApplyEffect(const QualityEffect& effect) override;
    Shared<QualityChangeEntry> MatchEntry(const QualityEffect& effect) override;
    Shared<QualityChangeEntry> ChangeBy(const Shared<Quality>& quality, int32_t amount) override;
    Shared<QualityChangeEntry> SetLevel(const Shared<Quality>& quality, int32_t level) override;
    bool SetLevelIfKind(const Shared<Quality>& quality, int32_t level) override;

protected:
    virtual size_t EntryCount() const = 0;
    virtual CharacterQuality& EntryAt(size_t index) const = 0;
    /// A new entry at level 0, at the end of the list.
    virtual Shared<CharacterQuality> AddEntry(const Shared<Quality>& quality) = 0;

    /// The entry behind every question about a quality; holders with a table look it up there.
    virtual CharacterQuality* FindEntry(const Shared<Quality>& quality) const;
    CharacterQuality* FindEntryByKey(int32_t qualityId) const;
    Shared<CharacterQuality> HeldEntry(const Shared<Quality>& quality) const;
    /// The entry of the quality, raised by the amount or added with it.
    Shared<CharacterQuality> AddOrRaise(const Shared<Quality>& quality, int64_t amount);
    /// What lies inside a quality comes and goes with its levels.
    void PassToPossessions(const Quality& quality, int64_t levels);
    /// Journal entries carry along what the effect gives them, as long as they are held.
    static void AfterEffect(const QualityEffect& effect, CharacterQuality& held);
};

}  // namespace vaylorn
