#pragma once

#include "engine/base/ByteStreams.h"
#include "engine/base/Fields.h"

// The binary form of content. A list is the number of its entries and then their records; a record is the
// fields of its class in their order, each nested entity written out in full. Nothing in it says what it is,
// so the order of the fields must never change.

namespace vaylorn {

/// `list` names what is read in errors.
void ReadRecordList(ByteReader& reader, std::string_view list, SequenceSlot& entities);
void WriteRecordList(ByteWriter& writer, std::string_view list, SequenceSlot& entities);

/// References come back as separate objects, of which only the id need mean anything until they are linked.
template <class T>
List<Shared<T>> ReadRecords(ByteReader& reader) {
    List<Shared<T>> entities = List<Shared<T>>::Empty();
    fields::SequenceSlotOf<List<Shared<T>>> slot(entities);
    ReadRecordList(reader, TypeName<T>(), slot);
    return entities;
}

/// Back-links must be absent or be separate objects: an entity that contains itself has no end.
template <class T>
void WriteRecords(ByteWriter& writer, List<Shared<T>> entities) {
    fields::SequenceSlotOf<List<Shared<T>>> slot(entities);
    WriteRecordList(writer, TypeName<T>(), slot);
}

}  // namespace vaylorn
