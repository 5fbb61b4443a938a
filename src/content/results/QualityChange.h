#pragma once

#include "content/entities/Quality.h"
#include "content/results/RuleEntry.h"

namespace vaylorn {

/// One held quality before and after a change.
class QualityChange {
public:
    /// Where one side is absent, the quality was or is not held.
    QualityChange(Shared<CharacterQuality> before, Shared<CharacterQuality> after,
                  const Shared<Quality>& quality);

    Shared<CharacterQuality> Before, After;
    Shared<Quality> ChangedQuality;
    int32_t LevelChange = 0;
    int32_t PointsBefore = 0;
    int32_t PointsChange = 0;

    bool IsUnchanged() const { return LevelChange == 0 && PointsChange == 0; }
    bool IsDecrease() const { return LevelChange < 0 || (LevelChange == 0 && PointsChange < 0); }
    bool IsIncrease() const { return LevelChange > 0 || (LevelChange == 0 && PointsChange > 0); }
    bool IsLevelGain() const { return LevelChange > 0; }
};

/// Tells of a change of a quality. Its class says what kind of change it was.
class QualityChangeEntry : public RuleEntry {
public:
    QualityChangeEntry(Shared<CharacterQuality> before, Shared<CharacterQuality> after,
                       const QualityEffect& effect);
    /// A change of what one item gives: `item` is where it comes from, `itemLevel` what it gives now.
    QualityChangeEntry(Shared<CharacterQuality> before, Shared<CharacterQuality> after,
                       const QualityEffect& effect, Shared<NamedEntity> item, int32_t itemLevel);

    QualityChange Change;
    int32_t LevelBefore = 0, LevelAfter = 0, LevelDelta = 0;
    int32_t PointsBefore = 0, PointsDelta = 0;
    /// What is lacking for the next level now.
    int64_t PointsInfo = 0;
    /// The quality's text for the new level, if it has one.
    std::optional<std::string> LevelInfo;
    /// The effect's code for the change, at the new level.
    int32_t ChangeKindCode = 0;
    /// The limit that stopped the change; 0 none.
    int32_t LimitKind = 0, LimitValue = 0;
    bool IsDecrease = false;
    bool IsSetTo = false;
    bool IsEquipChange = false;
    Shared<NamedEntity> EquipItem;
    int32_t EquipValue = 0;

    Shared<TextLineViewModel> Accept(IRuleEntryVisitor& visitor) const override {
        return visitor.VisitQualityChange(*this);
    }
    void Apply(IRuleEntryTarget* target) override;
};

/// The quality is at its highest level already.
class AtMaximumEntry : public QualityChangeEntry {
public:
    using QualityChangeEntry::QualityChangeEntry;
};

class LevelChangeEntry : public QualityChangeEntry {
public:
    using QualityChangeEntry::QualityChangeEntry;
};

class ChangePointsEntry : public QualityChangeEntry {
public:
    using QualityChangeEntry::QualityChangeEntry;
};

class SetToEntry : public QualityChangeEntry {
public:
    SetToEntry(Shared<CharacterQuality> before, Shared<CharacterQuality> after, const QualityEffect& effect);
};

}  // namespace vaylorn
