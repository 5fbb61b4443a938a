#pragma once

#include "engine/base/List.h"
#include "engine/base/Shared.h"

namespace vaylorn {

class CharacterQuality;
class Quality;
class QualityChangeEntry;
class QualityEffect;

namespace HolderKinds {
/// `Container` is a quality with possessions.
inline constexpr int32_t RunningCharacter = 1, Container = 2, StoredCharacter = 6;
}  // namespace HolderKinds

/// Whoever holds qualities: the running character, a stored one, a quality with possessions. Requirements,
/// effects, expressions, challenges and view models see a character only through this.
class IQualityState {
public:
    virtual ~IQualityState() = default;

    /// One of `HolderKinds`. A quality belongs to the holder whose number is its `Number6`.
    virtual int32_t KindNumber() const = 0;
    virtual bool QualityIs(const Quality& quality) const = 0;
    /// A list of its own with all entries, in the order in which they came.
    virtual List<Shared<CharacterQuality>> HeldEntries() const = 0;

    // Levels, 0 of what is not held. The effective level counts equipment in; it is the one to ask for.
    virtual int32_t GetEffectiveLevel(const Shared<Quality>& quality) const = 0;
    virtual int32_t GetLevel(const Shared<Quality>& quality) const = 0;
    virtual bool HasQuality(const Shared<Quality>& quality) const = 0;
    /// A quality that is not held counts as level 0; an absent one is never there.
    virtual bool HasAtLeast(const Shared<Quality>& quality, int32_t level) const = 0;
    virtual bool HasAtMost(const Shared<Quality>& quality, int32_t level) const = 0;
    virtual bool LevelEquals(const Shared<Quality>& quality, int32_t level) const = 0;

    // The same by the id of the quality. Expressions ask this way, so it must not evaluate any itself.
    virtual int32_t GetEffectiveLevelByKey(int32_t qualityId) const = 0;
    virtual int32_t GetLevelByKey(int32_t qualityId) const = 0;
    virtual int32_t GetPointsByKey(int32_t qualityId) const = 0;
    virtual bool LevelEquals(int32_t qualityId, int32_t level) const = 0;

    /// Both hold the same qualities at the same levels; false without another holder.
    virtual bool MatchesHolder(const IQualityState* other) const = 0;

    // Changes; each gives what to tell about it, or nothing when nothing was changed.
    virtual Shared<QualityChangeEntry> ApplyEffect(const QualityEffect& effect) = 0;
    /// Applies an effect that is meant for this kind of holder, within its limits.
    virtual Shared<QualityChangeEntry> MatchEntry(const QualityEffect& effect) = 0;
    /// Changes only what is held.
    virtual Shared<QualityChangeEntry> ChangeBy(const Shared<Quality>& quality, int32_t amount) = 0;
    /// Sets only qualities that belong to this kind of holder.
    virtual Shared<QualityChangeEntry> SetLevel(const Shared<Quality>& quality, int32_t level) = 0;
    /// False when the quality belongs to another kind of holder.
    virtual bool SetLevelIfKind(const Shared<Quality>& quality, int32_t level) = 0;
};

}  // namespace vaylorn
