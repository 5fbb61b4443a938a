#include "game/files/DataFileStore.h"

#include "engine/base/ByteStreams.h"
#include "engine/base/Text.h"

namespace vaylorn {

namespace {

/// The end of the year 9999.
constexpr int64_t lastTick = 3'155'378'975'999'999'999;

DateTime ReadTime(ByteReader& reader) {
    const int64_t ticks = reader.ReadInt64();
    if (ticks < 0 || ticks > lastTick) throw InvalidArgument("a stored time is out of the calendar");
    return DateTime(ticks);
}

/// The beginning of everything in the folder.
std::string PrefixOf(std::string_view folder) {
    return DataFileStore::NormalizePath(std::string(folder) + "/");
}

std::string SearchPrefixOf(std::string_view folder) { return folder.empty() ? "" : PrefixOf(folder); }

}  // namespace

std::string DataFileStore::NormalizePath(std::string_view path) {
    std::string key;
    for (const char letter : ToLower(path)) {
        const char next = letter == '\\' ? '/' : letter;
        if (next != '/' || !key.ends_with('/')) key.push_back(next);
    }
    return key;
}

bool DataFileStore::IsDirty() const {
    const std::lock_guard lock(_mutex);
    return _isDirty;
}

void DataFileStore::MarkDirty() {
    const std::lock_guard lock(_mutex);
    _isDirty = true;
}

size_t DataFileStore::Count() const {
    const std::lock_guard lock(_mutex);
    return _records.Count();
}

bool DataFileStore::FileExists(std::string_view path) const {
    const std::string key = NormalizePath(path);
    const std::lock_guard lock(_mutex);
    return _records.Contains(key);
}

bool DataFileStore::Exists(std::string_view path) const { return FileExists(path) || !Keys(path).empty(); }

DataFileStore::Bytes DataFileStore::Get(std::string_view path) const {
    const std::string key = NormalizePath(path);
    const std::lock_guard lock(_mutex);
    const Record* const record = _records.Find(key);
    return record ? record->Data : nullptr;
}

std::optional<DataFileStore::Times> DataFileStore::GetTimes(std::string_view path) const {
    const std::string key = NormalizePath(path);
    const std::lock_guard lock(_mutex);
    const Record* const record = _records.Find(key);
    return record ? std::optional<Times>({record->Created, record->Modified}) : std::nullopt;
}

std::vector<std::string> DataFileStore::Keys(std::string_view folder) const {
    const std::string prefix = SearchPrefixOf(folder);
    const std::lock_guard lock(_mutex);
    std::vector<std::string> keys;
    for (const auto& [key, record] : _records) {
        if (key.starts_with(prefix)) keys.push_back(key);
    }
    return keys;
}

template <class Test>
std::optional<std::string> DataFileStore::Newest(std::string_view folder, Test test) const {
    const std::string prefix = SearchPrefixOf(folder);
    const std::lock_guard lock(_mutex);
    std::optional<std::string> newest;
    DateTime newestTime;
    for (const auto& [key, record] : _records) {
        if (!key.starts_with(prefix) || record.Modified <= newestTime) continue;
        if (!test(std::string_view(key).substr(prefix.size()))) continue;
        newest = key;
        newestTime = record.Modified;
    }
    return newest;
}

std::optional<std::string> DataFileStore::FindNewest(std::string_view folder) const {
    return Newest(folder, [](std::string_view) { return true; });
}

std::optional<std::string> DataFileStore::FindNewestInFolder(std::string_view folder) const {
    return Newest(folder, [](std::string_view rest) {
        // Files from elsewhere may have more slashes than one after the folder, or one before their name.
        const size_t name = std::min(rest.find_first_not_of('/'), rest.size());
        return rest.find('/', name) == std::string_view::npos;
    });
}

void DataFileStore::Put(std::string bytes, std::string_view path) {
    const std::string key = NormalizePath(path);
    auto data = std::make_shared<const std::string>(std::move(bytes));
    const std::lock_guard lock(_mutex);
    if (!_records.Contains(key)) _records[key].Created = DateTime::Now();
    Record& record = _records[key];
    record.Data = std::move(data);
    record.Modified = DateTime::Now();
    _isDirty = true;
}

bool DataFileStore::SetModified(std::string_view path, DateTime time) {
    const std::string key = NormalizePath(path);
    const std::lock_guard lock(_mutex);
    Record* const record = _records.Find(key);
    if (!record) return false;
    record->Modified = time;
    return _isDirty = true;
}

void DataFileStore::Move(std::string_view from, std::string_view to) {
    const std::string source = NormalizePath(from);
    const std::string target = NormalizePath(to);
    const std::lock_guard lock(_mutex);
    const Record* const found = _records.Find(source);
    if (!found || source == target) return;
    // Added first: a target that is taken must not cost the source.
    _records.Add(target, Record(*found));
    _records.Remove(source);
    _isDirty = true;
}

template <class Test>
bool DataFileStore::DeleteWhere(Test test) {
    const std::lock_guard lock(_mutex);
    std::vector<std::string> keys;
    for (const auto& [key, record] : _records) {
        if (test(key)) keys.push_back(key);
    }
    for (const std::string& key : keys) _records.Remove(key);
    _isDirty |= !keys.empty();
    return !keys.empty();
}

bool DataFileStore::DeleteFile(std::string_view path) {
    return DeleteWhere([file = NormalizePath(path)](const std::string& key) { return key == file; });
}

bool DataFileStore::DeleteFolder(std::string_view path) {
    return DeleteWhere([prefix = PrefixOf(path)](const std::string& key) { return key.starts_with(prefix); });
}

bool DataFileStore::Delete(std::string_view path) {
    const bool isFile = DeleteFile(path);
    return DeleteFolder(path) || isFile;
}

void DataFileStore::Clear() {
    const std::lock_guard lock(_mutex);
    _records.Clear();
    _isDirty = false;
}

std::string DataFileStore::Serialize() {
    const std::lock_guard lock(_mutex);
    ByteWriter writer;
    writer.WriteInt32(static_cast<int32_t>(_records.Count()));
    for (const auto& [key, record] : _records) {
        writer.WriteString(key);
        writer.WriteInt64(record.Created.Ticks);
        writer.WriteInt64(record.Modified.Ticks);
        writer.WriteInt32(static_cast<int32_t>(record.Data->size()));
        writer.WriteBytes(*record.Data);
    }
    _isDirty = false;
    return writer.Bytes();
}

void DataFileStore::LoadFromBytes(std::string bytes) {
    const std::lock_guard lock(_mutex);
    _records.Clear();
    ByteReader reader(std::move(bytes));
    for (int32_t left = reader.ReadInt32(); left > 0; --left) {
        const std::string key = reader.ReadString();
        const DateTime created = ReadTime(reader);
        const DateTime modified = ReadTime(reader);
        const int32_t length = reader.ReadInt32();
        if (length < 0) throw InvalidArgument("the file " + key + " has a negative length");
        const size_t present = std::min(static_cast<size_t>(length), reader.Remaining());
        _records.Add(key,
                     {created, modified, std::make_shared<const std::string>(reader.ReadBytes(present))});
        if (present < static_cast<size_t>(length)) throw DataError("the file " + key + " is cut off");
    }
}

}  // namespace vaylorn
