#include "content/storage/EntityStores.h"

namespace vaylorn {

std::string BinaryEntityStore::PathOf(const std::string& name) const {
    return (_folder / (name + Extension())).string();
}

ByteReader BinaryEntityStore::OpenReader(const std::string& name) const {
    const std::string path = PathOf(name);
    return ByteReader(ReadToEnd(*_files.OpenRead(path)), path);
}

void BinaryEntityStore::LoadList(const std::string& name, std::string_view type, SequenceSlot& list) const {
    ByteReader reader = OpenReader(name);
    ReadRecordList(reader, type, list);
}

void BinaryEntityStore::LoadList(ByteReader& reader, std::string_view type, SequenceSlot& list) const {
    ReadRecordList(reader, type, list);
}

void BinaryEntityStore::SaveList(const std::string& name, std::string_view type, SequenceSlot& list) const {
    ByteWriter writer;
    WriteRecordList(writer, type, list);
    _files.WriteAllBytes(writer.Bytes(), PathOf(name));
}

std::string SerializedEntityStore::GetPath(const std::string& name) const {
    return (_folder / (name + Extension())).string();
}

void SerializedEntityStore::LoadList(const std::string& name, std::string_view, SequenceSlot& list) const {
    list.SetAbsent();
    _serializer.LoadShown(GetPath(name), [&](FieldVisitor& visitor) { visitor.Sequence("", list); });
}

void SerializedEntityStore::LoadList(ByteReader&, std::string_view type, SequenceSlot&) const {
    throw InvalidArgument("a serialized " + std::string(type) + " list is no binary data");
}

void SerializedEntityStore::SaveList(const std::string& name, std::string_view, SequenceSlot& list) const {
    _serializer.SaveShown(GetPath(name), [&](FieldVisitor& visitor) { visitor.Sequence("", list); });
}

}  // namespace vaylorn
