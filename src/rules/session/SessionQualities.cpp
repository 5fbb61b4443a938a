#include "content/CategoryCodes.h"
#include "content/entities/EntityLists.h"
#include "content/entities/Storylet.h"
#include "content/results/QualityChange.h"
#include "engine/base/Log.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

int32_t Change(const QualityEffect& effect) { return effect.SetTo.value_or(effect.Amount); }

bool HasText(const std::optional<std::string>& text) { return text && !text->empty(); }

}  // namespace

CharacterQuality* SessionStateModel::Lookup(int32_t qualityId) const {
    if (_lookup.size() < Qualities.Count()) {
        for (const Shared<CharacterQuality>& entry : Qualities) {
            if (entry->Quality) _lookup.emplace(entry->Quality->Id, entry);
        }
    }
    const auto found = _lookup.find(qualityId);
    return found == _lookup.end() ? nullptr : found->second.TryGet();
}

CharacterQuality* SessionStateModel::FindEntry(const Shared<Quality>& quality) const {
    if (!quality) return nullptr;
    // Qualities without an id are known by themselves only.
    CharacterQuality* const entry =
        quality->Id == 0 ? QualityHolder::FindEntry(quality) : Lookup(quality->Id);
    if (!entry) return nullptr;
    Quality& held = *entry->Quality;
    held.ResolveMaxLevel(*this);
    if (held.MaxLevel && entry->Amount > *held.MaxLevel) entry->Amount = *held.MaxLevel;
    return entry;
}

Shared<CharacterQuality> SessionStateModel::AddEntry(const Shared<Quality>& quality) {
    const Shared<CharacterQuality> entry = NewForQuality<CharacterQuality>(quality);
    // What is worn has waited for it.
    for (const Shared<Quality>& item : GetEquippedItems()) {
        if (!item->Amounts) continue;
        for (const Shared<QualityAmount>& bonus : item->Amounts) {
            if (bonus->Quality == quality) entry->Bonus = ClampToInt(int64_t{entry->Bonus} + bonus->Amount);
        }
    }
    Qualities.Add(entry);
    _lookup.emplace(quality->Id, entry);
    return entry;
}

int32_t SessionStateModel::GetEffectiveLevelByKey(int32_t qualityId) const {
    const CharacterQuality* entry = Lookup(qualityId);
    return entry ? entry->EffectiveAmount() : 0;
}

int32_t SessionStateModel::GetLevelByKey(int32_t qualityId) const {
    const CharacterQuality* entry = Lookup(qualityId);
    return entry ? entry->Amount : 0;
}

int32_t SessionStateModel::GetPointsByKey(int32_t qualityId) const {
    const CharacterQuality* entry = Lookup(qualityId);
    return entry ? entry->Number1 : 0;
}

Shared<CharacterQuality> SessionStateModel::GetEntry(const Shared<Quality>& quality) const {
    return HeldEntry(quality);
}

Shared<Quality> SessionStateModel::PossessedOrNull(const Shared<Quality>& quality) const {
    return HasAtLeast(quality, 1) ? quality : nullptr;
}

int32_t SessionStateModel::FactorFor(int32_t key) const {
    if (!Factors) return 1;
    for (const Shared<SessionFactor>& factor : Factors) {
        if (factor->Key == key) return factor->Factor;
    }
    return 1;
}

std::vector<Shared<CharacterQuality>> SessionStateModel::HeldOfKind(int32_t kind) const {
    std::vector<Shared<CharacterQuality>> held;
    std::copy_if(Qualities.begin(), Qualities.end(), std::back_inserter(held), [kind](const auto& entry) {
        return entry->Quality->Number7 == kind && entry->EffectiveAmount() > 0;
    });
    return held;
}

int32_t SessionStateModel::HeldCount() const {
    return static_cast<int32_t>(std::count_if(Qualities.begin(), Qualities.end(),
                                              [](const auto& entry) { return entry->Amount > 0; }));
}

void SessionStateModel::ClearQualities() {
    Qualities.Clear();
    Contributions.Clear();
    ForgetLookup();
}

