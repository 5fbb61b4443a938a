#include "content/holders/QualityHolder.h"

#include <algorithm>

#include "content/CategoryCodes.h"
#include "content/entities/EntityLists.h"
#include "content/entities/NarrativeRuleEvaluator.h"
#include "content/holders/QualityLevelMath.h"
#include "content/results/QualityChange.h"

namespace vaylorn {

namespace {

int32_t HighestLevel(const Quality& quality) {
    return quality.MaxLevel.value_or(std::numeric_limits<int32_t>::max());
}

int32_t ClampedLevel(int64_t level, const Quality& quality) {
    return static_cast<int32_t>(std::max<int64_t>(0, std::min<int64_t>(level, HighestLevel(quality))));
}

/// Changes the level, or the points towards the next one. Nothing to tell where points lead nowhere.
Shared<QualityChangeEntry> Raise(const Shared<CharacterQuality>& before, const Shared<CharacterQuality>& held,
                                 int32_t amount, const QualityEffect& effect) {
    const Quality& quality = *held->Quality;
    if (amount > 0 && held->Amount >= HighestLevel(quality)) {
        return MakeShared<AtMaximumEntry>(before, held, effect);
    }
    if (!quality.UsesChangePoints) {
        held->Amount = ClampedLevel(int64_t{held->Amount} + amount, quality);
        return MakeShared<LevelChangeEntry>(before, held, effect);
    }
    QualityLevelMath::ApplyChangePoints(*held, amount);
    const bool isSilent = quality.Category == Categories::Hardship || quality.Category == Categories::Luck;
    if (isSilent && held->Amount == 0) return nullptr;
    return MakeShared<ChangePointsEntry>(before, held, effect);
}

}  // namespace

bool QualityHolder::QualityIs(const Quality& quality) const { return quality.Number6 == KindNumber(); }

List<Shared<CharacterQuality>> QualityHolder::HeldEntries() const {
    std::vector<Shared<CharacterQuality>> entries;
    for (size_t i = 0; i < EntryCount(); ++i) entries.push_back(HandleOf(EntryAt(i)));
    return List<Shared<CharacterQuality>>(std::move(entries));
}

CharacterQuality* QualityHolder::FindEntry(const Shared<Quality>& quality) const {
    if (!quality) return nullptr;
    for (size_t i = 0; i < EntryCount(); ++i) {
        if (EntryAt(i).Quality == quality) return &EntryAt(i);
    }
    return nullptr;
}

CharacterQuality* QualityHolder::FindEntryByKey(int32_t qualityId) const {
    for (size_t i = 0; i < EntryCount(); ++i) {
        const Quality* quality = EntryAt(i).Quality.TryGet();
        if (quality && quality->Id == qualityId) return &EntryAt(i);
    }
    return nullptr;
}

int32_t QualityHolder::GetEffectiveLevel(const Shared<Quality>& quality) const {
    const CharacterQuality* held = FindEntry(quality);
    return held ? held->EffectiveAmount() : 0;
}

int32_t QualityHolder::GetLevel(const Shared<Quality>& quality) const {
    const CharacterQuality* held = FindEntry(quality);
    return held ? held->Amount : 0;
}

bool QualityHolder::HasAtLeast(const Shared<Quality>& quality, int32_t level) const {
    const CharacterQuality* held = FindEntry(quality);
    return held ? held->EffectiveAmount() >= level : quality && level <= 0;
}

bool QualityHolder::HasAtMost(const Shared<Quality>& quality, int32_t level) const {
    const CharacterQuality* held = FindEntry(quality);
    return !held || held->EffectiveAmount() <= level;
}

int32_t QualityHolder::GetEffectiveLevelByKey(int32_t qualityId) const {
    const CharacterQuality* held = FindEntryByKey(qualityId);
    return held ? held->EffectiveAmount() : 0;
}

int32_t QualityHolder::GetLevelByKey(int32_t qualityId) const {
    const CharacterQuality* held = FindEntryByKey(qualityId);
    return held ? held->Amount : 0;
}

int32_t QualityHolder::GetPointsByKey(int32_t qualityId) const {
    const CharacterQuality* held = FindEntryByKey(qualityId);
    return held ? held->Number1 : 0;
}

bool QualityHolder::MatchesHolder(const IQualityState* other) const {
    if (!other) return false;
    for (size_t i = 0; i < EntryCount(); ++i) {
        if (!other->LevelEquals(EntryAt(i).Quality, EntryAt(i).Amount)) return false;
    }
    return other->HeldEntries().Count() == EntryCount();
}

Shared<CharacterQuality> QualityHolder::HeldEntry(const Shared<Quality>& quality) const {
    const CharacterQuality* found = FindEntry(quality);
    return found ? HandleOf(*found) : nullptr;
}

Shared<CharacterQuality> QualityHolder::AddOrRaise(const Shared<Quality>& quality, int64_t amount) {
    const Shared<CharacterQuality> found = HeldEntry(quality);
    const Shared<CharacterQuality> held = found ? found : AddEntry(quality);
    held->Amount = ClampToInt(held->Amount + amount);
    return held;
}

void QualityHolder::PassToPossessions(const Quality& quality, int64_t levels) {
    if (levels == 0 || !quality.Possessions) return;
    for (const auto& possession : quality.Possessions.Copy()) {
        // The content may lack one.
        if (possession->Quality) AddOrRaise(possession->Quality, possession->Amount * levels);
    }
}

void QualityHolder::AfterEffect(const QualityEffect& effect, CharacterQuality& held) {
    const bool isJournalEntry = held.Quality->Category == Categories::JournalEntry;
    const bool isCarrying = isJournalEntry && held.Amount > 0;
    held.SecondQuality = isCarrying ? effect.SecondQuality : nullptr;
    held.OptionalNumber = isCarrying ? effect.CarriedNumber : std::nullopt;
    // The text of anything else is the name that its holder gave it.
    if (isJournalEntry) held.Text = isCarrying ? effect.CarriedText : std::nullopt;
}

Shared<QualityChangeEntry> QualityHolder::ApplyEffect(const QualityEffect& effect) {
    const Shared<Quality> quality = effect.Quality;
    Shared<CharacterQuality> held = HeldEntry(quality);
    const Shared<CharacterQuality> before = CloneAs(held);
    quality->ResolveMaxLevel(*this);
    const auto setTo = NarrativeRuleEvaluator::Resolve(this, effect.SetToExpression, effect.SetTo, &effect);
    const auto amount =
        NarrativeRuleEvaluator::Resolve(this, effect.AmountExpression, effect.Amount, &effect);

    Shared<QualityChangeEntry> change;
    if (setTo) {
        if (held || *setTo > 0) {
            held = AddOrRaise(quality, 0);
            held->Amount = ClampedLevel(*setTo, *quality);
            held->Number1 = 0;
        }
        change = MakeShared<SetToEntry>(before, held, effect);
    } else {
        held = AddOrRaise(quality, 0);
        change = Raise(before, held, *amount, effect);
    }
    if (held) {
        PassToPossessions(*quality, int64_t{held->Amount} - (before ? before->Amount : 0));
        AfterEffect(effect, *held);
    }
    return change;
}

Shared<QualityChangeEntry> QualityHolder::MatchEntry(const QualityEffect& effect) {
    const int32_t kind =
        effect.Quality->Number6 == 0 ? HolderKinds::RunningCharacter : effect.Quality->Number6;
    if (kind != KindNumber() || !effect.LimitsHold(this)) return nullptr;
    const Shared<QualityEffect> change = NarrativeRuleEvaluator::WithValues(effect, this);
    return NarrativeRuleEvaluator::IsEffective(*change, this) ? ApplyEffect(*change) : nullptr;
}

Shared<QualityChangeEntry> QualityHolder::ChangeBy(const Shared<Quality>& quality, int32_t amount) {
    const Shared<CharacterQuality> held = HeldEntry(quality);
    if (!held) return nullptr;
    const Shared<CharacterQuality> before = CloneAs(held);
    const QualityEffect effect(quality, amount);
    const bool isAtMaximum = quality->MaxLevel && held->Amount >= *quality->MaxLevel;
    if (isAtMaximum) return MakeShared<AtMaximumEntry>(before, held, effect);
    if (!quality->UsesChangePoints && held->Amount == 0 && amount < 1) return nullptr;
    return Raise(before, held, amount, effect);
}

Shared<QualityChangeEntry> QualityHolder::SetLevel(const Shared<Quality>& quality, int32_t level) {
    Shared<CharacterQuality> held = HeldEntry(quality);
    const Shared<CharacterQuality> before = CloneAs(held);
    level = ClampedLevel(level, *quality);
    if (QualityIs(*quality) && (held || level > 0)) {
        held = AddOrRaise(quality, 0);
        held->Amount = level;
    }
    QualityEffect effect(quality, 0);
    effect.SetTo = level;
    return MakeShared<SetToEntry>(before, held, effect);
}

bool QualityHolder::SetLevelIfKind(const Shared<Quality>& quality, int32_t level) {
    return QualityIs(*quality) && SetLevel(quality, level);
}

}  // namespace vaylorn
