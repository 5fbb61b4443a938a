#include "content/entities/RuntimeRecords.h"

#include "content/entities/ContentRoot.h"
#include "content/entities/Location.h"
#include "content/text/RuleTexts.h"
#include "content/time/TimestampedValue.h"
#include "engine/base/Text.h"

namespace vaylorn {

DEFINE_FIELDS(TimedLocationRecord, IdentifiedEntity, Subject, Location, StartTime, EndTime, CompletedAt,
              ResultText)

TimedLocationRecord::TimedLocationRecord() : StartTime(TimestampedValue::Shared().GetValue()) {}

const Shared<ContentRoot>& TimedLocationRecord::LocationRoot() const { return Location->Root; }

OutcomeWith<StayResult> TimedLocationRecord::Complete() {
    const DateTime now = TimestampedValue::Shared().GetValue();
    CompletedAt = now;
    auto outcome = OutcomeWith<StayResult>::Empty();
    std::string text = RuleTexts::Get().StayedInVain;
    auto* const subject = dynamic_cast<IQualityState*>(Subject.TryGet());
    if (subject && Location->RequirementsMet(subject)) {
        outcome.Value.Effects = Location->CollectEffectResults(*subject);
        if (const Shared<vaylorn::Location>& parent = Location->Parent) {
            text = ReplaceAll(RuleTexts::Get().WayOn, "{0}", parent->Text2.value_or(""));
            outcome.Value.NextStay = parent->CreateTimedRecord(Subject);
        }
    }
    ResultText = text + " " + now.Format("%d %B %Y, %H:%M");
    return outcome;
}

void StampedEntry::Initialize(int32_t valueA, int32_t valueB, int32_t kind, int32_t valueD) {
    Touch();
    ValueA = valueA;
    ValueB = valueB;
    EntryKind = kind;
    ValueD = valueD;
    if (kind >= 0 && kind <= 2) ValueC = 0;
}

void StampedEntry::Touch() { Touched = TimestampedValue::Shared().GetValue(); }

std::optional<int32_t> QualityRecord::Difference() const {
    if (!OptionalNumber1) return std::nullopt;
    return static_cast<int32_t>(int64_t{*OptionalNumber1} - Number3);
}

StampedRecord::StampedRecord(Shared<Described> a, Shared<Described> b, Shared<Described> c,
                             Shared<Described> d, int32_t number1, int32_t number2)
    : RefA(std::move(a)),
      RefB(std::move(b)),
      RefC(std::move(c)),
      RefD(std::move(d)),
      Number1(number1),
      Number2(number2),
      Stamp(TimestampedValue::Shared().GetValue()) {}

}  // namespace vaylorn