Shared<Quality> SessionStateModel::EquippedInSlotNumbered(int32_t number) const {
    for (const Shared<CharacterQuality>& entry : Qualities) {
        if (entry->Quality->Flag3 && entry->Quality->Category == number) {
            return entry->EquippedEntry ? entry->EquippedEntry->Quality : nullptr;
        }
    }
    return nullptr;
}

void SessionStateModel::NotifyEntryChanged(const Shared<Quality>& quality) {
    const Shared<CharacterQuality> entry = HeldEntry(quality);
    if (!entry) return;
    ++_changesTold;
    Tell([&](ISessionStateListener& listener) { listener.OnEntryChanged(*this, entry); });
    --_changesTold;
}

Shared<QualityChangeEntry> SessionStateModel::ChangeQuality(const Shared<Quality>& quality, int32_t amount) {
    return ApplyEffect(QualityEffect(quality, amount));
}

Shared<QualityChangeEntry> SessionStateModel::SetQualityValue(const Shared<Quality>& quality, int32_t level) {
    QualityEffect effect(quality, 0);
    effect.SetTo = level;
    return ApplyEffect(effect);
}

bool SessionStateModel::IsEquipped(const Shared<Quality>& item) {
    const std::vector<Shared<Quality>> items = GetEquippedItems();
    return std::find(items.begin(), items.end(), item) != items.end();
}

Shared<QualityChangeEntry> SessionStateModel::ApplyEffect(const QualityEffect& effect,
                                                          const Shared<IdentifiedEntity>& source) {
    const Shared<Quality> quality = effect.Quality;
    const int32_t category = quality->Category;
    if (ProtectedChangesAllowed < 1 && CategoryCodes::IsProtected(category)) return nullptr;
    if (Change(effect) > 0 && CategoryCodes::IsGainedOnce(category) && EquippedInSlotNumbered(category)) {
        return nullptr;
    }

    // What an item gives must go before the item does.
    const Shared<CharacterQuality> entry = HeldEntry(quality);
    const bool isLost = entry && (int64_t{effect.Amount} + entry->EffectiveAmount() < 1 ||
                                  (effect.SetTo && *effect.SetTo < 1));
    std::vector<Shared<Quality>> worn;
    if (IsEquipped(quality)) worn = GetEquippedItems();
    std::optional<Affected> affected;
    if (isLost && !worn.empty()) affected = ResetBonuses(worn);

    const bool isStatus = quality->Flag1 && dynamic_cast<const StoryletEffect*>(&effect);
    const Shared<QualityChangeEntry> change =
        isStatus ? ChangeContributions(effect, source) : QualityHolder::ApplyEffect(effect);
    // Of an expression nobody knew before what it would take.
    if (!affected && !worn.empty() && entry && entry->Amount < 1) affected = ResetBonuses(worn);

    bool isPutOn = false;
    if (!HasQuality(quality)) {
        if (IsEquipped(quality)) Unequip(quality, false, true);
        if (quality->Flag3 && entry && entry->EquippedEntry) {
            Unequip(entry->EquippedEntry->Quality, false, false);
            if (!affected) affected = ResetBonuses(GetEquippedItems());
        }
        ClearTextOnLoss(effect);
    } else if (effect.EffectFlag) {
        isPutOn = CategoryCodes::IsSlotKind(category);
        if (!isPutOn) Equip(quality, true);
    }
    const bool mayGain =
        Change(effect) >= 1 || HasText(effect.SetToExpression) || HasText(effect.AmountExpression);
    if (mayGain && category == Categories::Officer && HasQuality(quality) && !IsEquipped(quality))
        Equip(quality, true);
    if (affected) ApplyBonuses(GetEquippedItems(), std::move(*affected));

    // A listener that sets what a bonus keeps from showing would be told of it, and set it again, for ever.
    const bool isNews = _changesTold == 0 || !change || !change->Change.IsUnchanged();
    if (isNews) NotifyEntryChanged(quality);
    if (isNews && quality->Possessions) {
        for (const Shared<QualityNestedPossession>& possession : quality->Possessions.Copy()) {
            const Shared<Quality>& given = possession->Quality;
            if (!HasQuality(given) && IsEquipped(given)) Unequip(given, true, true);
            NotifyEntryChanged(given);
        }
    }
    if (isPutOn) Tell([&](ISessionStateListener& listener) { listener.OnEquipped(*this, quality); });
    return change;
}

