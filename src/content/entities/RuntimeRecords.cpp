#include "content/entities/RuntimeRecords.h"

#include "content/entities/ContentRoot.h"
#include "content/entities/Location.h"
#include "content/time/TimestampedValue.h"

namespace vaylorn {

DEFINE_FIELDS(TimedLocationRecord, IdentifiedEntity, Subject, Location, StartTime, EndTime, CompletedAt,
              ResultText)

TimedLocationRecord::TimedLocationRecord() : StartTime(TimestampedValue::Shared().GetValue()) {}

const Shared<ContentRoot>& TimedLocationRecord::LocationRoot() const { return Location->Root; }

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
