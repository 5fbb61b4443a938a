#include "content/entities/Location.h"

#include "content/entities/ContentRoot.h"
#include "content/entities/RuntimeRecords.h"
#include "content/time/TimestampedValue.h"

namespace vaylorn {

DEFINE_FIELDS(LocationEffect, QualityEffect, Location)
DEFINE_FIELDS(Location, IdentifiedEntity, Title, Root, Text2, Text3, Text4, Text5, Text6, DurationHours, Flag,
              Number, Parent, Effects, Requirements)

Location::Location()
    : Effects(List<Shared<LocationEffect>>::Empty()),
      Requirements(List<Shared<LocationRequirement>>::Empty()) {}

Shared<TimedLocationRecord> Location::CreateTimedRecord(Shared<Described> subject) const {
    auto record = MakeShared<TimedLocationRecord>();
    record->Subject = std::move(subject);
    record->Location = HandleOf(*this);
    record->EndTime = TimestampedValue::Shared().GetValue().AddHours(DurationHours);
    return record;
}

}  // namespace vaylorn