void SessionStateModel::ClearTextOnLoss(const QualityEffect& effect) {
    const bool isLoss = effect.Amount < 0 || (effect.SetTo && *effect.SetTo < 1);
    const Shared<CharacterQuality> entry = isLoss ? HeldEntry(effect.Quality) : nullptr;
    if (entry && entry->Amount < 1) entry->Text = "";
}

Shared<QualityChangeEntry> SessionStateModel::ChangeContributions(const QualityEffect& effect,
                                                                  const Shared<IdentifiedEntity>& source) {
    const Shared<Quality>& quality = effect.Quality;
    const auto refuse = [&](const std::string& why) -> Shared<QualityChangeEntry> {
        Log::Error("the status " + quality->Name.value_or("") + " can't change: " + why);
        return nullptr;
    };
    if (source && source.TryGet() == this) return refuse("a character is no source for itself");
    if (effect.SetTo && *effect.SetTo != 0) return refuse("its contributions can't be set to a level");
    if (quality->UsesChangePoints && !effect.SetTo) return refuse("it counts in change points");

    const Shared<CharacterQuality> held = HeldEntry(quality);
    const Shared<CharacterQuality> before = CloneAs(held);
    const bool isHeld = HasQuality(quality);
    if (isHeld && effect.Amount > 0 && quality->MaxLevel && held->Amount >= *quality->MaxLevel) {
        return MakeShared<AtMaximumEntry>(before, held, effect);
    }
    const int32_t sourceId = source ? source->Id : 0;
    const auto isOfStatus = [&](const Shared<Contribution>& part) { return part->Quality == quality; };
    const auto raised = [&](int32_t level) {
        return std::max(0, ClampToInt(int64_t{level} + effect.Amount));
    };
    int32_t given = 0;
    if (!isHeld) {
        // Only somebody who gives it can begin it.
        if (!source || effect.SetTo || effect.Amount <= 0) return nullptr;
        AddOrRaise(quality, 0);
    }
    if (!source) {
        // All move together.
        given = effect.SetTo ? 0 : raised(HeldEntry(quality)->Amount);
        for (const Shared<Contribution>& part : Contributions) {
            if (isOfStatus(part)) part->Amount = given;
        }
    } else {
        const auto own = std::find_if(Contributions.begin(), Contributions.end(), [&](const auto& part) {
            return isOfStatus(part) && part->SourceId == sourceId;
        });
        Shared<Contribution> part = own == Contributions.end() ? nullptr : *own;
        if (!part && !effect.SetTo && effect.Amount > 0) {
            part = NewForQuality<Contribution>(quality);
            part->SourceId = sourceId;
            Contributions.Add(part);
        }
        if (part) part->Amount = given = effect.SetTo ? 0 : raised(part->Amount);
        Contributions.RemoveWhere([&](const auto& other) { return isOfStatus(other) && other->Amount < 1; });
    }
    const Shared<CharacterQuality> after = HeldEntry(quality);
    after->Amount = 0;
    for (const Shared<Contribution>& part : Contributions) {
        if (isOfStatus(part)) after->Amount = std::max(after->Amount, part->Amount);
    }
    AfterEffect(effect, *after);
    // An effect knows its source by number only; whoever holds it knows its name.
    const CharacterQuality* const known = source ? Lookup(sourceId) : nullptr;
    const Shared<NamedEntity> from = known ? Shared<NamedEntity>(known->Quality) : source.As<NamedEntity>();
    return MakeShared<QualityChangeEntry>(before, after, effect, from, given);
}

}  // namespace vaylorn
