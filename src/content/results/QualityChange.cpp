#include "content/results/QualityChange.h"

#include "content/entities/EntityLists.h"
#include "content/holders/QualityLevelMath.h"
#include "engine/base/Log.h"

namespace vaylorn {

QualityChange::QualityChange(Shared<CharacterQuality> before, Shared<CharacterQuality> after,
                             const Shared<Quality>& quality)
    : Before(before ? before : NewForQuality<CharacterQuality>(quality)),
      After(after ? after : NewForQuality<CharacterQuality>(quality)) {
    if (Before->Quality != After->Quality) {
        Log::Error("a change leads from the quality " + Before->Quality->Name.value_or("") + " to " +
                   After->Quality->Name.value_or(""));
        // The side that was given counts.
        if (before) {
            After = NewForQuality<CharacterQuality>(Before->Quality);
        } else {
            Before = NewForQuality<CharacterQuality>(After->Quality);
        }
    }
    ChangedQuality = After->Quality;
    LevelChange = ClampToInt(int64_t{After->Amount} - Before->Amount);
    PointsBefore = Before->Number1;
    PointsChange = ClampToInt(int64_t{After->Number1} - Before->Number1);
}

QualityChangeEntry::QualityChangeEntry(Shared<CharacterQuality> before, Shared<CharacterQuality> after,
                                       const QualityEffect& effect)
    : RuleEntry(*effect.Quality),
      Change(std::move(before), std::move(after), effect.Quality),
      LevelBefore(Change.Before->Amount),
      LevelAfter(Change.After->Amount),
      LevelDelta(Change.LevelChange),
      PointsBefore(Change.PointsBefore),
      PointsDelta(Change.PointsChange),
      PointsInfo(QualityLevelMath::PointsToNextLevel(*Change.After)),
      LevelInfo(Change.ChangedQuality->FindLevelText(LevelAfter)),
      ChangeKindCode(effect.ChangeKind(LevelAfter)),
      IsDecrease(Change.IsDecrease()) {}

QualityChangeEntry::QualityChangeEntry(Shared<CharacterQuality> before, Shared<CharacterQuality> after,
                                       const QualityEffect& effect, Shared<NamedEntity> item,
                                       int32_t itemLevel)
    : QualityChangeEntry(std::move(before), std::move(after), effect) {
    if (!item) return;
    IsEquipChange = true;
    EquipItem = std::move(item);
    EquipValue = itemLevel;
}

void QualityChangeEntry::Apply(IRuleEntryTarget* target) {
    if (target) target->HandleEntry(*this);
}

SetToEntry::SetToEntry(Shared<CharacterQuality> before, Shared<CharacterQuality> after,
                       const QualityEffect& effect)
    : QualityChangeEntry(std::move(before), std::move(after), effect) {
    IsSetTo = true;
}

}  // namespace vaylorn
