#include "content/entities/Branch.h"
#include "content/entities/ContentGroup.h"
#include "content/entities/ContentRoot.h"
#include "content/entities/Location.h"
#include "content/entities/RuntimeRecords.h"
#include "content/entities/StoryContext.h"
#include "content/entities/Storylet.h"
#include "content/results/QualityChange.h"
#include "content/results/RuleEntries.h"
#include "content/time/TimestampedValue.h"
#include "engine/base/Log.h"
#include "rules/session/SessionStateModel.h"

namespace vaylorn {

namespace {

constexpr int32_t usualActionCap = 10;
constexpr int32_t usualHandSize = 3;
constexpr double secondsPerTick = 600;
/// Begins the key of a character that is only tried out.
constexpr std::string_view keyTextPrefix = "trial-";

DateTime Now() { return TimestampedValue::Shared().GetValue(); }

}  // namespace

std::mutex SessionStateModel::_sharedEntriesMutex;

DEFINE_FIELDS(SessionRecord, NamedEntity, SessionId)
DEFINE_FIELDS(SharedStorylet, IdentifiedEntity, Storylet)
DEFINE_FIELDS(SessionStateModel, NamedEntity, CharacterRecord, CurrentStorylet, CurrentContext, CurrentGroup,
              CurrentDeck, Qualities, Contributions, Loadouts, Factors, QualityA, QualityB, KeyText,
              ActionPoints, ReservePoints, AppliedTicks, StartedAt, ExtendedUntil, StampA, StampB,
              SessionNumber5, SessionNumber6, SessionFlag3, ProtectedChangesAllowed, FreePlay,
              _observedNumber, _sharedEntries, _attachedRecord)

void SessionRecord::OnAttached(const SessionStateModel& session) { SessionId = session.Id; }

SessionStateModel::SessionStateModel() : StartedAt(Now()) {}

std::optional<int32_t> SessionStateModel::ContextId() const {
    return CurrentContext ? std::optional(CurrentContext->Id) : std::nullopt;
}

std::string SessionStateModel::ContextName() const {
    return CurrentContext ? CurrentContext->Name.value_or("") : "nowhere";
}

RuleValue SessionStateModel::BeginStorylet(const Shared<Storylet>& storylet, bool automatic,
                                           List<Shared<SessionFactor>> factors) {
    RuleValue result;
    if (!storylet) return result;
    if (CharacterRecord) CharacterRecord->Date2 = Now();
    if (CurrentStorylet && CurrentStorylet->Id == storylet->Id) {
        result.Success = true;
        return result;
    }
    if (!ContextId()) {
        Log::Error("no storylet can begin: the character is nowhere");
        return result;
    }
    if (storylet->Number2 != Storylet::FreeOfContext && storylet->IsTopLevel() && storylet->Context2 &&
        storylet->Context2->Id != *ContextId()) {
        Log::Error("the storylet " + std::to_string(storylet->Id) + " begins in " +
                   std::to_string(storylet->Context2->Id) + ", not in " + std::to_string(*ContextId()));
        return result;
    }
    result.Success = true;
    CurrentStorylet = storylet;
    result.AppendFrom(storylet->ApplyContext(*this));
    result.AppendFrom(storylet->ApplySpecial(*this));
    if (storylet->Location) {
        result.AddItem(MakeShared<LinkedEntry>(storylet->Location->CreateTimedRecord(HandleOf(*this))));
    }
    if (!automatic) {
        Factors = std::move(factors);
        return result;
    }
    if (CharacterRecord) result.AppendFrom(storylet->CollectEffectResults(*CharacterRecord));
    return result.AppendFrom(storylet->CollectEffectResults(*this));
}

RuleValue SessionStateModel::TryBeginStorylet(const Shared<Storylet>& storylet,
                                              List<Shared<SessionFactor>> factors) {
    RuleValue result;
    if (!storylet || !storylet->IsTopLevel()) return result;
    Guarded("storylet " + std::to_string(storylet->Id),
            [&] { result = BeginStorylet(storylet, true, std::move(factors)); });
    return result;
}

bool SessionStateModel::CanPlay(const Storylet& storylet) const {
    if (storylet.Flag3 || storylet.Kind1 == Storylet::OpensByItself) return true;
    const bool isOpen = storylet.Profile && storylet.Profile->Root && storylet.Profile->Root->IsNotFirst() &&
                        storylet.Profile->Number2 == ContentProfile::FreeOfCost;
    return isOpen || ActionPoints > 0;
}

RuleValue SessionStateModel::CompleteStorylet() {
    RuleValue result;
    const Shared<Storylet> storylet = CurrentStorylet;
    if (!storylet) return result;
    const bool isFree = storylet->Kind1 == Storylet::OpensByItself;
    if (!storylet->HasNoBranches() && !storylet->Flag3 && !isFree) return result;
    if (!isFree) {
        if (!FreePlay) SpendActionPoints(storylet->SourceBranch ? storylet->SourceBranch->Number3 : 1);
        FreePlay = false;
    }
    CurrentStorylet = storylet->StoryletLink;
    result.Success = true;
    return result;
}

bool SessionStateModel::LeaveStorylet() {
    if (!CurrentStorylet) return false;
    CurrentStorylet = nullptr;
    FreePlay = false;
    return true;
}

RuleValue SessionStateModel::CanChooseBranch(const Shared<Branch>& branch) const {
    return RuleValue(branch && CurrentStorylet && branch->OwnerStorylet &&
                     branch->OwnerStorylet->Id == CurrentStorylet->Id && branch->PassesStateGate(this));
}

void SessionStateModel::SetGroup(const Shared<ContentGroup>& group) {
    if (group && group->Flag5 && !IsExtended()) {
        Log::Error(group->Name.value_or("a place") + " is closed to the character");
        return;
    }
    CurrentGroup = group;
}

void SessionStateModel::SetContext(const Shared<StoryContext>& context) {
    const int32_t reserve = EffectiveReservePoints();
    const int32_t oldNumber = CurrentContext ? CurrentContext->Number3 : 0;
    CurrentContext = context;
    if (!context) return;
    if (!CurrentGroup && context->Group) CurrentGroup = context->Group;
    if (context->Deck) CurrentDeck = context->Deck;
    AddReservePoints(context->Number3 == oldNumber ? reserve : BaseActionCap());
}

bool SessionStateModel::IsFromContext(const StoryContextRule& rule) const {
    return rule.Context == CurrentContext;
}

bool SessionStateModel::HasKeyTextPrefix() const { return KeyText && KeyText->starts_with(keyTextPrefix); }

void SessionStateModel::StartTimedGain() { StampA = Now(); }

std::optional<int32_t> SessionStateModel::RecordId() const {
    return _attachedRecord ? std::optional(_attachedRecord->Id) : std::nullopt;
}

std::string SessionStateModel::RecordName() const {
    return _attachedRecord ? _attachedRecord->Name.value_or("") : "nobody";
}

bool SessionStateModel::AttachRecord(const Shared<SessionRecord>& record) {
    if (_attachedRecord) return false;
    SetAttachedRecord(record);
    return true;
}

void SessionStateModel::SetAttachedRecord(const Shared<SessionRecord>& record) {
    if (_attachedRecord) return Log::Error(Name.value_or("the character") + " has a record already");
    record->OnAttached(*this);
    _attachedRecord = record;
}

void SessionStateModel::DetachRecord() {
    if (CurrentContext) {
        Log::Error("the record of " + Name.value_or("the character") + " is in use at " + ContextName());
        return;
    }
    _attachedRecord = nullptr;
}

void SessionStateModel::ShareStorylet(const Shared<Storylet>& storylet) {
    const auto entry = MakeShared<SharedStorylet>();
    entry->Storylet = storylet;
    const std::lock_guard lock(_sharedEntriesMutex);
    _sharedEntries.Add(entry);
}

List<Shared<SharedStorylet>> SessionStateModel::SharedEntries() const {
    const std::lock_guard lock(_sharedEntriesMutex);
    return _sharedEntries;
}

void SessionStateModel::SetSharedEntries(List<Shared<SharedStorylet>> entries) {
    const std::lock_guard lock(_sharedEntriesMutex);
    _sharedEntries = std::move(entries);
}

void SessionStateModel::RemoveSharedEntriesWhere() {
    const std::lock_guard lock(_sharedEntriesMutex);
    _sharedEntries.RemoveWhere([this](const Shared<SharedStorylet>& entry) {
        return !entry->Storylet || entry->Storylet == CurrentStorylet;
    });
}

int64_t SessionStateModel::ElapsedTicks() const {
    const DateTime start = CharacterRecord ? CharacterRecord->CreatedAt : StartedAt.value_or(Now());
    return static_cast<int64_t>(Now().SecondsSince(start) / secondsPerTick);
}

void SessionStateModel::Regenerate() {
    const int64_t ticks = ElapsedTicks();
    const int64_t newTicks = ticks - AppliedTicks;
    if (newTicks <= 0) return;
    ActionPoints = static_cast<int32_t>(std::min<int64_t>(ActionPoints + newTicks, ActionPointCap()));
    ReservePoints = static_cast<int32_t>(std::min<int64_t>(ReservePoints + newTicks, ReserveCap()));
    AppliedTicks = ticks;
}

int32_t SessionStateModel::BaseActionCap() const {
    return CurrentContext ? CurrentContext->Number2 : usualActionCap;
}

int32_t SessionStateModel::ActionPointCap() const { return BaseActionCap() * (IsExtended() ? 2 : 1); }

int32_t SessionStateModel::HandSize() const {
    if (CurrentContext && CurrentContext->Number3 > 0) return CurrentContext->Number3;
    return CurrentDeck ? CurrentDeck->Number1 : usualHandSize;
}

void SessionStateModel::AddActionPoints(int32_t amount) {
    ActionPoints = static_cast<int32_t>(std::min<int64_t>(int64_t{ActionPoints} + amount, ActionPointCap()));
}

void SessionStateModel::RefillActionPoints() {
    AddActionPoints(ActionPointCap());
    StampB = Now();
}

void SessionStateModel::SpendActionPoints(int32_t amount) {
    ActionPoints = std::max(0, ActionPoints - amount);
    Tell([&](ISessionStateListener& listener) { listener.OnActionPointsSpent(*this, amount); });
}

void SessionStateModel::AddReservePoints(int32_t amount) {
    ReservePoints = static_cast<int32_t>(std::min<int64_t>(ReserveCap(), int64_t{amount} + ReservePoints));
}

void SessionStateModel::SpendReservePoints(int32_t amount) {
    ReservePoints = std::max(0, ReservePoints - amount);
    Tell([&](ISessionStateListener& listener) { listener.OnReservePointsSpent(*this, amount); });
}

int32_t SessionStateModel::EffectiveReservePoints() const {
    if (!CurrentContext) return 0;
    return CurrentContext->Number3 > 0 ? std::numeric_limits<int32_t>::max() : ReservePoints;
}

int32_t SessionStateModel::SecondsToNextTick() const {
    const DateTime start = CharacterRecord ? CharacterRecord->CreatedAt : StartedAt.value_or(Now());
    const double applied = static_cast<double>(AppliedTicks) * secondsPerTick;
    return RoundToInt(secondsPerTick - (Now().SecondsSince(start) - applied));
}

DateTime SessionStateModel::NextRefillTime() const { return StampB ? StampB->AddHours(24) : Now(); }

bool SessionStateModel::IsExtended() const { return ExtendedUntil && *ExtendedUntil > Now(); }

bool SessionStateModel::PayCosts(RuleValue& result, int32_t points, const List<Shared<QualityAmount>>& costs,
                                 int32_t count) {
    if (!costs || costs.IsEmpty() || FreePlay) return false;
    std::vector<int32_t> unpaid;
    for (const Shared<RuleEntry>& item : result.Items) {
        if (item.As<QualityChangeEntry>() && item->QualityId) unpaid.push_back(*item->QualityId);
    }
    for (const Shared<QualityAmount>& cost : costs.Copy()) {
        if (!HasAtLeast(cost->Quality, count)) continue;
        const Shared<QualityChangeEntry> change = ChangeQuality(cost->Quality, -count);
        std::erase(unpaid, cost->Id);
        if (!change) continue;
        change->Subject = cost;
        result.AddItem(change);
    }
    if (!unpaid.empty()) return false;
    if (!result.Success) SpendActionPoints(points);
    return true;
}

int32_t SessionStateModel::TimedGain(const Shared<Quality>& quality) const {
    if (!StampA) return 0;
    const double periods = std::floor(Now().SecondsSince(*StampA) / 60 / 15);
    const int32_t level = GetEffectiveLevel(quality);
    return std::min(level, TruncateToInt(std::ceil(periods * (level / 10.0))));
}

void SessionStateModel::SetObservedNumber(int32_t number) {
    if (std::exchange(_observedNumber, number) == number) return;
    Tell([&](ISessionStateListener& listener) { listener.OnObservedNumberChanged(*this); });
}

void SessionStateModel::AddListener(Ref<ISessionStateListener> listener) {
    if (!HasListener(listener)) _listeners.push_back(std::move(listener));
}

void SessionStateModel::RemoveListener(const Ref<ISessionStateListener>& listener) {
    std::erase(_listeners, listener);
}

bool SessionStateModel::HasListener(const Ref<ISessionStateListener>& listener) const {
    return std::find(_listeners.begin(), _listeners.end(), listener) != _listeners.end();
}

}  // namespace vaylorn
